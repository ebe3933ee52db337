import { nextTick } from 'vue'
import type { Attributes, Coordinates, GraphicsLayer, LineSymbol, MapView } from '@/map/contract'
import {
  createPictureMarkSymbol,
  createPolygon,
  createPolyline,
  createTextSymbol,
  wktToPoint,
  wktToPolygon,
  wktToPolyline,
} from '@/map/drawing'
import type { Geometry } from '@/map/geometry'
import { picture } from '@/shell/pictures'

interface ImgPoint {
  x: number | string
  y: number | string
  icon: string
  width: number
  height: number
  /** Pixels by which the picture, and the label, stand above the point. */
  imgYoffset?: number
  yoffset?: number
  text?: string
  attr?: Attributes
}

const label = { color: '#14293a', haloColor: '#fff', haloSize: 2, font: { size: '12px', weight: 'bold' } }

export function drawImgPoints(layer: GraphicsLayer, point: ImgPoint) {
  const { x, y, icon: url, width, height, imgYoffset, yoffset, text, attr } = point
  createPictureMarkSymbol(layer, x, y, { url, width, height, yoffset: imgYoffset }, attr)
  if (text) createTextSymbol(layer, x, y, { ...label, text, yoffset }, attr)
}

/** Nothing for a text that is no shape. */
export const wktToGeometry = (wkt: string): Geometry | undefined =>
  /POLYGON/i.test(wkt) ? wktToPolygon(wkt) : (wktToPoint(wkt) ?? wktToPolyline(wkt, null, {})?.geometry)

export const pipeLine: LineSymbol = { color: [64, 158, 255, 0.8], width: 6 }

/** Draws an area as its outline, a line as a picked pipe, and a point as a pin. */
export function addGeometryLayer(layer: GraphicsLayer, geometry: Geometry | undefined) {
  if (geometry?.type === 'polygon') {
    createPolygon(layer, geometry.rings, { color: 'rgba(0,0,0,0)', outline: { color: '#409EFF', width: 2 } })
  } else if (geometry?.type === 'polyline') createPolyline(layer, geometry.paths, pipeLine)
  else if (geometry?.type === 'point') drawPin(layer, geometry)
}

/** The pin's tip lies 5 px below the middle of its picture. */
export const locatePin = { url: picture('appPipeInspect/locatePin'), width: 30, height: 40, yoffset: 5 }
const drawPin = (layer: GraphicsLayer, { x, y }: Pick<ImgPoint, 'x' | 'y'>) =>
  createPictureMarkSymbol(layer, x, y, locatePin)

/**
 * Frames an area or a line, with room around it. Its edge may reach a little under the tools, but not out of the map:
 * the map's levels are a factor of two apart, and on a narrow phone a few pixels too many would halve the shape and heap
 * up its key points.
 */
export function locatePolygon(view: MapView | undefined, geometry: Geometry | undefined, factor = 2) {
  if (!view || !geometry) return
  const { extent } = geometry
  void view.goTo(extent.expand(factor * 0.85))
  // A panel that opens in the same step changes what fits.
  void nextTick(() => {
    const { xmin, ymin, xmax, ymax } = extent
    const isWhole = view.extent.contains({ x: xmin, y: ymin }) && view.extent.contains({ x: xmax, y: ymax })
    if (!isWhole) void view.goTo(extent)
  })
}

/** Marks a place as the layer's only content, and goes there. Answers whether the record has a place. */
export function locatePoint(view: MapView | undefined, layer: GraphicsLayer, { x, y }: Coordinates) {
  layer.removeAll()
  if (!x || !y) return false
  drawPin(layer, { x, y })
  void view?.centerOn({ x, y }, 12)
  return true
}

/** The same for a shape of any kind. */
export function locateShape(view: MapView | undefined, layer: GraphicsLayer, wkt: string) {
  const geometry = wktToGeometry(wkt)
  if (geometry?.type === 'point') return locatePoint(view, layer, geometry)
  layer.removeAll()
  addGeometryLayer(layer, geometry)
  locatePolygon(view, geometry)
  return Boolean(geometry)
}
