import type {
  CityMap,
  GraphicsLayer as GraphicsLayerContract,
  HitResult,
  Layer,
  LayerDescription,
  MapView,
  TapEvent,
} from '../contract'
import { coordConvert } from '@/location/coordConvert'
import { Extent, Point } from '../geometry'
import { GraphicsLayer } from '../graphicsLayer'
import { MapImageLayer, type MapImageOptions } from '../layers/mapImageLayer'
import { tileLayer } from '../layers/tileLayer'

/** What panels ask of the view and its layers. Every function here is a member of `apiInstance`. */

/** As a screen's length on the map, at the present zoom. */
export const screenLengthToMapLength = (
  { extent, width }: Pick<MapView, 'extent' | 'width'>,
  pixels: number | string,
) => (extent.width / width) * Number(pixels)

export const calcTwoPointDistance = coordConvert.calcLocalDistance

/** Records without a place have 0 for one; they leave the centre where it is. */
export function setCenter(view: MapView, x: number | string, y: number | string, zoom?: number | string) {
  if (Number(x) && Number(y)) view.center = new Point(x, y)
  if (zoom) view.zoom = Number(zoom)
}

export function locateToExtent(view: MapView, [xmin = 0, ymin = 0, xmax = 0, ymax = 0]: number[], factor = 1) {
  return view.goTo(new Extent({ xmin, ymin, xmax, ymax }).expand(factor))
}

/** Puts an element of the page into a corner of the map, such as "bottom-right". */
export function registerMapTool(view: MapView, elementId: string, position: string, tapped?: () => void) {
  const tool = document.getElementById(elementId)
  if (!tool) return
  tool.style.position = 'absolute'
  for (const side of position.split('-')) tool.style.setProperty(side, 'var(--gap)')
  if (tapped) tool.addEventListener('click', tapped)
  view.container.append(tool)
}

export const getLayerById = (map: CityMap, id: string) => map.findLayerById(id)
export const addLayers = (map: CityMap, layers: Layer[]) => map.addMany(layers)
export const removeLayers = (map: CityMap, layers: Layer[]) => map.removeMany(layers)

function setVisible(map: CityMap, id: string, visible: boolean) {
  const layer = map.findLayerById(id)
  if (layer) layer.visible = visible
}
export const showLayer = (map: CityMap, id: string) => setVisible(map, id, true)
export const hideLayer = (map: CityMap, id: string) => setVisible(map, id, false)

/** Each tap on the map comes to `tapped` with what it hit, before panels hear of it. */
export function createGraphicsLayer(
  map: CityMap | null | undefined,
  view: MapView,
  id: string,
  tapped?: ((hit: HitResult, tap: TapEvent) => void) | null,
  index?: number,
): GraphicsLayerContract {
  const layer = new GraphicsLayer({ id })
  map?.add(layer, index)
  if (tapped) {
    const isThere = () => view.map.allLayers.items.includes(layer)
    view.on('click', (tap) => isThere() && tapped(view.hits(tap), tap), 'layer')
  }
  return layer
}

export function createMapImageLayer(map: CityMap | null | undefined, options: MapImageOptions) {
  const layer = new MapImageLayer(options)
  map?.add(layer)
  return layer
}

/** A tile cache as a project describes it; nothing when the description is faulty. */
export function createWebTileLayer(map: CityMap | null | undefined, description: LayerDescription, id: string) {
  const layer = tileLayer(description, { id })
  if (layer) map?.add(layer)
  return layer
}

/** The layer of that id, added when the map has none. */
export function getGraphicsLayer(id: string, index: number | undefined, map: CityMap): GraphicsLayerContract {
  const present = map.findLayerById(id)
  if (present) return present as GraphicsLayerContract
  const layer = new GraphicsLayer({ id })
  map.add(layer, index)
  return layer
}

export const clearAnalysisInfo = (map: CityMap) => getGraphicsLayer('traceAbilityAnalysis', 0, map).removeAll()
