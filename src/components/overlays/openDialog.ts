import { watch, type Component } from 'vue'
import { showComponent } from '@/shell/dialogs'
import { shownOpening } from '@/shell/navigation'
import { admitted } from '@/shell/session'

type PropsOf<C> = C extends new (...args: never[]) => { $props: infer P }
  ? P
  : C extends (props: infer P, ...rest: never[]) => unknown
    ? P
    : never

type AnswerOf<C> = PropsOf<C> extends { onClose?: (answer: infer A) => unknown } ? A : never

const positionInHistory = () => Number(history.state?.position)

/**
 * Shows a component that is built on `AppOverlay` until it emits `close`, and answers what it emits with that. It
 * belongs to the screen that is shown now: it waits, with its input, while the user looks at another one, and answers
 * nothing when he has left its screen for good.
 */
export function openDialog<C extends Component>(component: C, props: Omit<PropsOf<C>, 'onClose'>) {
  return new Promise<AnswerOf<C> | undefined>((done) => {
    const own = { opening: shownOpening(), position: positionInHistory() }
    const close = (answer?: AnswerOf<C>) => {
      stopWatching()
      remove()
      done(answer)
    }
    const stopWatching = watch([shownOpening, admitted], ([opening, isSignedIn], [, wasSignedIn]) => {
      item.isAway = opening !== own.opening
      const isLeft = item.isAway && positionInHistory() <= own.position
      if (isLeft || isSignedIn !== wasSignedIn) close()
    })
    const { item, remove } = showComponent(component, { ...props, onClose: close })
  })
}
