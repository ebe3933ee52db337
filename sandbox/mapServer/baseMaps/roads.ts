import { Extent, type Path } from '../../../src/map/geometry'
import { streets, type Street } from '../../city/addresses'
import { districts } from '../../city/places'
import { distance } from '../../city/shapes'
import { waters, type Water } from './land'

export const city = Extent.of(districts.flatMap(({ extent: { xmin, ymin, xmax, ymax } }) => [[xmin, ymin], [xmax, ymax]]))

export const isMain = ({ width }: Street) => width > 20

/** The part of a street that lies in an extent. It begins at full hundreds, so that dashes go on from tile to tile. */
export function stretch({ eastward, at }: Street, extent: Extent): Path {
  const [from, to] = eastward ? [extent.xmin, extent.xmax] : [extent.ymin, extent.ymax]
  const [low, high] = eastward ? [city.xmin, city.xmax] : [city.ymin, city.ymax]
  const ends = [Math.max(low, Math.floor(from / 100 - 1) * 100), Math.min(high, Math.ceil(to / 100 + 1) * 100)]
  return ends[0]! < ends[1]! ? ends.map((end) => (eastward ? [end, at] : [at, end])) : []
}

/** Where a street crosses one water. One that runs beside it has no bridge. */
function crossings(street: Street, { path, width }: Water) {
  const [along, across] = street.eastward ? [0, 1] : [1, 0]
  return path.slice(1).flatMap((end, index) => {
    const start = path[index]!
    const [from, to] = [start[across]! - street.at, end[across]! - street.at]
    const slant = Math.hypot(end[0]! - start[0]!, end[1]! - start[1]!) / Math.abs(to - from)
    if (from * to > 0 || !(slant < 3)) return []
    const middle = start[along]! + ((end[along]! - start[along]!) * from) / (from - to)
    const half = (width / 2) * slant + 12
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
    .filter(({ path: [[x = 0, y = 0] = []] }) => !rivers.some(({ path, width }) => distance({ x, y }, path) < width / 2)),
])
