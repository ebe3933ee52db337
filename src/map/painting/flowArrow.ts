import type { Colour, GraphicsLayer, MapView, ScreenPoint } from '../contract'
import { createPolyline } from '../drawing'
import type { Geometry, Polyline } from '../geometry'

/** On the screen a line this short has no room for an arrow. */
const tooShort = 20

/**
 * An arrowhead around the middle of the way from one place to another: one wing, the tip, the other wing, and the
 * notch behind the tip. The angle is in radians.
 */
export function arrowhead(from: ScreenPoint, to: ScreenPoint, length: number, angle: number): ScreenPoint[] {
  const way = Math.hypot(to.x - from.x, to.y - from.y)
  const [ahead, down] = [(to.x - from.x) / way, (to.y - from.y) / way]
  const tip = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 }
  const behind = (back: number, aside = 0) => ({
    x: tip.x - ahead * back + down * aside,
    y: tip.y - down * back - ahead * aside,
  })
  const wing = Math.tan(angle) * length
  return [behind(length, wing), tip, behind(length, -wing), behind(length - 2)]
}

/**
 * Marks which way a line flows, in the middle between its ends: `length` is in pixels. Of several paths the first with
 * room for an arrow gets one; nothing when none has.
 */
export function drawArrowPolyline(
  view: Pick<MapView, 'toScreen' | 'toMap'>,
  line: Pick<Polyline, 'paths'> | Geometry,
  layer: Pick<GraphicsLayer, 'add'>,
  length: number,
  angle: number,
  color: Colour = [51, 51, 204, 0.9],
) {
  for (const path of 'paths' in line ? line.paths : []) {
    const [from, to] = [path[0], path.at(-1)].map(([x = 0, y = 0] = []) => view.toScreen({ x, y }))
    if (!from || !to || Math.hypot(to.x - from.x, to.y - from.y) <= tooShort) continue
    const arrow = arrowhead(from, to, length, angle).map((corner) => view.toMap(corner))
    return createPolyline(
      layer,
      arrow.map(({ x, y }) => [x, y]),
      { color, width: 4 },
    )
  }
  return undefined
}
