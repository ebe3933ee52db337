import { Polygon, Polyline, type Coordinates, type Path } from './geometry'

/** Shapes travel as WKT text. This file reads and writes it without the map, also for screens that have none. */

const vertex = (text: string): Coordinates => text.trim().split(/\s+/).map(Number)
const path = (text: string): Path => text.split(',').map(vertex)
const paths = (text: string): Path[] =>
  text
    .trim()
    .slice(1, -1)
    .split(/\)\s*,\s*\(/)
    .map(path)

const flat = (coordinates: Coordinates) => coordinates.slice(0, 2)

const readers = new Map<string, (content: string) => Coordinates | Path | Path[]>([
  ['point', vertex],
  ['pointzm', (content) => flat(vertex(content))],
  ['linestring', path],
  ['linestringzm', (content) => path(content).map(flat)],
  ['multilinestring', paths],
  ['polygon', paths],
])

/**
 * The coordinates of a shape: [x, y] of a point, the path of a line, the paths of a multi-line, the rings of a
 * polygon. Whoever reads knows which: `read<Path>(wkt)`. Nothing for any other text.
 */
export function read<T extends Coordinates | Path | Path[] = Coordinates>(wkt?: string | null): T | undefined {
  const [, kind = '', content = ''] = /^\s*(\w+)\s*\(\s*(\S.*)\)\s*$/s.exec(wkt ?? '') ?? []
  return readers.get(kind.toLowerCase())?.(content) as T | undefined
}

/** All vertices of a shape in one path, however many parts it has. */
export const verticesOf = (wkt?: string | null): Path =>
  path((wkt ?? '').replace(/[a-z()]/gi, ''))
    .map(flat)
    .filter((coordinates) => coordinates.length === 2 && coordinates.every(Number.isFinite))

const list = (parts: Path[]) =>
  parts
    .flat()
    .map((coordinates) => coordinates.join(' '))
    .join()

export const pointToWKT = ({ x, y }: { x: number | string; y: number | string }) => `POINT (${Number(x)} ${Number(y)})`

/** The vertices of all paths become one line. */
export const lineToWKT = (line: ConstructorParameters<typeof Polyline>[0]) =>
  `LINESTRING (${list(new Polyline(line).paths)})`

/** The vertices of all rings become one ring. */
export const polygonToWKT = (polygon: ConstructorParameters<typeof Polygon>[0]) =>
  `POLYGON ((${list(new Polygon(polygon).rings)}))`
