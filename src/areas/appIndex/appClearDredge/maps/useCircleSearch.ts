/*
 * Turns a tap into a circle on the map and queries the facilities inside its polygon; the same
 * query also serves other polygons given as WKT. The layer holds one circle at a time.
 */
import type { MapSymbol, TapEvent } from '@/map/contract'
import { useGraphicsLayer } from '@/map/useLayer'
import { polygonToWKT } from '@/map/wkt'
import { useMapPage } from '../../page/mapPage'
import { clearDredgeService } from '../clearDredgeService'

const red = [251, 55, 55, 0.15]
const symbol: MapSymbol = { type: 'simple-fill', color: red, outline: { color: red, width: 1 } }

/**
 * An empty answer becomes an object without lines and points, which `marked` turns into an empty
 * list.
 */
export const facilitiesIn = async (wkt: string) =>
  (await clearDredgeService.queryMaintFacilityInfo({ wkt, pointBufferDistance: 0.3, wktType: 'polygon' })) ?? {}

/** Finds what lies within 5 m of a tap, and shows that circle from nearby. */
export function useCircleSearch(when?: () => boolean) {
  const { apiInstance, baseView } = useMapPage()
  const layer = useGraphicsLayer('clearDredgeDrawGraLayer', { when })
  return {
    clear: () => layer.removeAll(),
    around({ mapPoint }: TapEvent) {
      const geometry = new apiInstance.Circle({ center: mapPoint, radius: 5 })
      layer.removeAll()
      layer.add(new apiInstance.Graphic({ geometry, symbol }))
      // Not awaited: the search need not wait for the map to move.
      void baseView.centerOn(mapPoint, 14)
      return facilitiesIn(polygonToWKT(geometry))
    },
  }
}
