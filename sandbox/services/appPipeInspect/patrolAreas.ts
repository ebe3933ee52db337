/*
 * Builds the patrol areas once at loading: a fixed one with id 1, and one for each quarter from id
 * 2 on, with key points placed relative to the quarter's corner. The patrol services share these
 * objects, compare them by identity and derive task ids from their ids, so an area must not be
 * copied or renumbered.
 */
import type { PatrolArea, PatrolAreaKeyNode, PipeStat } from '../../../src/net/patrolRecords'
import { addressAt, addressText } from '../../city/addresses'
import { quarters } from '../../city/quarters'
import { inside } from '../../city/queries'
import { areaWkt, boxRing } from '../../city/shapes'
import { ownerAt, statOf } from './facilities'

export type Area = PatrolArea & { id: number; lstPatrolAreaKeyNode: PatrolAreaKeyNode[] }
/**
 * The order matters, because the box is spread straight into boxRing.
 */
type Box = [west: number, south: number, east: number, north: number]

/**
 * Key point ids are the area's id times 1000 plus the position from 0: the third point of area 2
 * is 2002. They stay unique while an area has fewer than 1000 points.
 */
function area(id: number, name: string, box: Box, keyPoints: [name: string, x: number, y: number][]): Area {
  const [west, south, east, north] = box
  const wkt = areaWkt(boxRing(...box))
  // Region goes to the top level of the area, and the company and district that remain become
  // auth.
  const { region, ...auth } = ownerAt({ x: (west + east) / 2, y: (south + north) / 2 })
  let pipeStat: PipeStat | undefined
  return {
    id,
    number: `XS-${String(id).padStart(3, '0')}`,
    name: `${name}巡视区`,
    type: id % 3 ? '重点区域' : '一般区域',
    region,
    roadStart: addressAt({ x: west + 100, y: south })?.street ?? '',
    roadEnd: addressAt({ x: west + 100, y: north })?.street ?? '',
    remark: '',
    wkt,
    tags: (id % 2 ? ['学校', '易涝点'] : ['主干道']).map((tag) => ({ tag })),
    lstPatrolAreaKeyNode: keyPoints.map(([name, x, y], at) => ({
      id: id * 1000 + at,
      name,
      x,
      y,
      address: addressText({ x, y }),
    })),
    // Counted when somebody first asks: the sandbox starts sooner.
    get pipeStat() {
      // The first read counts and later reads reuse the result. Spreading or serialising an area
      // reads it too.
      return (pipeStat ??= statOf(inside(wkt)))
    },
    auth,
  }
}

/** The street in which the phone starts, and the ten quarters. */
export const patrolAreas = [
  area(
    1,
    '泰城路',
    [42660, 30100, 43140, 30420],
    [
      ['泰城路西口', 42730, 30184],
      ['合流管起点', 42820, 30394],
      ['泰城路泵井', 43060, 30184],
    ],
  ),
  ...quarters.map(({ name, west, south }, at) =>
    area(
      at + 2,
      name,
      [west - 20, south - 40, west + 540, south + 860],
      [
        [`${name}泵井`, west + 500, south],
        [`${name}商业广场`, west + 320, south + 250],
        [`${name}小学`, west + 100, south + 500],
        [`${name}工业园`, west + 380, south + 750],
      ],
    ),
  ),
]
