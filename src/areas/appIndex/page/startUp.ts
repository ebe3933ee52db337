import { layerControlInit } from '@/map/layerControlHooks'
import { zelkMapInitOptions } from '@/map/openMap'
import type ZelkMap from '@/map/ZelkMap.vue'
import { eventBus } from '@/shell/eventBus'
import type { MapPage } from './mapPage'
import { mapStore } from '@/map/mapStore'
import type { PageMap } from './pageState'
import { panelsOf } from './panelTable'
import { answerTap } from './taps'
import { watchView } from './watchView'

declare global {
  interface Window {
    /** Pages that are no part of the app's own code find the map here. */
    mapStore: typeof mapStore
  }
}

/** The working chart. Who works for another company has none among the layers. */
const workingChart = 'execution-pipe-line-sort-rain'

/**
 * Opens the map of the page. When it cannot be loaded the map says so itself, and tries again when the user asks or
 * comes back: `ready` is called once it is there.
 */
export function startMap(page: MapPage, mapEntity: InstanceType<typeof ZelkMap>, ready: () => void) {
  mapEntity
    .init('mapDiv', zelkMapInitOptions, async (apiInstance, baseMap, baseView, initedLayer) => {
      // Another user has signed in meanwhile, whose own page will open a map.
      if (page.isOver) return
      setUpMap(page, { apiInstance, baseMap, baseView, mapEntity, initedLayer })
      await Promise.all(panelsOf('map').map((ref) => page.loadPanel(ref)))
      if (page.isOver) return
      announceMap(page)
      ready()
    })
    .catch((error: unknown) => console.error('[失败]加载地图', error))
}

/** One layer's fault must not keep the map from the others. */
function attempt(name: string, work: () => void) {
  try {
    work()
  } catch (error) {
    console.error(`[错误]${name}`, error)
  }
}

type BareMap = Pick<PageMap, 'apiInstance' | 'baseMap' | 'baseView' | 'mapEntity' | 'initedLayer'>

/** Gives the map to the page. */
function setUpMap(page: MapPage, map: BareMap) {
  const { baseMap, baseView, mapEntity, initedLayer } = map
  const addLayer = (id: string, index: number) => mapEntity.addGraphicLayer(id, [], null, index)
  Object.assign(page, map, {
    drawLayer: addLayer('new-question-layer', 996),
    positionLayer: addLayer('position-layer', 998),
    sparkleLayer: addLayer('risk-point-sparkle', 10),
    layerSparkle: addLayer('layer-sparkle-point', 10),
    facilityLayer: addLayer('facility-graphicLayer', 99),
  })

  page.isInternalUser = Boolean(initedLayer.customerLayers?.[workingChart])
  attempt('districtMaskLayer', () => {
    page.mapMaskLayer = page.initMapMaskLayer()
    // What the tools draw lies above it.
    if (page.mapMaskLayer) baseMap.add(page.mapMaskLayer, baseMap.allLayers.items.indexOf(page.drawLayer))
  })
  attempt('chartRemarkLayer', () => {
    if (page.isInternalUser) page.markerLayer = page.initMarkerLayer()
  })
  layerControlInit(baseMap, mapEntity)

  page.isReady = true
  watchView(page)
  baseView.on('click', (tap) => void answerTap(page, tap), 'page')
}

function announceMap({ apiInstance, baseMap, baseView, mapEntity }: MapPage) {
  mapStore.setUpArcgis({ apiInstance, currentMap: baseMap, baseView, mapEntity })
  window.mapStore = mapStore
  eventBus.emit('get-map', { apiInstance, map: baseMap, view: baseView, mapEntity })
}
