import type { ApiInstance } from './api'
import type { CityMap, MapEntity, MapView, TapEvent } from './contract'

/** How a panel is handed the map. It may come again, so what it adds to the map is added once. */
export interface GetsMap {
  setUpArcgis: (apiInstance: ApiInstance, currentMap: CityMap, baseView: MapView, mapEntity: MapEntity) => void
}

export interface HearsTaps {
  pointClick: (tap: TapEvent) => void
}

export interface StepsBack {
  goBack: () => void
}
