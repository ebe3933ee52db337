import type { PanelPage } from '../page/mapPage'
import type { Measured } from '@/net/deviceIotService'

/** Brings a place so many pixels above the middle of the map: the list of stations lies over the lower part. */
export function showAbove(
  page: PanelPage,
  { x = 0, y = 0 }: { x?: Measured; y?: Measured },
  zoom: number,
  pixels: number,
) {
  page.setMapCenter(x, y, zoom)
  page.setMapCenter(x, Number(y) - page.apiInstance.screenLengthToMapLength(page.baseView, pixels))
}
