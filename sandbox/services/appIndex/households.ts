/*
 * Thins out the households on the map: those in sight are sorted into squares within their unit,
 * and each square comes back as one cluster at the average of its places. Only a household that is
 * alone in its square brings its full record.
 */
import type { HouseholdCluster } from '../../../src/net/sewerageService'
import { households } from '../../city/households'
import { readArea } from '../../city/shapes'
import type { Handlers } from '../../handler'

type Those = typeof households

function groups(those: Those, keyOf: (one: Those[number]) => string): [key: string, those: Those][] {
  const keys = [...new Set(those.map(keyOf))]
  return keys.map((key) => [key, those.filter((one) => keyOf(one) === key)])
}

const average = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length

const clusterOf = (those: Those): HouseholdCluster => ({
  countNum: those.length,
  avgX: average(those.map(({ x }) => x)),
  avgY: average(those.map(({ y }) => y)),
  unitCuuid: those[0]!.unitCuuid,
  sewageTypeStat: Object.fromEntries(
    groups(those, ({ sewageType }) => sewageType).map(([type, alike]) => [type, alike.map(({ objectId }) => objectId)]),
  ),
  recordDatas: those.length > 1 ? [] : those,
})

export const householdServices: Handlers = {
  /** Those of one unit that stand in the same square of `clusterRatio` metres come as one. */
  '/vrek/sewageUser/sewageUserAggregation': ({ params }) => {
    const { extent } = readArea(params.webExtent)!
    // A ratio of 0 would otherwise divide by zero.
    const size = Math.max(1, Number(params.clusterRatio))
    const inSight = households.filter((household) => extent.contains(household))
    // With a ratio of 50 an x of 42820 and one of 42849 both give 856, while 42850 gives 857 and
    // so falls into another square.
    const squares = groups(inSight, ({ x, y, unitCuuid }) =>
      [unitCuuid, Math.floor(x / size), Math.floor(y / size)].join(),
    )
    return { aggregationList: squares.map(([, those]) => clusterOf(those)), lstNotUnitSewageUser: [] }
  },
}
