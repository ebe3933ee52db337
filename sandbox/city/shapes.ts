import { Polygon, type Coordinates, type Path } from '../../src/map/geometry'

type Spot = { x: number; y: number }

const text = (path: Path) => path.map(([x, y]) => `${x} ${y}`).join(',')

/** A point, or a line from two vertices on. */
export const wktOf = (path: Path) => `${path.length > 1 ? 'LINESTRING' : 'POINT'} (${text(path)})`
export const areaWkt = (ring: Path) => `POLYGON ((${text(ring)}))`

/** A rectangle, closed as the writers of WKT want it. */
export const boxRing = (west: number, south: number, east: number, north: number): Path => [
  [west, south],
  [east, south],
  [east, north],
  [west, north],
  [west, south],
]

/** Nothing when the text is no polygon. */
export function readArea(wkt: string): Polygon | undefined {
  const texts = /^\s*POLYGON\s*\((.+)\)\s*$/is.exec(wkt)?.[1]?.match(/[^()]*\d[^()]*/g)
  const rings = texts?.map((ring) => ring.split(',').map((pair) => pair.trim().split(/\s+/).map(Number)))
  return rings?.flat(2).every(Number.isFinite) ? new Polygon({ rings }) : undefined
}

export const between = ([x1 = 0, y1 = 0]: Coordinates, [x2 = 0, y2 = 0]: Coordinates) => Math.hypot(x2 - x1, y2 - y1)

export const lengthOf = (path: Path) =>
  path.slice(1).reduce((sum, vertex, index) => sum + between(path[index]!, vertex), 0)

/** The stretches between the vertices; a point is a stretch of no length. */
const stretches = (path: Path): [Coordinates, Coordinates][] =>
  path.slice(path.length > 1 ? 1 : 0).map((vertex, index) => [path[index]!, vertex])

/** Metres from a point to the nearest place of a path. */
export function distance({ x, y }: Spot, path: Path): number {
  return Math.min(
    ...stretches(path).map(([[x1 = 0, y1 = 0], [x2 = 0, y2 = 0]]) => {
      const [dx, dy] = [x2 - x1, y2 - y1]
      const along = ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy || 1)
      const part = Math.min(1, Math.max(0, along))
      return Math.hypot(x - x1 - part * dx, y - y1 - part * dy)
    }),
  )
}

/** On which side of the line from `a` to `b` the point `c` lies. */
const side = ([ax = 0, ay = 0]: Coordinates, [bx = 0, by = 0]: Coordinates, [cx = 0, cy = 0]: Coordinates) =>
  Math.sign((bx - ax) * (cy - ay) - (by - ay) * (cx - ax))

/** Whether any part of the path lies in the area. */
export function reaches(area: Polygon, path: Path): boolean {
  if (path.some(([x = 0, y = 0]) => area.contains({ x, y }))) return true
  const borders = area.rings.flatMap((ring) => stretches([...ring, ring[0]!]))
  return stretches(path).some(([a, b]) =>
    borders.some(([c, d]) => side(a, b, c) !== side(a, b, d) && side(c, d, a) !== side(c, d, b)),
  )
}
