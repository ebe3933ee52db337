import { Extent, Polygon, type Path } from '../../src/map/geometry'
import type { GridPoint } from '../../src/net/pipeTypes'
import { remember } from '../state'
import { subZoneAt } from './places'
import { cancelledWell, quarters, unitsOf } from './quarters'
import { boxRing } from './shapes'

/** A piece of ground that drains as one: the premises of a drainage unit, or a street. */
export interface Slice {
  cuuid: string
  name: string
  /** What kind of ground it is. "市政道路" is nobody's premises. */
  road: string
  /** 片区 in which it lies. */
  zone: string
  ring: Path
}

/** Two units on the north side of the street, with a lane between them. */
const neighbourhood = (west: number, prefix: string, names: [string, string, string]): Slice[] =>
  [
    { id: 'unit1', name: names[0], road: '居民住宅', ring: boxRing(west + 60, 30212, west + 122, 30272) },
    { id: 'unit2', name: names[1], road: '商业企业', ring: boxRing(west + 140, 30212, west + 200, 30272) },
    { id: 'street', name: names[2], road: '市政道路', ring: boxRing(west, 30176, west + 420, 30208) },
  ].map(({ id, ...slice }) => ({ ...slice, cuuid: prefix + id, zone: subZoneAt({ x: west, y: 30192 })!.name }))

const inQuarters = quarters.flatMap(unitsOf)

export const slices: Slice[] = [
  ...neighbourhood(42690, '', ['甲单元', '乙单元', '泰城路东段']),
  ...neighbourhood(40190, 'YX-', ['丙单元', '丁单元', '泰城路西段']),
  ...inQuarters.map(({ cuuid, name, road, ring }) => ({
    cuuid,
    name,
    road,
    ring,
    zone: subZoneAt(Extent.of(ring).center)!.name,
  })),
]
export const units = slices.filter(({ road }) => road !== '市政道路')

/** The wells through which units reach the network, by the wells' numbers. Cancelled ones stay on record. */
export const connections = remember(() => [
  ...['', 'YX-'].flatMap((prefix) =>
    ['JS1', 'JR1', 'JH1', 'JS2'].map((well) => ({
      unit: `${prefix}unit1`,
      well: prefix + well,
      cancelled: well === 'JS2',
    })),
  ),
  ...inQuarters.flatMap(({ cuuid, wells }) =>
    wells.map(({ usid }) => ({ unit: cuuid, well: usid, cancelled: usid === cancelledWell })),
  ),
])

/** The ground at a point, where somebody has measured it. */
export const sliceAt = (point: GridPoint): Slice | undefined =>
  slices.find(({ ring }) => new Polygon({ rings: [ring] }).contains(point))
