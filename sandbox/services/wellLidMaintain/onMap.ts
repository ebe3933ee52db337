/*
 * Puts repair orders on the map, as single marks and as clusters. Both start from the same list of
 * orders without drafts, each drawn as a path of one point at its well.
 */
import type { CoverRepairCluster } from '../../../src/net/coverRepairService'
import { groupBy } from '../../../src/shell/groupBy'
import { reaches, readArea } from '../../city/shapes'
import { Refusal } from '../../handler'
import type { MapService } from '../../mapServer/service'
import { marks } from '../../mapServer/styles'
import { orders, type StoredOrder } from './orders'

const placed = () => orders.value.filter(({ status }) => status !== '2')
const pathOf = ({ wellX = 0, wellY = 0 }: StoredOrder) => [[wellX, wellY]]

export const coverRepairsService: MapService = [
  {
    title: 'TQ_WELL_COVERREPAIRPOINT',
    features: () => placed().map((order) => ({ path: pathOf(order), fields: { ID: String(order.id) } })),
    style: marks('#b25c00', '修'),
  },
]

/** Gathers the orders in an area by squares whose side is twice the ratio, in metres. */
export function clustersIn(wkt: string, ratio: number, minCount: number): CoverRepairCluster[] {
  const area = readArea(wkt)
  // Written this way round, the test also refuses a ratio that is not a number.
  if (!area || !(ratio > 0)) throw new Refusal('聚合范围有误')
  const inside = placed().filter((order) => reaches(area, pathOf(order)))
  // With a ratio of 50 the squares are 100 wide: 250 and 299 both fall in column 2, and -10 in
  // column -1.
  const squares = groupBy(inside, (order) =>
    pathOf(order)[0]!
      .map((metres) => Math.floor(metres / (2 * ratio)))
      .join(),
  )
  // Squares with fewer orders than minCount are left out altogether.
  return [...squares.values()]
    .filter(({ length }) => length >= minCount)
    .map((members) => {
      // The cluster sits at the mean of its members, not in the middle of its square.
      const mean = (field: 'wellX' | 'wellY') => members.reduce((sum, order) => sum + order[field]!, 0) / members.length
      return {
        countNum: members.length,
        avgX: mean('wellX'),
        avgY: mean('wellY'),
        recordDatas: members.map(({ id, cuuid, status, wellX, wellY }) => ({ id, cuuid, status, wellX, wellY })),
      }
    })
}
