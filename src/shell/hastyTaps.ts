/** At most so many milliseconds lie between the taps of a hasty finger. */
const haste = 350

/** A finger does not hit the same spot twice, and the next control is farther away. */
const sameSpot = 30

interface Tap {
  control: Element
  event: PointerEvent
}

/**
 * Hurried or wet fingers tap twice. The second tap is meant for what was there at the first, and not for what that
 * has brought under the finger: a station in a list, a choice, the back arrow of another screen.
 */
export function dropHastyTaps() {
  let last: Tap | undefined

  function isHasty({ control, event }: Tap) {
    if (!last || control === last.control) return false
    // The same tap goes on from a label to its field.
    if (last.control instanceof HTMLLabelElement && last.control.control === control) return false
    const passed = event.timeStamp - last.event.timeStamp
    const distance = Math.hypot(event.clientX - last.event.clientX, event.clientY - last.event.clientY)
    return passed < haste && distance < sameSpot
  }

  function judge(event: PointerEvent) {
    if (event.pointerType !== 'touch') return
    const target = event.target as Element
    const tap = { control: target.closest('button, a, label') ?? target, event }
    if (isHasty(tap)) {
      event.preventDefault()
      event.stopPropagation()
      // A third one is meant for the same as the first.
      tap.control = last!.control
    }
    last = tap
  }
  addEventListener('click', judge as EventListener, { capture: true })
}
