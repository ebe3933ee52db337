import type { ApiInstance } from './api'
import type { CityMap, MapEntity, MapView, TapEvent } from './contract'

/** How a panel is handed the map. The main map page calls it once, when the panel is mounted. */
export interface GetsMap {
  setUpArcgis: (apiInstance: ApiInstance, currentMap: CityMap, baseView: MapView, mapEntity: MapEntity) => void
}

export interface HearsTaps {
  pointClick: (tap: TapEvent) => void
}

export interface StepsBack {
  goBack: () => void
}
