import type { Coordinates, Path } from '../geometry'

/** On which side of the line from `a` to `b` a place lies: positive, negative, or 0 on it. */
const side = ([x1 = 0, y1 = 0]: Coordinates, [x2 = 0, y2 = 0]: Coordinates, [x = 0, y = 0]: Coordinates) =>
  (x2 - x1) * (y - y1) - (y2 - y1) * (x - x1)

/** Where two segments cross; nothing when they only touch. */
export function crossing(a: Coordinates, b: Coordinates, c: Coordinates, d: Coordinates): Coordinates | undefined {
  const [atC, atD] = [side(a, b, c), side(a, b, d)]
  if (atC * atD >= 0 || side(c, d, a) * side(c, d, b) >= 0) return undefined
  const share = atC / (atC - atD)
  return [0, 1].map((axis) => c[axis]! + share * (d[axis]! - c[axis]!))
}

/** The first place where an outline crosses itself, with the two corners behind which the crossing segments begin. */
function firstCrossing(corners: Path): { i: number; j: number; at: Coordinates } | undefined {
  const end = (start: number) => corners[(start + 1) % corners.length]!
  for (let i = 0; i < corners.length; i++) {
    for (let j = i + 2; j < corners.length; j++) {
      const at = crossing(corners[i]!, end(i), corners[j]!, end(j))
      if (at) return { i, j, at }
    }
  }
  return undefined
}

const area = (corners: Path) => {
  const [origin = []] = corners
  return (
    corners.reduce((sum, corner, index) => sum + side(origin, corner, corners[(index + 1) % corners.length]!), 0) / 2
  )
}

/** More crossings nobody taps; rounding must not find new ones for ever. */
const enough = 200

/**
 * The ring around the area that somebody has tapped: where the outline crossed itself, it only touches itself. Nothing
 * when it surrounds no area.
 */
export function simpleRing(tapped: Path): Path | undefined {
  let corners = tapped.filter((corner, index) => String(corner) !== String(tapped.at(index - 1)))
  for (let round = 0; round < enough; round++) {
    const cross = firstCrossing(corners)
    if (!cross) break
    const { i, j, at } = cross
    // The loop between the crossings is walked the other way round.
    const loop = corners.slice(i + 1, j + 1).reverse()
    corners = [...corners.slice(0, i + 1), at, ...loop, at, ...corners.slice(j + 1)]
  }
  return Math.abs(area(corners)) > 0 ? [...corners, corners[0]!] : undefined
}
