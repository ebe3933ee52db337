import type { ApiInstance } from './api'
import type { CityMap, MapEntity, MapView } from './contract'
import { mapUtils } from './mapUtils'
import { onUserChange } from '@/shell/session'

export interface MapObjects {
  apiInstance: ApiInstance
  currentMap: CityMap
  baseView: MapView
  mapEntity: MapEntity
}

const awaited = () => mapUtils.customPromise<MapObjects>()
let upcoming = awaited()
let present: MapObjects | undefined

/** Leads other screens to the map of the map page. */
export const mapStore = {
  /** What the map page has set up, as soon as it has. */
  get map() {
    return present
  },
  /** Fulfilled once the map page has set up its map. One promise for all until the page ends. */
  getUpArcgis: (): Promise<MapObjects> => upcoming,
  /** For the map page alone. The first map counts. */
  setUpArcgis(map: MapObjects) {
    present ??= map
    upcoming.resolve(present)
  },
  /** The map page has ended; its successor sets up a map of its own. */
  clear() {
    present = undefined
    upcoming = awaited()
  },
}

/** Where the outfall panels keep the map that the page has handed them. */
let held: MapObjects | undefined
export const mapObjHolder = {
  setMapObj: (map?: MapObjects) => void (held = map),
  getMapObj: () => held,
}

onUserChange(() => {
  mapStore.clear()
  mapObjHolder.setMapObj()
})
