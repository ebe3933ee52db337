interface Tap {
  button: Element | null
  x: number
  y: number
}

/** So many pixels a thumb slides between two taps. */
const wobble = 20

/**
 * What opens beside the map moves the buttons, and may put its own under a thumb that taps once too often: the second
 * tap is for the button of the first, or for nobody. Hears clicks before the buttons do.
 */
export function firstButtonOnly() {
  let first: Tap | undefined
  return (event: MouseEvent) => {
    const { detail, target, clientX: x, clientY: y } = event
    const button = (target as Element).closest('button')
    const isSameSpot = first && Math.hypot(first.x - x, first.y - y) <= wobble
    if (detail > 1 && isSameSpot && button !== first?.button) {
      event.preventDefault()
      event.stopPropagation()
    } else {
      first = { button, x, y }
    }
  }
}
