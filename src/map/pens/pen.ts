import { onUserChange } from '@/shell/session'
import type { MapView, TapEvent } from '../contract'
import type { Point } from '../geometry'
import { tellTaps } from '../view/taps'

/** What is made of the taps of somebody who draws. */
export interface Strokes {
  corner: (at: Point) => void
  /** Where a mouse would put the next corner. */
  aim: (at: Point) => void
  /** A double tap. Its first tap was the last corner. */
  close: () => void
  /** Somebody ended the drawing, or took up another pen. */
  givenUp: () => void
}

export interface PenInHand {
  /** The drawing is complete. */
  layDown: () => void
  giveUp: () => void
}

let inHand: PenInHand | undefined
onUserChange(() => inHand?.giveUp())

/** There is one pen in the whole app: whoever takes it up ends what another one was drawing. */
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
