import type { Geometry } from '../geometry'
import type { Graphic } from './graphic'
import { lookOf, type Look } from './symbolLook'

/** Metres of the grid. */
export interface Box {
  xmin: number
  ymin: number
  xmax: number
  ymax: number
}

/** A graphic, made ready for painting, with the box around its shape. */
export interface Drawn extends Box {
  graphic: Graphic
  shape: Geometry
  look: Look
}

export function drawnOf(graphic: Graphic): Drawn {
  const { geometry: shape, symbol } = graphic
  const { xmin, ymin, xmax, ymax } = shape.extent
  return { graphic, shape, look: lookOf(symbol), xmin, ymin, xmax, ymax }
}

/** What a graphic covers, its symbol included, where a pixel is so many metres. */
export function covered({ xmin, ymin, xmax, ymax, look }: Drawn, metres: number): Box {
  const [left, up, right, down] = look.reach
  return {
    xmin: xmin - left * metres,
    ymin: ymin - down * metres,
    xmax: xmax + right * metres,
    ymax: ymax + up * metres,
  }
}

/** Whether it covers some of that place. Asked of every graphic in every frame, so no new record is made. */
export function reaches({ xmin, ymin, xmax, ymax, look: { reach } }: Drawn, place: Box, metres: number) {
  return (
    xmin - reach[0] * metres <= place.xmax &&
    xmax + reach[2] * metres >= place.xmin &&
    ymin - reach[3] * metres <= place.ymax &&
    ymax + reach[1] * metres >= place.ymin
  )
}
