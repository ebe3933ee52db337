import { onBeforeUnmount, watch, type Ref } from 'vue'

/** Whoever types or has the screen read aloud goes on at `target` while it exists, and afterwards where they were. */
export function useFocusInside(target: Readonly<Ref<HTMLElement | null | undefined>>) {
  let before: Element | null = null
  function giveBack() {
    // A field would bring the keyboard back up.
    if (before instanceof HTMLElement && !before.matches('input, textarea')) before.focus({ preventScroll: true })
    before = null
  }
  watch(
    target,
    (element) => {
      if (!element) return giveBack()
      if (element.contains(document.activeElement)) return
      before = document.activeElement
      element.focus({ preventScroll: true })
    },
    { flush: 'post' },
  )
  onBeforeUnmount(giveBack)
}

/** A `keydown` listener for a dialog: Tab goes round inside it. */
export function keepTabInside(event: KeyboardEvent) {
  if (event.key !== 'Tab') return
  const box = event.currentTarget as HTMLElement
  const stops = [
    ...box.querySelectorAll<HTMLElement>(':is(a[href], input, textarea, button, [tabindex="0"]):not(:disabled)'),
  ]
  const [last, next] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]]
  if (document.activeElement !== last && document.activeElement !== box) return
  event.preventDefault()
  next?.focus()
}
