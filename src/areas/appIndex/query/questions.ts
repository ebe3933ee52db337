import { onScopeDispose } from 'vue'
import { showFailure } from '@/net/requestLayer'
import { eventBus } from '@/shell/eventBus'
import type { PanelPage } from '../page/mapPage'

type Questions = ReturnType<typeof createQuestions>
const ofPages = new WeakMap<PanelPage, Questions>()

/**
 * Questions to the back end while the mask lies over the app. On the whole page one at a time is under way: the next one,
 * and the end of the tool that asked, take the mask away, and what is answered then goes unheard.
 */
export function questions(page: PanelPage): Questions {
  const present = ofPages.get(page) ?? createQuestions(page)
  ofPages.set(page, present)
  return present
}

function createQuestions(page: PanelPage) {
  let underWay: object | undefined

  function giveUp() {
    if (underWay) eventBus.emit('loading-end')
    underWay = undefined
  }
  onScopeDispose(giveUp)

  /** `failed` are the words for a failure that has none of its own. `unanswered` is called once the user was told. */
  async function ask<T>(question: Promise<T>, answered: (answer: T) => void, failed: string, unanswered?: () => void) {
    giveUp()
    const own = (underWay = {})
    const { mode } = page
    eventBus.emit('loading-start')
    const tell = await question.then(
      (answer) => () => answered(answer),
      (error: unknown) => () => {
        showFailure(error, failed)
        unanswered?.()
      },
    )
    if (underWay !== own) return
    giveUp()
    // Some panels begin their mode without ending the one before.
    if (page.mode === mode) tell()
  }
  return { ask, giveUp }
}
