import deployment from '@settings'
import { watch } from 'vue'
import type { MapImageLayer } from '@/map/contract'
import { userStore } from '@/session/userStore'
import type { MapPage } from '../page/mapPage'
import { inDistricts, ofBranch } from './conditions'
import { householdNode, householdTools, type HouseholdTools } from './households'
import { maskFor } from './masks'
import { sliceTools, type SliceTools } from './slices'

export type { ConnectionWell } from './slices'

/** Layers of the page's own, and the slices that wells are tied to. */
export interface LayerTools extends SliceTools, HouseholdTools {
  /** Covers what the user is not responsible for. The page adds it to the map. */
  initMapMaskLayer: () => MapImageLayer
  /** The notes on the map, hidden at first. The page adds them to the map. */
  initMarkerLayer: () => MapImageLayer
  /** Shows or hides the notes, and ticks them in the layer tree or takes the tick away. */
  showMarkLayer: (visible: boolean) => void
  /** Limits the problem points to the user's districts. */
  filirerProblemMap: () => void
}

/** The notes' node in the layer tree, by its name and by its layer. */
const notes = { name: '运行图标注', funId: 'markLayer' }

export function layerTools(page: MapPage): LayerTools {
  const picture = (id: string, service: string, sublayers: { id: number }[]) =>
    new page.apiInstance.MapImageLayer({
      id,
      sublayers,
      imageFormat: 'png8',
      url: `${deployment.mapServer.serverString}/${service}/MapServer`,
    })

  // They may come after the layer, and change with the user's work.
  watch(
    () => page.userDistrict,
    () => page.isReady && page.filirerProblemMap(),
  )

  return {
    ...sliceTools(page),
    ...householdTools(page),

    initMapMaskLayer() {
      const { service, sublayers } = maskFor(userStore.getUserRoles())
      return picture('districtMaskLayer', service, sublayers)
    },

    initMarkerLayer() {
      // The notes stand in a folder. The condition is for them.
      const sublayer = { id: 0, definitionExpressionCustom: { 1: ofBranch(userStore.getTopOrg().label) } }
      const layer = picture('chartRemarkLayer', 'vrek/chart_remark', [sublayer])
      layer.visible = false
      const follow = (visible: boolean) => (node: { name: string; funId?: string }) => {
        if (node.funId === notes.funId) layer.visible = visible
        if (node.name.includes(householdNode)) page.handlePshAggregation()
      }
      page.mapEntity.on('map:show-layer-detail', follow(true))
      page.mapEntity.on('map:hide-layer-detail', follow(false))
      return layer
    },

    showMarkLayer(visible) {
      if (!page.markerLayer) return
      page.markerLayer.visible = visible
      page.panels.mapLegend?.checkLayer(visible, notes.name)
    },

    filirerProblemMap() {
      const layer = page.mapEntity.getLayerById('problemAnalysisi') as MapImageLayer | undefined
      layer
        ?.when()
        .then(() => {
          const definitionExpression = inDistricts(page.userDistrict)
          for (const one of layer.allSublayers.items) Object.assign(one, { definitionExpression })
        })
        .catch((error: unknown) => console.error('[失败]查询图层信息', error))
    },
  }
}
