/*
 * Reads shapes, finds who owns a place, and counts and measures network features for the other
 * services of this area. The handlers here turn a request into features or coordinates and pass
 * them to the same helpers, so a query and a cleaning report are measured by the same rules.
 */
import { Extent } from '../../../src/map/geometry'
import type { CleanedFacilities, PipeStat, PlaceOwner } from '../../../src/net/patrolRecords'
import type { GridPoint } from '../../../src/net/pipeTypes'
import type { Feature } from '../../city/features'
import { groupsOf } from '../../city/fields'
import { featuresOf } from '../../city/network'
import { branchAt, placeIn, subZoneAt } from '../../city/places'
import { inside, near } from '../../city/queries'
import { areaWkt, boxRing, lengthOf } from '../../city/shapes'
import { Refusal, takes, type Handlers } from '../../handler'

/**
 * Collects every pair of numbers into one flat list, whatever the kind of shape: 'LINESTRING(1 2,
 * 3 4)' gives [[1, 2], [3, 4]]. Rings and parts are not kept apart, and text without coordinates
 * gives an empty list.
 */
const pathOf = (wkt: string) =>
  (String(wkt).match(/-?[\d.]+ -?[\d.]+/g) ?? []).map((pair) => pair.split(' ').map(Number))

/**
 * The names move up one level: the sub-zone's name goes out as district, and its district as
 * region. Outside any sub-zone both are empty.
 */
export function ownerAt(place: GridPoint): PlaceOwner {
  const { name = '', district = '' } = subZoneAt(place) ?? {}
  return { company: branchAt(place), district: name, region: district }
}

export const centreOf = (wkt: string) => Extent.of(pathOf(wkt)).center

/**
 * The result follows the order of the network, not of the numbers asked for. Unknown numbers are
 * dropped silently, so callers check for an empty result.
 */
export const featuresNumbered = (usids: string[] = []) =>
  featuresOf('default').filter(({ fields }) => usids.includes(fields.usid!))

/** A box around features, with a little room. */
export function outlineOf(features: Feature[]) {
  // The margin of 10 gives even a single point an area: a well at 100, 200 gets a box from 90 to
  // 110 by 190 to 210.
  const { xmin, ymin, xmax, ymax } = Extent.of(features.flatMap(({ path }) => path))
  return areaWkt(boxRing(xmin - 10, ymin - 10, xmax + 10, ymax + 10))
}

/**
 * Asks only for table, path and fields, so that rows built from a client's request can be measured
 * like real features.
 */
export function statOf(features: Pick<Feature, 'table' | 'path' | 'fields'>[]): PipeStat {
  const of = (wanted: string) => features.filter(({ table }) => table === wanted)
  const length = (sort: string) => {
    // A pipe of any other sort adds to none of the three lengths, while wells and combs are
    // counted whatever their sort.
    const pipes = of('PS_PIPE_ZY').filter(({ fields }) => fields.sort === sort)
    return Number(pipes.reduce((sum, { path }) => sum + lengthOf(path), 0).toFixed(2))
  }
  return {
    wellCount: of('PS_WELL_ZY').length,
    combCount: of('PS_COMB_ZY').length,
    ysLineLength: length('雨水'),
    wsLineLength: length('污水'),
    hlLineLength: length('雨污合流'),
  }
}

/** These queries also tell under which kind of water a facility is counted. */
export const countedGroupsOf = (features: Feature[]) =>
  groupsOf(features).map((group) => ({
    ...group,
    features: group.features.map((feature) => {
      const value = feature.fieldDetails.find(({ fieldName }) => fieldName === 'sort')?.value ?? ''
      return {
        ...feature,
        fieldDetails: [...feature.fieldDetails, { key: '统计类别', fieldName: 'stat_pipetype', value }],
      }
    }),
  }))

export const facilityServices: Handlers = {
  '/vrek/pipeQuery/queryPipeLayerFeatureLineExtByPoint': takes.form(({ params }) =>
    countedGroupsOf(near(placeIn(params), Number(params.bufferDistance), params)),
  ),
  '/vrek/pipeQuery/simpleQueryPipeLayerFeatureAddPointByWkt': takes.form(({ params }) =>
    countedGroupsOf(inside(params.wkt, params)),
  ),

  '/vrek/gwxjMap/getCompanyAndDistrictByWkt': takes.form(({ params }) => {
    // Has to come before centreOf, which needs at least one point to have a centre.
    if (!pathOf(params.wkt).length) throw new Refusal('坐标不能为空')
    return ownerAt(centreOf(params.wkt))
  }),

  '/vrek/gwxjMap/getCleanReportFacilityStat': takes.json(({ params }) => {
    const { cleanReportPoints = [], cleanReportLines = [] } = params as Partial<CleanedFacilities>
    return statOf(
      [...cleanReportPoints, ...cleanReportLines].map(({ wkt, layerName, statPipeType }) => ({
        table: layerName as Feature['table'],
        path: pathOf(wkt),
        fields: { sort: statPipeType },
      })),
    )
  }),
}
