import type { Graphic, GraphicsLayer as GraphicsLayerContract, Layer, TapEvent } from './contract'
import { GraphicsLayer } from './graphicsLayer'
import { useMap } from './useMap'

export interface LayerPlace {
  /** The layer is on the map only while this holds. It keeps its contents meanwhile. */
  when?: () => unknown
  /** Position among the map's layers; on top without one. */
  index?: number
  /** Directly under this layer, instead of an index. */
  below?: Layer
}

/** Keeps a layer of any kind on the map for as long as the component is on screen. */
export function useLayer<L extends Layer>(layer: L, { when, index, below }: LayerPlace = {}): L {
  useMap(({ currentMap }) => {
    currentMap.add(layer, below ? Math.max(0, currentMap.allLayers.items.indexOf(below)) : index)
    return { remove: () => currentMap.remove(layer) }
  }, when)
  return layer
}

export interface GraphicsLayerOptions extends LayerPlace {
  /** Takes a tap on one of the layer's graphics, ahead of `useTap`. Returns false to pass it on. */
  tapped?: (graphic: Graphic, tap: TapEvent) => unknown
}

/** A layer to draw on. It can be drawn on at once, even before the map is open. */
export function useGraphicsLayer(id: string, { tapped, ...place }: GraphicsLayerOptions = {}): GraphicsLayerContract {
  const layer: GraphicsLayerContract = useLayer(new GraphicsLayer({ id }), place)
  if (!tapped) return layer

  useMap(({ baseView }) => {
    const take = (tap: TapEvent) => {
      const hit = baseView.hits(tap).results.find(({ graphic }) => graphic.layer === layer)
      if (hit && tapped(hit.graphic, tap) !== false) tap.stopPropagation()
    }
    return baseView.on('click', take, 'layer')
  }, place.when)
  return layer
}
