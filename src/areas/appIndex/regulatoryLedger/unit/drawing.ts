import type { ApiInstance } from '@/map/api'
import type { GraphicsLayer } from '@/map/contract'
import type { Path } from '@/map/geometry'
import { markerPointImage } from '@/map/painting/markerPointImage'
import { read } from '@/map/wkt'
import type { GridPoint } from '@/net/pipeTypes'

/** Near enough to tell one well from the next. */
export const wellZoom = 11

export function drawOutline({ createPolygon }: ApiInstance, layer: GraphicsLayer, wkt?: string) {
  const rings = read<Path[]>(wkt)
  if (rings)
    createPolygon(layer, rings, { color: [0, 175, 197, 0.55], outline: { color: [150, 150, 150, 0.6], width: 1 } })
}

/** Makes a point the only mark of a layer. Answers whether it has a place. */
export function drawMark({ createPictureMarkSymbol }: ApiInstance, layer: GraphicsLayer, point?: Partial<GridPoint>) {
  layer.removeAll()
  if (!point?.x || !point.y) return false
  createPictureMarkSymbol(layer, point.x, point.y, { url: markerPointImage, width: 20, height: 20 })
  return true
}
