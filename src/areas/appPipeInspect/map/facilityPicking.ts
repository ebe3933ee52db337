import type { GraphicsLayer, TapEvent } from '@/map/contract'
import { createPictureMarkSymbol, wktToPolyline } from '@/map/drawing'
import { screenLengthToMapLength } from '@/map/pens/mapTools'
import { useMapHost } from '@/map/useMap'
import { toast } from '@/shell/dialogs'
import { picture } from '@/shell/pictures'
import { locatePolygon, pipeLine, wktToGeometry } from './inspectionMapUtils'
import { isWell, queryPipeByPoint, type FacilityRecord } from './patrolFacilityQuery'

export function drawFacility(layer: GraphicsLayer, record: FacilityRecord) {
  const { x, y, wkt, type } = record
  if (x === undefined || y === undefined) return
  if (!isWell(record)) return void wktToPolyline(wkt, layer, pipeLine, record)
  createPictureMarkSymbol(layer, x, y, { url: picture(`appPipeInspect/well-${type}`), width: 20, height: 20 }, record)
}

/** What the panels share that pick facilities with a finger. */
export function useFacilityPicking() {
  const host = useMapHost()

  /** Metres that a finger covers at the present zoom. */
  const tolerance = () => screenLengthToMapLength(host.map!.baseView, 10)

  function isCloseEnough() {
    const isClose = host.map!.baseView.zoom >= 6
    if (!isClose) void toast('请放大地图再点击')
    return isClose
  }

  return {
    tolerance,
    isCloseEnough,
    /** Nothing, as against an empty list, when the map is too far out to ask. */
    facilitiesAt: async ({ mapPoint }: TapEvent) =>
      isCloseEnough() ? queryPipeByPoint(mapPoint, tolerance()) : undefined,
    /** Centres a well, and frames a line. */
    goTo(record: FacilityRecord) {
      const view = host.map?.baseView
      if (isWell(record)) void view?.centerOn(record)
      else if (record.x !== undefined) locatePolygon(view, wktToGeometry(record.wkt))
    },
  }
}
