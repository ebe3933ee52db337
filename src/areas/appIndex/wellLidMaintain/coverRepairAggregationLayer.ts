import type { Handle, MapImageLayer } from '@/map/contract'
import { imageDataUrlCache } from '@/map/imageDataUrlCache'
import type { MapObjects } from '@/map/mapStore'
import { mapUtils } from '@/map/mapUtils'
import { polygonToWKT } from '@/map/wkt'
import { coverRepairService, type CoverRepairCluster } from '@/net/coverRepairService'
import { picture } from '@/shell/pictures'

const layerId = 'wellcover_repair_aggregation'
const pointSublayer = 'TQ_WELL_COVERREPAIRPOINT'

/** Close by, the server draws each order, and from afar all that it has. In between the app draws clusters. */
const renderingAt = (scale: number) => (scale <= 1128.5 ? 'points' : scale <= 2500 ? 'clusters' : 'all')

/** Shows where repair orders are, for as long as their layer is ticked. */
export function coverRepairAggregationLayer({ apiInstance, currentMap, baseView, mapEntity }: MapObjects): Handle {
  const bubbles = mapEntity.addGraphicLayer('aggregationLayer', null, null, 999)
  const counts = mapEntity.addGraphicLayer('aggregationTextLayer', null, null, 999)
  let updates = 0
  let isReleased = false

  function tickedLayer() {
    const ticked = mapEntity.getSubComponent('layerControl').layerTree.getCheckedNodes()
    if (!ticked.some(({ layer }) => layer?.funId === layerId)) return undefined
    return mapEntity.getLayerById(layerId) as MapImageLayer | undefined
  }

  function clear() {
    bubbles.removeAll()
    counts.removeAll()
  }

  function draw(item: CoverRepairCluster, url: string) {
    const { countNum, avgX, avgY } = item
    if (!(countNum >= 1)) return
    const size = countNum < 100 ? { width: 57, height: 60 } : { width: 67, height: 70 }
    const attributes = { item, type: 'markLoc' }
    apiInstance.createPictureMarkSymbol(bubbles, avgX, avgY, { url, ...size }, attributes)
    apiInstance.createTextSymbol(
      counts,
      avgX,
      avgY,
      { text: String(countNum), color: '#ffffff', font: { size: 12 } },
      attributes,
    )
  }

  function askClusters() {
    const { xmin, ymin, xmax, ymax } = baseView.extent
    const ring = [
      [xmin, ymin],
      [xmax, ymin],
      [xmax, ymax],
      [xmin, ymax],
      [xmin, ymin],
    ]
    return coverRepairService.getCoverRepairAggregation({
      webExtent: polygonToWKT({ rings: [ring] }),
      clusterRatio: Math.floor(baseView.scale / 80),
      clusterMinCount: 1,
    })
  }

  async function redraw() {
    const own = ++updates
    const isWanted = () => own === updates && !isReleased
    const layer = tickedLayer()
    if (!layer) return clear()
    if (!layer.allSublayers.items.length) await layer.when()
    if (!isWanted()) return

    const rendering = renderingAt(baseView.scale)
    for (const sublayer of layer.allSublayers.items) {
      sublayer.visible = rendering === 'all' || (rendering === 'points' && sublayer.title === pointSublayer)
    }
    layer.visible = true
    if (rendering !== 'clusters') return clear()

    const icon = await imageDataUrlCache.get(picture('sewerageLedger/aggregation'))
    const answer = isWanted() ? await askClusters() : undefined
    if (!isWanted()) return
    clear()
    for (const cluster of answer?.aggregationList ?? []) draw(cluster, icon)
  }

  function update() {
    if (!isReleased) redraw().catch((error: unknown) => console.error('[失败]获取井盖维修聚合', error))
  }
  const toggled = (id: string) => id === layerId && update()

  const listenerList = [
    mapEntity.on('map:show-layer', toggled),
    mapEntity.on('map:hide-layer', toggled),
    baseView.watch('extent', mapUtils.debounce2(update)),
  ]
  update()

  return {
    remove() {
      isReleased = true
      for (const listener of listenerList) listener.remove()
      currentMap.removeMany([bubbles, counts])
    },
  }
}
