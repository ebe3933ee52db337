import type { ApiInstance } from '@/map/api'
import type { CityMap, InitedLayer, MapEntity, MapView } from '@/map/contract'

export interface PatrolMapObjects {
  apiInstance: ApiInstance
  baseView: MapView
  baseMap: CityMap
  initedLayer: InitedLayer
  mapEntity: MapEntity
}

/** Patrol and cleaning share their panels; this tells which page one stands on. */
export type SubjectType = 'patrol' | 'clean'
