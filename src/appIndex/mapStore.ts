import type { CityMap, MapEntity, MapView } from '@/map/contract'
import { onUserChange } from '@/shell/session'

export interface MapObjects {
  apiInstance: unknown
  currentMap: CityMap
  baseView: MapView
  mapEntity: MapEntity
}

function awaited() {
  let setUpArcgis!: (map: MapObjects) => void
  const map = new Promise<MapObjects>((done) => (setUpArcgis = done))
  return { map, setUpArcgis }
}

let upcoming = awaited()
// The map page ends with its user, and the next one's sets up a map of its own.
onUserChange(() => (upcoming = awaited()))

/** Leads other screens to the map of the map page. */
export const mapStore = {
  /** Fulfilled once the map page has set up its map. */
  getUpArcgis: () => upcoming.map,
  /** For the map page alone. */
  setUpArcgis: (map: MapObjects) => upcoming.setUpArcgis(map),
}
