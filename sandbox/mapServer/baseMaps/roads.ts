import { Extent, type Path } from '../../../src/map/geometry'
import { streets, type Street } from '../../city/addresses'
import { districts } from '../../city/places'
import { distance } from '../../city/shapes'
import { waters, type Water } from './land'

export const city = Extent.of(
  districts.flatMap(({ extent: { xmin, ymin, xmax, ymax } }) => [
    [xmin, ymin],
    [xmax, ymax],
  ]),
)

export const isMain = ({ width }: Street) => width > 20

/**
 * The part of a straight line that lies near an extent. Lines lead east or north. A part begins some whole steps from
 * the line's start, so that dashes of that length go on from tile to tile.
 */
export function partOf([start = [], end = []]: Path, extent: Extent, step: number): Path {
  const along = start[0] === end[0] ? 1 : 0
  const [from, to] = along ? [extent.ymin, extent.ymax] : [extent.xmin, extent.xmax]
  const [low = 0, high = 0] = [start[along], end[along]]
  const ends = [low + Math.max(0, Math.floor((from - low) / step) - 1) * step, Math.min(high, to + step)]
  return ends[0]! < ends[1]! ? ends.map((place) => (along ? [start[0]!, place] : [place, start[1]!])) : []
}

/** From one end of the city to the other. */
export const wayOf = ({ eastward, at }: Street): Path =>
  eastward
    ? [
        [city.xmin, at],
        [city.xmax, at],
      ]
    : [
        [at, city.ymin],
        [at, city.ymax],
      ]

/** Where a street crosses one water. One that runs beside it has no bridge. */
function crossings(street: Street, { path, width }: Water) {
  const [along, across] = street.eastward ? [0, 1] : [1, 0]
  return path.slice(1).flatMap((end, index) => {
    const start = path[index]!
    const [from, to] = [start[across]! - street.at, end[across]! - street.at]
    const slant = Math.hypot(end[0]! - start[0]!, end[1]! - start[1]!) / Math.abs(to - from)
    if (from * to > 0 || !(slant < 3)) return []
    const middle = start[along]! + ((end[along]! - start[along]!) * from) / (from - to)
    const half = (width / 2) * slant + 4
    const ends = [middle - half, middle + half]
    return [{ street, path: ends.map((end): number[] => (street.eastward ? [end, street.at] : [street.at, end])) }]
  })
}

const [brooks, rivers] = [waters.filter(({ width }) => width < 60), waters.filter(({ width }) => width >= 60)]

/** Every street crosses a brook, only main streets a river. Where a brook has reached the river there is no street. */
export const bridges = streets.flatMap((street) => [
  ...(isMain(street) ? rivers.flatMap((river) => crossings(street, river)) : []),
  ...brooks
    .flatMap((brook) => crossings(street, brook))
    .filter(({ path: [[x = 0, y = 0] = []] }) =>
      rivers.every(({ path, width }) => distance({ x, y }, path) > width / 2),
    ),
])
