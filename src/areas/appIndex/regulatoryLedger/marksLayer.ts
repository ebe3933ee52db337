import deployment from '@settings'
import { useLayer } from '@/map/useLayer'
import { useMap } from '@/map/useMap'
import { useMapPage } from '../page/mapPage'

const service = '/arcgis180/rest/services/vrek/UNIT_MARK/MapServer'
/** Places, among all sublayers, of those that hold the marks. The others are their folders. */
const markPlaces = [1, 3]

/** The marks of units without connection wells, on top of all other layers while `when` holds. */
export function useMarksLayer(when: () => unknown) {
  const { apiInstance } = useMapPage()
  const url = new URL(service, new URL(deployment.mapServer.serverString, location.href)).href
  const layer = useLayer(new apiInstance.MapImageLayer({ id: 'noConnectMarksLayer', url, imageFormat: 'png8' }), {
    when,
  })
  useMap(({ currentMap }) => {
    const { allLayers } = currentMap
    return allLayers.on('change', () => {
      if (allLayers.items.includes(layer)) currentMap.reorder(layer, allLayers.length - 1)
    })
  }, when)

  return {
    /** Shows the marks of one unit, or without one those of all. */
    async filterUnitMark(unitCuuid?: string) {
      // The map is of use without the marks, so a layer that does not load is passed over.
      const loaded = await layer.when().catch(() => undefined)
      for (const sublayer of markPlaces.flatMap((at) => loaded?.allSublayers.items[at] ?? [])) {
        const condition = unitCuuid ? { [sublayer.id]: `UNITCUUID like '${unitCuuid.replaceAll("'", "''")}'` } : ''
        sublayer.definitionExpression = condition && JSON.stringify(condition)
        sublayer.definitionExpressionCustom = condition
      }
    },
    refresh: () => layer.refresh(),
  }
}
