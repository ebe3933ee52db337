import { toast } from '@/shell/dialogs'
import type { MapPage } from './mapPage'

/** Small services of the page to all that stands on it. */
export interface ViewActions {
  /** Without a zoom the present one stays. */
  setMapCenter: (x: number | string, y: number | string, zoom?: number | string) => void
  resetPositionLayer: () => void
  /** A short word in the middle of the screen. */
  showToast: (text: string) => void
}

export const viewActions = (page: MapPage): ViewActions => ({
  setMapCenter: (x, y, zoom) => page.mapEntity.setCenter(x, y, zoom),
  resetPositionLayer: () => page.positionLayer.removeAll(),
  showToast: (text) => void toast(text, { duration: 1000 }),
})
