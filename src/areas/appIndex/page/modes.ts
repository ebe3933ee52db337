import type { Graphic, TapEvent } from '@/map/contract'
import type { MapPage } from './mapPage'
import type { Mode } from './modeNumbers'
import { moduleOf } from './modules'
import { modeRowOf } from './panelTable'

/** What every tool and panel does to the page's modes. */
export interface ModeActions {
  /**
   * Ends the active tool. Then, and only when the user does not want to go on with it, `continuation` runs, once.
   * Fulfilled with whether the tool has ended.
   */
  reset: (continuation?: () => void, keepDetail?: boolean) => Promise<boolean>
  /** Ends the active tool and begins `mode` with `open`. In that mode already, it only ends it, and calls `closed`. */
  toggleMode: (mode: Mode, open: () => unknown, closed?: () => void) => void
  /** Taps are a tool's or a panel's alone, to choose a place or a feature with. */
  isChoosing: () => boolean
}

/** What the active tool does with taps, while it takes them. */
function answerOf(page: MapPage) {
  const { tap, takes = () => true } = modeRowOf(page)
  return takes(page) ? tap : undefined
}

export function modeActions(page: MapPage): ModeActions {
  /** While the user is asked whether to go on, whoever else wants to end the tool waits for the answer. */
  let asking: Promise<boolean> | undefined

  async function settle(answer: Promise<boolean>, finish: () => void) {
    asking = answer
    try {
      if (!(await answer)) return false
    } finally {
      asking = undefined
    }
    finish()
    return true
  }

  function reset(continuation?: () => void, keepDetail = false): Promise<boolean> {
    if (asking) return asking.then((ended) => ended && reset(continuation, keepDetail))

    const { reviewLog, problemEdit } = page.panels
    reviewLog?.closePanel()
    if (problemEdit?.pageVisible) problemEdit.close()

    const finish = () => {
      page.endedTools++
      page.giveUpQuery()
      page.isConnectLine = false
      // Many a tool writes its own.
      page.mapTitle = moduleOf(page.currentModuleId).title
      page.drawLayer.removeAll()
      // Before the next tool begins, which may mark something there at once.
      page.resetPositionLayer()
      continuation?.()
    }
    const answer = modeRowOf(page).end?.(page, keepDetail)
    if (answer) return settle(answer, finish)
    finish()
    return Promise.resolve(true)
  }

  function toggleMode(mode: Mode, open: () => unknown, closed?: () => void) {
    if (page.mode === mode) return void reset(closed)
    void reset(() => {
      page.mode = mode
      open()
    })
  }
  return {
    reset,
    toggleMode,
    isChoosing: () => Boolean(answerOf(page)) || page.isPsClick || page.isPlacing(),
  }
}

/** Gives a tap to the active tool. `general` answers it while nothing is being chosen. */
export function takeTap(page: MapPage, tap: TapEvent, general: () => void, sign?: Graphic) {
  const answer = answerOf(page)
  if (answer) answer(page, tap, sign)
  else if (!page.isChoosing()) general()
}
