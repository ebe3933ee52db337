import type { CityMap, GraphicsLayer as GraphicsLayerContract, Layer, MapView } from './contract'
import { coordConvert } from './coordConvert'
import { Extent } from './geometry'
import { GraphicsLayer } from './graphicsLayer'

/** What panels ask of the view and its layers. Every function here is a member of `apiInstance`. */

/** As a screen's length on the map, at the present zoom. */
export const screenLengthToMapLength = ({ extent, width }: Pick<MapView, 'extent' | 'width'>, pixels: number | string) =>
  (extent.width / width) * Number(pixels)

export const calcTwoPointDistance = coordConvert.calcLocalDistance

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

/** The layer of that id, added when the map has none. */
export function getGraphicsLayer(id: string, index: number | undefined, map: CityMap): GraphicsLayerContract {
  const present = map.findLayerById(id)
  if (present) return present as GraphicsLayerContract
  const layer = new GraphicsLayer({ id })
  map.add(layer, index)
  return layer
}

export const clearAnalysisInfo = (map: CityMap) => getGraphicsLayer('traceAbilityAnalysis', 0, map).removeAll()
