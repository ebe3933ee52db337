/*
 * Answers two questions of the map: what lies around a point, and which households are in sight,
 * clustered. Both read the shared city data and change none of it. The first looks up the unit
 * under the point and a well nearby, then follows connections and hook-ups from there; the second
 * sorts households into squares and sums up each square.
 */
import type { HouseholdCluster, UnitsAtPoint } from '../../../src/net/sewerageService'
import { hookUps, households, type CityHousehold } from '../../city/households'
import { placeIn } from '../../city/places'
import { near } from '../../city/queries'
import { readArea } from '../../city/shapes'
import { connections, sliceAt, units } from '../../city/units'
import { takes, type Handlers } from '../../handler'

type Those = CityHousehold[]

/**
 * Groups come in the order in which their keys first appear. A key is taken from a member, so no
 * group is ever empty; average and clusterOf rely on that.
 */
function groups(those: Those, keyOf: (one: CityHousehold) => string): [key: string, those: Those][] {
  const keys = [...new Set(those.map(keyOf))]
  return keys.map((key) => [key, those.filter((one) => keyOf(one) === key)])
}

const average = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length

/**
 * One unitCuuid can stand for the whole cluster because the unit is part of the grouping key. The
 * record itself is sent only for a household that stands alone; larger clusters carry just the
 * objectIds by sewage type.
 */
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

const briefly = ({ objectId, sewageType }: CityHousehold) => ({ OBJECTID: objectId, SEWAGETYPE: sewageType })
const inUnit = (cuuid: string) => households.value.filter(({ unitCuuid }) => unitCuuid === cuuid).map(briefly)

/**
 * Goes by way of the hook-ups, since a household does not name its well: first the sewageCuuids
 * hooked to this well, then the households with those cuuids.
 */
function drainingInto(well?: string) {
  const hooked = hookUps.value.filter(({ wellCuuid }) => wellCuuid === well).map(({ sewageCuuid }) => sewageCuuid)
  return households.value.filter(({ cuuid }) => hooked.includes(cuuid)).map(briefly)
}

/** What the map shows and tells of households. */
export const mapServices: Handlers = {
  '/vrek/sewageUser/findMoreInfo2': takes.get(({ params }): UnitsAtPoint => {
    // A missing buffer turns into NaN, and as no distance is at most NaN, no household is found
    // then.
    const [point, buffer] = [placeIn(params), Number(params.buffer)]
    const away = ({ x, y }: CityHousehold) => Math.hypot(x - point.x, y - point.y)
    const findPsh = households.value
      .filter((household) => away(household) <= buffer)
      .sort((one, other) => away(one) - away(other))
      .map(briefly)
    const slice = sliceAt(point)
    // Only a slice that is itself one of the units counts as a unit. For any other the answer
    // holds just the households nearby.
    const unit = units.find((other) => other === slice)
    const well = near(point, buffer).find(({ table }) => table === 'PS_WELL_ZY')
    // Connections name a well by its usid, while hook-ups name it by its cuuid, hence the
    // different fields here and in the call of drainingInto. Returning an empty list drops the
    // cancelled ones.
    const hooked = connections.value.flatMap((one) =>
      one.well === well?.fields.usid && !one.cancelled ? one.unit : [],
    )
    return {
      psdy: unit
        ? { NAME: unit.name, CUUID: unit.cuuid, ADDFIELD5: unit.road, findPsh, pshResult: inUnit(unit.cuuid) }
        : { findPsh },
      well: well && {
        layer: well.table,
        unitResult: hooked.map((CUUID) => ({ CUUID })),
        pshResult: drainingInto(well.fields.cuuid),
      },
    }
  }),

  /** Those of one unit that stand in the same square of `clusterRatio` metres come as one. */
  '/vrek/sewageUser/sewageUserAggregation': takes.postQuery(({ params }) => {
    const { extent } = readArea(params.webExtent)!
    // At least one metre, so that a ratio of 0 does not lead to a division by zero.
    const size = Math.max(1, Number(params.clusterRatio))
    const inSight = households.value.filter((household) => extent.contains(household))
    // With size 100, a household of unit U at x 1234, y 567 gets the key "U,12,5". One at x 1199
    // gets "U,11,5" and is kept apart, however near it stands. The unit in the key keeps
    // neighbours of different units from merging.
    const squares = groups(
      inSight.filter(({ unitCuuid }) => unitCuuid),
      ({ x, y, unitCuuid }) => [unitCuuid, Math.floor(x / size), Math.floor(y / size)].join(),
    )
    // Households without a unit are never clustered, as they would all share an empty unit in the
    // key.
    return {
      aggregationList: squares.map(([, those]) => clusterOf(those)),
      lstNotUnitSewageUser: inSight.filter(({ unitCuuid }) => !unitCuuid),
    }
  }),
}
