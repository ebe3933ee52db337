/*
 * Draws the households in the visible part of the map as signs, and as counted circles where the
 * server has grouped them. A refresh asks the server for the current extent, and only the latest
 * question may draw its answer. Close up, these signs replace the server's own 'sewerage' picture;
 * farther out, or without the tick, the layer is emptied. Drawing, tapping and removal share that
 * one layer, which is made at the first refresh.
 */
import type { Graphic, GraphicsLayer } from '@/map/contract'
import { sewerageService, type Household, type HouseholdCluster } from '@/net/sewerageService'
import { useLatest } from '@/shell/latest'
import type { MapPage } from '../page/mapPage'
import { clusterSign, householdSign } from './householdSigns'

export interface HouseholdTools {
  /** Households as far as the map shows them, in clusters where they stand close. */
  handlePshAggregation: () => void
  removePshAggregationLayer: () => void
  /** Tells what stands behind a tapped sign. Answers false when it is none of theirs. */
  openHouseholds: (sign?: Graphic) => boolean
}

/** From farther away the map server draws them. */
const farthest = 2500
/** In the layer tree. */
export const householdNode = '排水户'

/**
 * Goes by the first node whose name contains the word; a tree without such a node counts as
 * unticked.
 */
export function householdsAreTicked(mapEntity: MapPage['mapEntity']) {
  const { layerTree } = mapEntity.getSubComponent('layerControl')
  return Boolean(layerTree.getAllNodes().find(({ data }) => data.name.includes(householdNode))?.checked)
}

const isCluster = (record: Household | HouseholdCluster): record is HouseholdCluster => 'countNum' in record

export function householdTools(page: MapPage): HouseholdTools {
  const begin = useLatest()
  let layer: GraphicsLayer | undefined

  const isTicked = () => householdsAreTicked(page.mapEntity)

  /** Made once; other modules take it off the map. */
  function initPshAggregationLayer() {
    const id = 'pshAggregationLayer'
    // A layer that was taken off is put back, not made anew, so that openHouseholds still knows
    // its signs.
    if (layer && !page.mapEntity.getLayerById(id)) page.baseMap.add(layer, 999)
    return (layer ??= page.mapEntity.addGraphicLayer(id, [], null, 999))
  }

  function drawPshPoint(record: Household | HouseholdCluster) {
    const { createPictureMarkSymbol, createTextSymbol } = page.apiInstance
    if (!isCluster(record)) {
      const sign = householdSign(record)
      const attributes = { item: record, id: record.cuuid, type: 'markLoc' }
      if (sign) createPictureMarkSymbol(layer, record.x, record.y, sign, attributes)
      return
    }
    const { countNum, avgX, avgY, unitCuuid } = record
    const attributes = { item: record, id: unitCuuid, type: 'markLoc' }
    const font = { size: countNum < 100 ? 14 : 10 }
    // Both graphics carry the same attributes, so a tap on the circle or on the number opens the
    // same cluster.
    createPictureMarkSymbol(layer, avgX, avgY, clusterSign, attributes)
    createTextSymbol(layer, avgX, avgY, { text: String(countNum), color: 'white', yoffset: -3, font }, attributes)
  }

  async function refresh() {
    // Begun before any early return, so that taking the tick away or zooming out also outdates a
    // question still on its way.
    const isLatest = begin()
    const { extent, scale } = page.baseView
    const picture = page.mapEntity.getLayerById('sewerage')
    const own = initPshAggregationLayer()
    const isNear = scale <= farthest
    if (picture) picture.visible = isTicked() && !isNear
    if (!isTicked() || !isNear) return own.removeAll()

    const { xmin, ymin, xmax, ymax } = extent
    const ring = [
      [xmin, ymin],
      [xmax, ymin],
      [xmax, ymax],
      [xmin, ymax],
      [xmin, ymin],
    ]
    const webExtent = page.apiInstance.polygonToWKT(new page.apiInstance.Polygon({ rings: [ring] }))
    try {
      const clusterRatio = Math.trunc(scale / 80)
      const answer = await sewerageService.sewageUserAggregation({ webExtent, clusterRatio, clusterMinCount: 1 })
      if (!answer || !isLatest()) return
      const { aggregationList = [], lstNotUnitSewageUser = [] } = answer
      // Cleared only now, so the old signs stay while the question runs and when it fails.
      own.removeAll()
      // A group of one gets no circle; its household is drawn below from recordDatas.
      for (const cluster of aggregationList) if (cluster.countNum > 1) drawPshPoint(cluster)
      for (const one of [...aggregationList.flatMap(({ recordDatas = [] }) => recordDatas), ...lstNotUnitSewageUser]) {
        drawPshPoint(one)
      }
    } catch (error) {
      console.error('[失败]查询排水户', error)
    }
  }

  return {
    openHouseholds(sign) {
      if (!sign || sign.layer !== layer) return false
      void page.withPanel('unitBox', (box) => box.initWithAgg(sign.attributes.item))
      return true
    },
    handlePshAggregation() {
      if (page.isReady && page.currentModuleId === 'unitJudge') void refresh()
    },
    removePshAggregationLayer() {
      // Without this, an answer still on its way would draw into the layer after its removal.
      begin()
      if (!layer) return
      layer.removeAll()
      page.baseMap.remove(layer)
      // The server's picture stood back for the clusters.
      const picture = page.mapEntity.getLayerById('sewerage')
      if (picture) picture.visible = isTicked()
    },
  }
}
