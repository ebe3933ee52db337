/** Pixels that a thumb slides aside before it means a swipe and not a tap. */
const meant = 30

/** Whether the button behind a row shows after a swipe: to the left it comes, to the right it goes. */
export function isUncovered(was: boolean, slid: number): boolean {
  if (slid > 0) return false
  return was || slid < -meant
}

/** How far the drawer is open: its handle alone, with search and filters, and with the list. */
export type Step = 0 | 1 | 2

/** A wet thumb slides so many pixels while it taps, which is no swipe. */
const wobble = 8

/**
 * Where the drawer comes to rest. `heights` are those of its steps; `pulled` is how far the thumb has moved it up,
 * or down below 0. Any swipe leads one step on, and a long one to the step where the thumb has left the drawer.
 */
export function stepAfter(step: Step, heights: [number, number, number], pulled: number): Step {
  if (Math.abs(pulled) <= wobble) return step
  const next = Math.min(2, Math.max(0, step + Math.sign(pulled)))
  const away = (height: number) => Math.abs(height - heights[step] - pulled)
  const nearest = heights.reduce((best, height, at) => (away(height) < away(heights[best]!) ? at : best), 0)
  return (pulled > 0 ? Math.max(next, nearest) : Math.min(next, nearest)) as Step
}
