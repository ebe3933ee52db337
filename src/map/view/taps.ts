import type { ScreenPoint } from '../contract'

/** So long a tap waits for a second one, in milliseconds. */
const patience = 250
/** A second tap farther away than this many pixels is one of its own. */
const spread = 30

/**
 * Tells taps from double taps. What comes out is called with the tap as it came in: the map may have moved since.
 */
export function tellTaps<T extends ScreenPoint>(heard: { tap: (at: T) => void; doubleTap: (at: T) => void }) {
  let first: { at: T; timer: ReturnType<typeof setTimeout> } | undefined

  function settle() {
    if (!first) return
    const { at, timer } = first
    clearTimeout(timer)
    first = undefined
    heard.tap(at)
  }

  return (at: T) => {
    if (first && Math.hypot(first.at.x - at.x, first.at.y - at.y) <= spread) {
      clearTimeout(first.timer)
      first = undefined
      heard.doubleTap(at)
      return
    }
    settle()
    first = { at, timer: setTimeout(settle, patience) }
  }
}
