import { vi } from 'vitest'
import { effectScope } from 'vue'
import type { TapEvent } from '@/map/contract'
import { Point } from '@/map/geometry'
import { createMapPage, type MapPage } from './mapPage'
import type { PanelRef, Panels } from './panels'

/** A map page as it opens, without a map. */
export const newPage = () => effectScope().run(createMapPage)!

/** A map page with a map that remembers nothing. */
export function pageWithMap(state: Partial<MapPage> = {}): MapPage {
  const layer = () => ({ removeAll: vi.fn(), visible: true })
  const page = newPage()
  return Object.assign(page, {
    isReady: true,
    isHere: true,
    drawLayer: layer(),
    positionLayer: layer(),
    facilityLayer: layer(),
    baseMap: { add: vi.fn(), reorder: vi.fn() },
    baseView: { hitTest: async () => ({ results: [] }), goTo: async () => {}, centerOn: vi.fn(), keepInSight: vi.fn() },
    mapEntity: { setCenter: vi.fn(), showLayerById: vi.fn(), hideLayerById: vi.fn(), getLayerById: vi.fn() },
    apiInstance: { getFacilityPoints: async () => {} },
    loadPanel: async (ref: PanelRef) => page.panels[ref],
    loadOrders: async () => {},
    ...state,
  })
}

/** Puts a panel on the page, with the members that the test looks at. */
export function putPanel<R extends PanelRef>(page: MapPage, ref: R, members: Partial<Required<Panels>[R]>) {
  ;(page.panels as Record<PanelRef, unknown>)[ref] = members
  return members
}

export const tapAt = (x: number, y: number) => ({ x: 0, y: 0, mapPoint: new Point(x, y) }) as TapEvent
