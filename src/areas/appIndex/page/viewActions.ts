import type { Coordinates } from '@/map/contract'
import { toast } from '@/shell/dialogs'
import type { MapPage } from './mapPage'
import { declarations } from './panelTable'

/** Small services of the page to all that stands on it. */
export interface ViewActions {
  /** The crosshair shows: the exact middle of the map is being chosen as a place. */
  isPlacing: () => boolean
  /** To the exact middle, under the crosshair. Without a zoom the present one stays. */
  setMapCenter: (x: number | string, y: number | string, zoom?: number | string) => void
  /** Centres a point in the uncovered map; while something is being placed, under the crosshair. */
  showPlace: (place: Coordinates, zoom?: number) => void
  resetPositionLayer: () => void
  /** A short word in the middle of the screen. */
  showToast: (text: string) => void
}

export const viewActions = (page: MapPage): ViewActions => ({
  isPlacing: () => declarations.some(({ crossHair }) => crossHair?.(page)),
  setMapCenter: (x, y, zoom) => page.mapEntity.setCenter(x, y, zoom),
  showPlace(place, zoom) {
    if (page.isPlacing()) page.setMapCenter(place.x ?? 0, place.y ?? 0, zoom)
    else void page.baseView.centerOn(place, zoom)
  },
  resetPositionLayer: () => page.positionLayer.removeAll(),
  showToast: (text) => void toast(text, { duration: 1000 }),
})
