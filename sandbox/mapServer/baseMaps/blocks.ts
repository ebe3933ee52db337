/*
 * Fills the spaces between the city's streets with houses and lawns. `blocksIn` finds the spaces
 * that an extent touches and has `build` lay out each one once, keeping the result in `built`.
 * What stands where comes from `chance` and not from `Math.random`, so two tiles agree about a
 * house that lies across their border, even after a restart.
 */
import { Extent, type Path } from '../../../src/map/geometry'
import { streets, type Street } from '../../city/addresses'
import { boxRing } from '../../city/shapes'
import { isBuildable } from './land'

/** What stands between four streets. */
export interface Block {
  extent: Extent
  houses: Path[]
  /** Gardens and fields. */
  lawns: Path[]
}

/** Ground plans in hundredths of a lot, from its south-western corner. */
const plans = {
  rows: [boxRing(6, 12, 94, 34), boxRing(6, 60, 94, 82)],
  slab: [boxRing(8, 30, 92, 62)],
  tower: [boxRing(28, 26, 74, 72)],
  pair: [boxRing(8, 10, 44, 50), boxRing(56, 46, 92, 88)],
  corner: [
    [
      [8, 8],
      [92, 8],
      [92, 36],
      [38, 36],
      [38, 92],
      [8, 92],
    ],
  ],
  court: [
    [
      [8, 8],
      [92, 8],
      [92, 92],
      [66, 92],
      [66, 36],
      [34, 36],
      [34, 92],
      [8, 92],
    ],
  ],
  hall: [boxRing(5, 8, 95, 90)],
  cottages: [8, 39, 70].flatMap((x) => [10, 41, 72].map((y) => boxRing(x, y + x / 16, x + 22, y + x / 16 + 18))),
} satisfies Record<string, Path[]>
type Plan = keyof typeof plans

/** Quarters are built alike: each block takes its houses from one of these. */
const quarters: Plan[][] = [
  ['rows', 'rows', 'rows', 'tower'],
  ['rows', 'slab', 'rows', 'corner'],
  ['tower', 'pair', 'tower', 'court'],
  ['corner', 'court', 'slab', 'pair'],
  ['cottages', 'cottages', 'rows', 'cottages'],
  ['hall', 'slab', 'rows', 'court'],
]

/** From 0 to 1, always the same for the same numbers. */
export function chance(...seeds: number[]): number {
  // The order of the seeds counts, and `^` cuts off fractions, so 3.2 and 3.7 are the same seed.
  // `Math.imul` keeps the product within 32 bits.
  const mixed = seeds.reduce((sum, seed) => Math.imul(sum ^ (seed + 0x9e37), 0x85ebca6b) ^ (sum >>> 13), 0x2c1b3c6d)
  // `>>> 0` takes away the sign. The result stays below 1, so multiplying it by a list's length
  // and rounding down gives a valid index.
  return ((mixed ^ (mixed >>> 15)) >>> 0) / 2 ** 32
}

const roads = streets.filter(({ eastward }) => eastward)
const lanes = streets.filter(({ eastward }) => !eastward)
/**
 * The free space between two streets: one at 100, 20 wide, and the next at 400, 30 wide, leave 110
 * to 385. The list has to be in order of `at`, and `index` must not be its last.
 */
const edges = (list: Street[], index: number) => {
  const [before, after] = [list[index]!, list[index + 1]!]
  return [before.at + before.width / 2, after.at - after.width / 2] as const
}

/** Lots along each side of a block. */
const lots = 4

function build(column: number, row: number): Block {
  const [[west, east], [south, north]] = [edges(lanes, column), edges(roads, row)]
  const extent = new Extent({ xmin: west, ymin: south, xmax: east, ymax: north })
  const middle = extent.center
  // The city thins out towards its borders.
  const outskirts = Math.hypot(middle.x - 42000, middle.y - 30000) / 13000
  const quarter = quarters[Math.floor(chance(column, row) * quarters.length)]!
  const block: Block = { extent, houses: [], lawns: [] }
  const [width, height] = [(east - west) / lots, (north - south) / lots]
  for (let lot = 0; lot < lots * lots; lot++) {
    // Lots are counted from the south-west, row by row: lot 6 is the third one in the second row.
    const [x, y] = [west + (lot % lots) * width, south + Math.floor(lot / lots) * height]
    // 0.7 of the width is about half the diagonal of a square lot, so its corners keep off the
    // water too.
    if (!isBuildable({ x: x + width / 2, y: y + height / 2 }, width * 0.7)) continue
    const shape = (plan: Path): Path =>
      plan.map(([right = 0, up = 0]) => [x + (right * width) / 100, y + (up * height) / 100])
    const fate = chance(column, row, lot)
    // About 8 in 100 lots are lawns anywhere. The second condition sets in at 0.5, 6500 metres
    // from the middle; at 1 it takes every `fate` below 0.75, and from about 1.12 on nothing is
    // built.
    if (fate > 0.92 || fate < outskirts ** 2 - 0.25) block.lawns.push(shape(boxRing(5, 5, 95, 95)))
    else block.houses.push(...plans[quarter[Math.floor(chance(lot, column, row) * quarter.length)]!].map(shape))
  }
  return block
}

const built = new Map<string, Block>()

/** The blocks that lie in an extent, or reach into it. */
export function blocksIn({ xmin, ymin, xmax, ymax }: Extent): Block[] {
  // Gives the index of the street before each space, so the last street has none. With streets at
  // 100, 400 and 700, the range 150 to 500 gives 0 and 1.
  const within = (list: Street[], from: number, to: number) =>
    list.flatMap((street, index) => (list[index + 1] && list[index + 1]!.at > from && street.at < to ? [index] : []))
  return within(lanes, xmin, xmax).flatMap((column) =>
    within(roads, ymin, ymax).map((row) => {
      const key = `${column},${row}`
      const block = built.get(key) ?? build(column, row)
      // Later calls get this same object, so callers must not change it.
      built.set(key, block)
      return block
    }),
  )
}
