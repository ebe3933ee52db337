/*
 * Turns features of the city network into the line and point records of dredging orders, and works
 * out places and measures from such records. A tap or a pair of ends is first resolved to
 * features, which rangeOf then sorts into lines and points. Geometry is kept in the records as
 * WKT, so pathOf has to read it back before an extent can be taken. The remaining helpers place,
 * sort and filter records for the services.
 */
import type { ClearDredgeFacility } from '../../../src/areas/appIndex/appClearDredge/records'
import { Extent, type Path } from '../../../src/map/geometry'
import { read } from '../../../src/map/wkt'
import type { PickedLine, PickedPoint } from '../../../src/net/pipeTypes'
import { tables, type Feature } from '../../city/features'
import { lookup } from '../../city/network'
import { branchAt, subZoneAt, type Place } from '../../city/places'
import { near } from '../../city/queries'
import { areaWkt, boxRing, lengthOf, wktOf } from '../../city/shapes'
import { stretch } from '../../city/trace'
import { Refusal, type Call } from '../../handler'

export interface Range {
  lines: (PickedLine & ClearDredgeFacility)[]
  points: (PickedPoint & ClearDredgeFacility)[]
}

const known = ({ table, fields }: Feature) => ({
  usid: fields.usid!,
  workId: fields.work_id,
  layerName: table,
  sort: fields.sort ?? '',
})

function lineOf(feature: Feature): Range['lines'][number] {
  const { d_s = '', material, objectid, start_usid = '', end_usid = '' } = feature.fields
  // The parts are reversed, so the last one becomes dsize: "800*600" gives dsize 600 and dsize2
  // 800, while "300" gives dsize 300 and leaves dsize2 undefined.
  const [dsize = '', dsize2] = d_s.split(/[*x×]/).reverse()
  return {
    ...known(feature),
    ...{ dsize, dsize2, material, objectId: objectid, startUsid: start_usid, endUsid: end_usid },
    lineWkt: wktOf(feature.path),
    length: Number(lengthOf(feature.path).toFixed(2)),
    rltQsPoints: [{ usid: start_usid }, { usid: end_usid }],
  }
}

/**
 * An empty subtype counts as missing too, and the entry for the feature's table stands in.
 */
const pointOf = (feature: Feature): Range['points'][number] => ({
  ...known(feature),
  pointWkt: wktOf(feature.path),
  subType: feature.fields.subtype || tables[feature.table],
})

/** What can be dredged or washed among some features. */
export const rangeOf = (features: Feature[]): Range => ({
  lines: features.filter(({ table }) => table === 'PS_PIPE_ZY' || table === 'PS_CANAL_ZY').map(lineOf),
  points: features.filter(({ table }) => table === 'PS_WELL_ZY' || table === 'PS_COMB_ZY').map(pointOf),
})

/**
 * Ends without a connected stretch between them are refused, so callers always get a range back,
 * never null.
 */
function run(from: Place, to: Place, metres: number) {
  const found = stretch(from, to, metres)
  if (!found) throw new Refusal('起点和终点之间没有连通的管线，请按流向重新选择')
  return rangeOf([...found.lines, ...found.points])
}

/** The facilities at a tap, or along the flow between two. */
export function rangeAsked({ sx, sy, ex, ey, pointBufferDistance }: Call['params']) {
  // The presence of ex decides: with it the two ends are joined by a run, without it the features
  // near the one place are taken. The same distance is passed on in both cases.
  const [from, metres] = [{ x: Number(sx), y: Number(sy) }, Number(pointBufferDistance)]
  return ex ? run(from, { x: Number(ex), y: Number(ey) }, metres) : rangeOf(near(from, metres))
}

/** For seeds: the run between two wells, by their numbers. */
export function runBetween(first: string, last: string) {
  // Both numbers must exist in the network. The first coordinate of the first point found under
  // each is used.
  const [from, to] = [first, last].map((usid) => {
    const [x = 0, y = 0] = lookup().pointsCalled(usid)[0]!.path[0]!
    return { x, y }
  })
  return run(from!, to!, 0.5)
}

type Shapes = { lines: ClearDredgeFacility[]; points?: ClearDredgeFacility[] }

/**
 * A point is wrapped as a path of one position, so lines and points can be measured together.
 */
export const pathOf = ({ lineWkt, pointWkt }: ClearDredgeFacility): Path =>
  lineWkt ? (read<Path>(lineWkt) ?? []) : [read(pointWkt) ?? []]

/**
 * A length may be missing or a text, so each is converted first, and rounding to two decimals
 * comes after the sum: 10.12 and "5.5" give 15.62.
 */
export const totalLength = (lines: ClearDredgeFacility[]) =>
  Number(lines.reduce((sum, { length }) => sum + Number(length ?? 0), 0).toFixed(2))

export const extentOfRange = ({ lines, points = [] }: Shapes) => Extent.of([...lines, ...points].flatMap(pathOf))

/**
 * The margin of 8 on each side gives even a single point an area, 16 by 16, instead of an empty
 * box.
 */
export function sliceAround(range: Shapes) {
  const { xmin, ymin, xmax, ymax } = extentOfRange(range)
  return areaWkt(boxRing(xmin - 8, ymin - 8, xmax + 8, ymax + 8))
}

/** Who looks after a place. */
export function whereIs(place: Place) {
  const { district = '', name = '' } = subZoneAt(place) ?? {}
  return { district, zone: name, company: branchAt(place) }
}

/** Without a place of the user's, the order stays. */
export function nearestFirst<T>(records: T[], { x, y }: Call['params'], placeOf: (record: T) => Place) {
  // With a place, toSorted returns a new list, so the caller's stored list keeps its order;
  // without one the same list is handed back.
  if (!x || !y) return records
  const away = (record: T) => Math.hypot(placeOf(record).x - Number(x), placeOf(record).y - Number(y))
  return records.toSorted((one, other) => away(one) - away(other))
}

/** "YYYY-MM-DD HH:mm:ss", or with fewer parts, compares as text. */
export const isBetween = (time: string, start?: string, end?: string) =>
  (!start || time >= start) && (!end || time.slice(0, end.length) <= end)
