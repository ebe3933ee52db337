import { notOpenYet } from '@/appHome/openEntry'
import type { MapImageLayer } from '@/map/contract'
import type { GridPoint } from '@/net/pipeTypes'
import type { MapPage } from '../mapPage'

/** A well that is to be tied to the drainage slice around it. */
export interface ConnectionWell extends GridPoint {
  objectId: string | number
  tableName: string
}

/** Layers of the page's own, and the slices that wells are tied to. */
export interface LayerTools {
  /** Covers what the user is not responsible for. */
  initMapMaskLayer: () => MapImageLayer | undefined
  /** The notes on the map, hidden at first. The page adds them to the map. */
  initMarkerLayer: () => MapImageLayer | undefined
  showMarkLayer: (visible: boolean) => void
  /** Limits the problem points to the user's districts. */
  filirerProblemMap: () => void
  /** A well begins its way to a slice. */
  connectPipeUser: (well: ConnectionWell) => void
  getPolygonByPoint: (point: GridPoint) => Promise<void>
  /** Households, in clusters where they stand close. */
  handlePshAggregation: () => void
  removePshAggregationLayer: () => void
}

export const layerTools = (page: MapPage): LayerTools => ({
  initMapMaskLayer: () => undefined,
  initMarkerLayer: () => undefined,
  showMarkLayer(visible) {
    if (page.markerLayer) page.markerLayer.visible = visible
  },
  filirerProblemMap() {},
  connectPipeUser: notOpenYet,
  getPolygonByPoint: async () => notOpenYet(),
  handlePshAggregation() {},
  removePshAggregationLayer() {},
})
