import { onUserChange } from '@/shell/session'
import type { MapView, TapEvent } from '../contract'
import type { Point } from '../geometry'
import { tellTaps } from '../view/taps'

/** How a pen turns taps into a shape. */
export interface Strokes {
  corner: (at: Point) => void
  /** Where a mouse would put the next corner. */
  aim: (at: Point) => void
  /** A double tap. Its first tap was the last corner. */
  close: () => void
  /** The drawing was ended, or another pen was started. */
  givenUp: () => void
}

export interface PenInHand {
  /** The drawing is complete. */
  layDown: () => void
  giveUp: () => void
}

let inHand: PenInHand | undefined
onUserChange(() => inHand?.giveUp())

/** Only one pen is active in the whole app: starting one ends the other's drawing. */
export function takePen(view: MapView, strokes: Strokes): PenInHand {
  inHand?.giveUp()
  let double = false
  const hear = tellTaps<TapEvent>({ tap() {}, doubleTap: () => void (double = true) })
  const taps = view.giveTapsTo({
    tapped(tap) {
      double = false
      hear(tap)
      if (double) strokes.close()
      else strokes.corner(tap.mapPoint)
    },
    moved: ({ mapPoint }) => strokes.aim(mapPoint),
  })
  const pen: PenInHand = {
    layDown() {
      taps.remove()
      if (inHand === pen) inHand = undefined
    },
    giveUp() {
      if (inHand !== pen) return
      pen.layDown()
      strokes.givenUp()
    },
  }
  inHand = pen
  return pen
}
