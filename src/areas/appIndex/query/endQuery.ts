import type { MapPage } from '../page/mapPage'
import { toIdle } from '../page/panels'

/** Querying, adding a point and adding a note share the list of facilities. */
export function endQuery(page: MapPage, keepDetail: boolean) {
  page.isQuery = false
  if (keepDetail) toIdle(page)
  else page.panels.facilityDetail?.closeFacilityDetail(true)
}
