/*
 * Turns the WKT texts of facilities into map geometry, extents and symbols, and moves the view to
 * them. A facility with a line counts as a line even if it has a point as well. Texts without
 * vertices give undefined, and the view then stays where it is.
 */
import type { MapSymbol, MapView } from '@/map/contract'
import { Extent, Point, Polygon, Polyline } from '@/map/geometry'
import { verticesOf } from '@/map/wkt'
import { picture } from '@/shell/pictures'

export interface Shaped {
  lineWkt?: string
  pointWkt?: string
}

export function geometryOf({ lineWkt, pointWkt }: Shaped) {
  const path = verticesOf(lineWkt || pointWkt)
  if (!path[0]) return undefined
  return lineWkt ? new Polyline({ paths: path }) : new Point(path[0])
}

export function sliceOf(wkt?: string) {
  const ring = verticesOf(wkt)
  return ring.length ? new Polygon({ rings: ring }) : undefined
}

export function extentOf(facilities: readonly Shaped[]) {
  const vertices = facilities.flatMap(({ lineWkt, pointWkt }) => verticesOf(lineWkt || pointWkt))
  return vertices.length ? Extent.of(vertices) : undefined
}

export function showSlice(view: MapView, wkt?: string) {
  const slice = sliceOf(wkt)
  if (slice) void view.goTo(slice.extent.expand(1.5))
}

/**
 * A single well has an extent without width and height, which no factor can enlarge, so the view
 * is centred on it instead. A straight horizontal pipe still has a width and is fitted.
 */
export function showFacilities(view: MapView, facilities: readonly Shaped[], factor = 2) {
  const extent = extentOf(facilities)
  if (!extent) return
  if (extent.width || extent.height) void view.goTo(extent.expand(factor))
  else void view.centerOn(extent.center, 14)
}

export const lineSymbol = (color: number[], width = 5): MapSymbol => ({ type: 'simple-line', color, width })
export const pointSymbol = (stem: string, size = 12): MapSymbol => ({
  type: 'picture-marker',
  url: picture(stem),
  width: size,
  height: size,
})

/**
 * Made once and shared, since `useFacilityLayer` compares symbols by identity: a new object per
 * call would have each facility drawn again on every change.
 */
export const pickedLine = lineSymbol([100, 196, 242])
export const pickedPoint = pointSymbol('markerPoint')
export const asPicked = ({ lineWkt }: Shaped) => (lineWkt ? pickedLine : pickedPoint)
