import { shallowReactive } from 'vue'
import deployment from '@settings'
import { apiInstance, type ApiInstance } from './api'
import type { Handle, LayerNode, MapEntity, MapEntityEvents, TapEvent } from './contract'
import { facilityRegistry } from './project/facilities'
import { layerTree } from './project/layerTree'
import { MapView } from './view/mapView'
import { loadProject } from './project/projectConfig'
import { ProjectMap } from './project/projectMap'
import { registerServer } from './server/serverToken'

export interface ZelkMapOptions {
  /** The project whose layers the map shows. */
  projectId: number
  /** 1: the base map can be changed on the map itself. */
  mapType?: 0 | 1
  /** 1: layers can be ticked there too, as long as no panel offers them. */
  layerControl?: 0 | 1
  /** Hears of the taps that nobody has claimed. */
  click?: (tap: TapEvent) => void
}

/** What the app's map pages ask for. */
export const zelkMapInitOptions: ZelkMapOptions = { projectId: 15, mapType: 1, layerControl: 1 }

export type OpenMap = Awaited<ReturnType<typeof openMap>>

/** Draws the map of a project into an element. Rejects, with nothing drawn, when the project cannot be loaded. */
export async function openMap(container: HTMLElement, { projectId, click }: ZelkMapOptions) {
  void registerServer(deployment.mapServer)
  const config = await loadProject(projectId)
  const project = new ProjectMap(config)
  const { zoom, ...center } = config.getCenterAndZoom()
  const view = new MapView({ container, map: project.map, center, zoom })
  if (click) view.on('click', click, 'page')

  const { on, emit } = events()
  // A faulty one has no layer.
  const baseMaps = config.getBaseMapConfig().filter(({ id }) => project.initedLayer.baseMaps[id])
  const zelkMapType = shallowReactive({ mapTypeList: baseMaps, shown: baseMaps[0]?.id })
  const layerControl = shallowReactive({ layerTree: layerTree(config.getBaseConfig(), ticked), taken: false })

  /** Types of monitoring devices whose pictures the page wants to have explained. */
  const facilityLegend = shallowReactive({ types: [] as string[] })
  on('openMapLegend', ({ showIcon, facilityTypeName }) => {
    const others = facilityLegend.types.filter((type) => type !== facilityTypeName)
    facilityLegend.types = showIcon ? [...others, facilityTypeName] : others
  })

  function ticked({ name, layer }: LayerNode, checked: boolean) {
    const funId = layer?.funId
    if (funId) {
      if (checked) project.show(funId)
      else project.hide(funId)
      emit(checked ? 'map:show-layer' : 'map:hide-layer', funId)
    }
    emit(checked ? 'map:show-layer-detail' : 'map:hide-layer-detail', { name, funId })
  }

  void project.recentFacilities()

  const mapEntity: MapEntity = {
    on,
    emit,
    setCenter: (x, y, zoom) => apiInstance.setCenter(view, x, y, zoom),
    addGraphicLayer(id, graphics, tapped, index) {
      const layer = apiInstance.createGraphicsLayer(project.map, view, id, tapped, index)
      layer.addMany(graphics ?? [])
      return layer
    },
    getLayerById: (id) => project.map.findLayerById(id),
    showLayerById(id, index) {
      project.show(id, index)
      layerControl.layerTree.follow(id, true)
    },
    hideLayerById(id) {
      project.hide(id)
      layerControl.layerTree.follow(id, false)
    },
    getAllLayers: () => project.map.allLayers.items,
    changeBaseMap(id) {
      const baseMap = baseMaps.find((other) => String(other.id) === String(id))
      if (!baseMap) return
      project.showBaseMap(baseMap.id)
      zelkMapType.shown = baseMap.id
      emit('base-map-change', baseMap.id)
    },
    getFacilityLayer: () => project.facilityLayer('WD'),
    getFacilityConfigByType: facilityRegistry.getFacilityByTypeName,
    refreshFacilityLayer: () => project.loadFacilities(),
    getSubComponent: ((name: string) => ({ layerControl, zelkMapType })[name]) as MapEntity['getSubComponent'],
    configHelper: config,
  }
  return {
    mapEntity,
    zelkMapType,
    layerControl,
    facilityLegend,
    apiInstance: { ...apiInstance, getFacilityPoints: () => project.recentFacilities() } as ApiInstance,
    currentMap: project.map,
    baseView: view,
    initedLayer: project.initedLayer,
  }
}

/** What the map tells its page, and the page the map. */
function events(): Pick<MapEntity, 'on' | 'emit'> {
  const listeners = new Map<keyof MapEntityEvents, Set<(payload: never) => void>>()
  return {
    on(event, listener): Handle {
      const all = listeners.get(event) ?? new Set()
      listeners.set(event, all.add(listener))
      return { remove: () => void all.delete(listener) }
    },
    emit(event, payload) {
      for (const listener of [...(listeners.get(event) ?? [])]) listener(payload as never)
    },
  }
}
