import { watch, type Component } from 'vue'
import { showComponent } from '@/shell/dialogs'
import { shownScreen } from '@/shell/navigation'

type PropsOf<C> = C extends new (...args: never[]) => { $props: infer P }
  ? P
  : C extends (props: infer P, ...rest: never[]) => unknown
    ? P
    : never

type AnswerOf<C> = PropsOf<C> extends { onClose?: (answer: infer A) => unknown } ? A : never

/**
 * Shows a component that is built on `AppOverlay` until it emits `close`, and answers what it emits with that.
 * Answers nothing when another screen is shown first.
 */
export function openDialog<C extends Component>(component: C, props: Omit<PropsOf<C>, 'onClose'>) {
  return new Promise<AnswerOf<C> | undefined>((done) => {
    const close = (answer?: AnswerOf<C>) => {
      stopWatching()
      remove()
      done(answer)
    }
    const stopWatching = watch(shownScreen, () => close())
    const remove = showComponent(component, { ...props, onClose: close })
  })
}
