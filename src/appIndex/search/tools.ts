import { notOpenYet } from '@/appHome/openEntry'
import type { Point } from '@/map/geometry'
import type { MapPage } from '../mapPage'

/** Finds places and the user, and hands a destination to a navigation app. */
export interface SearchTools {
  /** 0 goes to where the user is; 1, at the start, asks before. */
  locateMap: (auto: 0 | 1) => Promise<void>
  /** Where the user was found last. */
  getCurrentLocation: () => Point | undefined
  /** Offers the way to a place of the map. */
  getEndPoint: (place: Point) => void
}

export const searchTools = (page: MapPage): SearchTools => ({
  locateMap: async (auto) => {
    if (!auto) notOpenYet()
  },
  getCurrentLocation: () => page.currentLocation,
  getEndPoint: notOpenYet,
})
