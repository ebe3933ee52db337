import { Extent } from '../../src/map/geometry'
import type { GridPoint } from '../../src/net/pipeTypes'
import { readCondition } from './condition'
import type { Feature } from './features'
import { lookup, network } from './network'
import { distance, reaches, readArea } from './shapes'

/** What every query of the app may narrow or widen, under the names that it sends. */
export interface Search {
  /** Names of charts, such as "chart,gzgxchartTemp". The working chart always answers. */
  connip?: string
  /** "农污" asks for farm facilities too. */
  nature?: string
}

const searched = (features: readonly Feature[], { connip, nature }: Search): Feature[] =>
  features.filter(
    ({ schame, table }) =>
      (schame === 'default' || (schame === 'gzgxchartTemp' && connip?.includes(schame))) &&
      (table !== 'VILLAGEWU_FACILITIES_POINT' || nature === '农污'),
  )

/** All within so many metres of a point, the nearest first. */
export function near(point: GridPoint, metres: number, search: Search = {}): Feature[] {
  const box = { xmin: point.x - metres, ymin: point.y - metres, xmax: point.x + metres, ymax: point.y + metres }
  return searched(lookup().around(box), search)
    .map((feature) => ({ feature, away: distance(point, feature.path) }))
    .filter(({ away }) => away <= metres)
    .sort((one, other) => one.away - other.away)
    .map(({ feature }) => feature)
}

/** All that lie in an area, be it with a part only. A text that is no polygon holds nothing. */
export function inside(wkt: string, search: Search = {}): Feature[] {
  const area = readArea(wkt)
  if (!area) return []
  return searched(lookup().around(Extent.of(area.rings.flat())), search).filter(({ path }) => reaches(area, path))
}

/** All that fulfil a condition on their columns, such as "sort = '雨水' and d_s <> '300'". */
export function where(condition: string, search: Search = {}): Feature[] {
  const holds = readCondition(condition)
  return searched(network.value, search).filter(({ fields }) => holds(fields))
}
