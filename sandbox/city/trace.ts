import { Extent, type Path } from '../../src/map/geometry'
import type { GridPoint } from '../../src/net/pipeTypes'
import { isLine, tables, type Feature } from './features'
import { endOf, lookup } from './network'
import { near, type Search } from './queries'
import { areaWkt, boxRing, lengthOf } from './shapes'

/** Where the water goes, or where it comes from: one way for each end that it leads to. */
export interface Trace {
  /** The lines of each way, in the direction of the flow. */
  pipeLineResult: { length: number; startX: number; startY: number; endX: number; endY: number }[][]
  /** What stands at the far end of each way. */
  endPoint: EndPoint[]
  /** Each line once. */
  showRecords: { coord: Path }[]
  /** The area around all of them, as WKT. */
  allBFExtent: string
}

export interface EndPoint {
  /** The kind of feature, such as "窨井"; outlets say whether they are open. */
  layerId: string
  subtype: string
  x: number
  y: number
  usid: string
  objectId: string
  /** "1" where the water cannot go on, though it should. */
  errorEndPoint: '0' | '1'
}

type Direction = 'down' | 'up'

/** The temporary chart drains into the working chart, but nothing is followed into it from there. */
const reachableFrom = ({ schame }: Feature, lines: Feature[]) =>
  lines.filter((line) => line.schame === 'default' || line.schame === schame)

const neighbours = (line: Feature, direction: Direction): Feature[] =>
  reachableFrom(
    line,
    direction === 'down' ? lookup().linesFrom(line.fields.end_usid) : lookup().linesTo(line.fields.start_usid),
  )

/** Each line that was reached, with the one from which it was reached. */
type Reached = Map<Feature, Feature | undefined>

function wayTo(line: Feature, reached: Reached): Feature[] {
  const way: Feature[] = []
  for (let step: Feature | undefined = line; step; step = reached.get(step)) way.push(step)
  return way.reverse()
}

/**
 * All lines on from one, and one way to each end. Listing every way would double them at each loop. Water that only
 * goes round in a circle ends where the circle closes.
 */
function explore(start: Feature, direction: Direction) {
  const reached: Reached = new Map()
  const ends: Feature[] = []
  const waiting: [Feature, Feature?][] = [[start]]
  for (let step = waiting.pop(); step; step = waiting.pop()) {
    const [line, before] = step
    if (reached.has(line)) continue
    reached.set(line, before)
    const next = neighbours(line, direction)
    if (!next.length) ends.push(line)
    for (const other of next.reverse()) waiting.push([other, line])
  }
  const lines = [...reached.keys()]
  return { lines, ways: (ends.length ? ends : lines.slice(-1)).map((end) => wayTo(end, reached)) }
}

const isOutlet = ({ table, fields }: Feature) =>
  /SPOUT|PM|GATE/.test(table) || ['泵井', '拍门井'].includes(fields.subtype ?? '')

function endPoint(line: Feature, direction: Direction): EndPoint {
  const point = endOf(line, direction === 'down' ? 'end_usid' : 'start_usid')
  const [x = 0, y = 0] = line.path.at(direction === 'down' ? -1 : 0)!
  // Where a point was taken away, the bare end of the pipe is left.
  const kind = point ? tables[point.table] : '管线点'
  const { subtype = '', usid = '', objectid = '', runState } = point?.fields ?? {}
  const errorEndPoint = direction === 'down' && !(point && isOutlet(point)) ? '1' : '0'
  return { layerId: runState ? `${kind}（${runState}）` : kind, subtype, x, y, usid, objectId: objectid, errorEndPoint }
}

const segmentOf = ({ path }: Feature) => {
  const [[startX = 0, startY = 0] = [], [endX = 0, endY = 0] = []] = [path[0], path.at(-1)]
  return { length: lengthOf(path), startX, startY, endX, endY }
}

function follow(starts: Feature[], direction: Direction, margin: number): Trace | undefined {
  // A start that another one leads to is on that one's way.
  const back = direction === 'down' ? 'up' : 'down'
  const first = starts.filter((line) => !neighbours(line, back).some((other) => starts.includes(other)))
  const found = (first.length ? first : starts).map((line) => explore(line, direction))
  if (!found.length) return
  const ways = found.flatMap((from) => from.ways)
  const lines = [...new Set(found.flatMap((from) => from.lines))]
  const segments = new Map(lines.map((line) => [line, segmentOf(line)]))
  const { xmin, ymin, xmax, ymax } = Extent.of(lines.flatMap(({ path }) => path))
  return {
    pipeLineResult: ways.map((way) =>
      (direction === 'down' ? way : way.toReversed()).map((line) => segments.get(line)!),
    ),
    endPoint: ways.map((way) => endPoint(way.at(-1)!, direction)),
    showRecords: lines.map(({ path }) => ({ coord: path })),
    allBFExtent: areaWkt(boxRing(xmin - margin, ymin - margin, xmax + margin, ymax + margin)),
  }
}

/** The drains near a point, from which a trace can start. */
export const drainsNear = (point: GridPoint, metres: number, search?: Search): Feature[] =>
  near(point, metres, search).filter(({ fields }) => fields.start_usid)

/** The drains that begin at a point of the network, such as a connection well. */
export const drainsFrom = (point: Feature): Feature[] => reachableFrom(point, lookup().linesFrom(point.fields.usid))

/** Follows the water from the given lines to every end; nothing when there is no line to follow. */
export const downstream = (starts: Feature[]) => follow(starts, 'down', 5)

/** Finds all that drains into the given lines, and with `allBFExtent` the area that it comes from. */
export const upstream = (starts: Feature[], margin = 5) => follow(starts, 'up', margin)

export interface Stretch {
  lines: Feature[]
  points: Feature[]
}

/**
 * The lines from one place to another along the flow, with the points between them; nothing when the water doesn't run
 * that way. Each place is a point of the network or a line.
 */
export function stretch(from: GridPoint, to: GridPoint, metres: number): Stretch | undefined {
  const at = (place: GridPoint, end: 'linesFrom' | 'linesTo') => {
    const joined = near(place, metres)
      .filter((feature) => !isLine(feature))
      .map((point) => reachableFrom(point, lookup()[end](point.fields.usid)))
    return joined.find(({ length }) => length) ?? drainsNear(place, metres)
  }
  const goals = at(to, 'linesTo')
  const reached: Reached = new Map(at(from, 'linesFrom').map((line) => [line, undefined]))
  // New lines join the map while it is walked, so that the nearest are looked at first.
  for (const line of reached.keys()) {
    if (goals.includes(line)) {
      const way = wayTo(line, reached)
      const points = [endOf(way[0]!, 'start_usid'), ...way.map((step) => endOf(step, 'end_usid'))]
      return { lines: way, points: points.filter((point) => !!point) }
    }
    for (const next of neighbours(line, 'down')) if (!reached.has(next)) reached.set(next, line)
  }
}
