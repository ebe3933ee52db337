import { get, getBasicPath, getDefaultAjaxParam, withQuery } from '@/net/requestLayer'
import { picture } from '@/shell/pictures'
import { onUserChange } from '@/shell/session'
import type { FacilityConfig, GraphicsLayer, LayerNode, MapFacility } from '../contract'
import { Graphic } from '../painting/graphic'

const registry = new Map<string, FacilityConfig>()
onUserChange(() => registry.clear())

/** The monitoring devices that have come, by their type. The last list of a type counts. */
export const facilityRegistry = {
  addFacility(config: FacilityConfig, facilities: MapFacility[]) {
    registry.set(config.facilityTypeName, Object.assign(config, { facilities }))
  },
  getFacilityByTypeName: (type: string) => registry.get(type),
  getAllFacilityTypes: () => [...registry.keys()],
  getAllFacilityTypeConfig: () => [...registry.values()],
}

/** A node of the project that stands for devices, with what their pictures need. */
export const facilityConfig = (node: LayerNode): FacilityConfig => ({
  ...node,
  icon: node.layer?.icon1 ?? '',
  facilityTypeName: node.layer?.funId ?? '',
})

/** The map is there without its devices, so nothing is answered when their list does not come. */
export async function getFacilityByTypeName(facilityTypeName: string, path = ''): Promise<MapFacility[] | undefined> {
  const url = withQuery(getBasicPath() + path, { ...getDefaultAjaxParam(), facilityTypeName })
  try {
    return (await get<MapFacility[]>(url)).data ?? []
  } catch (error) {
    console.error('获取测站内容错误', error)
    return undefined
  }
}

/** A family has a picture for each state: as configured, 02 and 03 for warnings, 04 when the device is silent. */
function iconOf({ icon, facilityTypeName }: FacilityConfig, { onlineState, state }: MapFacility): string {
  const [family = ''] = icon.split('-')
  if (facilityTypeName === 'WQ') return `${family}-02`
  if (Number(onlineState ?? 1) === 0) return `${family}-04`
  return { 1: `${family}-02`, 2: `${family}-03` }[Number(state)] ?? icon
}

/** Draws devices, each with the picture of its state. A hidden type is drawn but stays off the layer. */
export function createFacilityPoints(
  layer: GraphicsLayer,
  config: FacilityConfig,
  facilities: MapFacility[],
  hidden = false,
) {
  const graphics = facilities
    .filter(({ x, y }) => Number(x) && Number(y))
    .map((item) => {
      // A list of gauges also holds some plants and pumps, which say so and name their system.
      const { imei: id, facilityTypeName = config.facilityTypeName, district2 } = item
      const url = picture(`mapLegend/facility/${iconOf(config, item)}`)
      return new Graphic({
        geometry: { x: item.x!, y: item.y!, spatialReference: layer.spatialReference },
        // The tip of the pin stands on the place.
        symbol: { type: 'picture-marker', url, width: '24px', height: '32px', yoffset: 16 },
        attributes: { item, facilityTypeName, id, district2 },
      })
    })
  config.graphics ??= graphics
  if (!hidden) layer.addMany(graphics)
}
