import type { Coordinates, Path } from '@/map/geometry'
import { getDistance, lngLat, type LngLat } from '@/map/street/places'
import { read } from '@/map/wkt'
import type { DutyPoint } from '@/net/emergencyService'

/** `x` and `y` of a road are those of its first vertex. */
export type LocatedPoint = DutyPoint & { x: number; y: number; location: Coordinates | Path }
export type NearbyRoad = LocatedPoint & { distance: number }

/** The vertices of a line; a point is a line of one. */
export const verticesOf = (location: Coordinates | Path): Path =>
  Array.isArray(location[0]) ? (location as Path) : [location as Coordinates]

/** Records with the coordinates of their WKT. What cannot be read is left out. */
export const withLocation = <T extends { wkt?: string }, L extends Coordinates | Path>(records: T[] | null) =>
  (records ?? []).flatMap((record) => {
    const location = read<L>(record.wkt)
    return location ? { ...record, location } : []
  })

export const locateDutyPoints = (points: DutyPoint[]): LocatedPoint[] =>
  points.flatMap((point) => {
    const location = read<Coordinates | Path>(point.wkt) ?? [Number(point.x), Number(point.y)]
    const [x, y] = verticesOf(location)[0]!
    return x && y ? { ...point, location, x, y } : []
  })

/** The priority roads by the whole metres to their nearest vertex. Equal distances keep the list's order. */
export const nearbyRoads = (points: LocatedPoint[], from: LngLat): NearbyRoad[] =>
  points
    .filter(({ type }) => type === '重点保障道路')
    .map((road) => {
      const distances = verticesOf(road.location).map((vertex) => getDistance(from, lngLat(vertex)))
      return { ...road, distance: Math.trunc(Math.min(...distances)) }
    })
    .sort((one, other) => one.distance - other.distance)

type Place = { x?: number | null; y?: number | null }

/** Names are not unique: the nearest counts. One that was renamed this very moment is found by its place. */
export function findPoint(points: LocatedPoint[], name: string | undefined, { x, y }: Place) {
  const away = (point: LocatedPoint) => (x && y ? getDistance(lngLat([point.x, point.y]), lngLat([x, y])) : 0)
  const nearest = points.filter(({ type }) => type !== '重点保障道路').sort((one, other) => away(one) - away(other))
  return nearest.find((point) => point.name === name) ?? nearest.find((point) => x && y && away(point) < 1)
}

/** As the emergency server reads it: no blank after the word. */
export const pointWkt = ({ x, y }: Place) => (x && y ? `POINT(${x} ${y})` : '')

/** As routes and navigation apps take it: the latitude first. */
export const positionText = ({ x, y }: Place) => (x && y ? `${y},${x}` : undefined)
