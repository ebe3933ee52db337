import { deviceIotService, type DeviceWorkOrder, type FacilityRow } from '@/net/deviceIotService'
import { facilityModel, facilityInfoOf } from '@/areas/onlineMonitor'
import type { FacilityInfo } from '../facilityInfo'

const known = (info: FacilityInfo): FacilityInfo =>
  Object.fromEntries(Object.entries(info).filter(([, value]) => value !== undefined))

/** One of the user's stations, as short rows tell of it. */
export const deviceOf = (station: FacilityRow): FacilityInfo => {
  const { x, y } = station
  return known({ ...facilityInfoOf(station), x, y })
}

/** The device of an order. What the user's stations do not tell, the order does. */
export function deviceOfOrder({ imei, facilityName, content }: DeviceWorkOrder, stations: FacilityRow[]): FacilityInfo {
  const station = stations.find((one) => one.imei === imei)
  const told = known({ imei, name: facilityName, oldName: content.facilityOldName, devOps: content._devOps })
  return { ...told, ...(station && deviceOf(station)) }
}

/**
 * The device with its place and the depth of its water at present, of which not everybody knows who opens a list.
 * When they cannot be had soon, an order is raised without them.
 */
export async function asItIsNow(device: FacilityInfo): Promise<FacilityInfo> {
  try {
    const [row] =
      (await deviceIotService.getFacilityRealTimeDataByImei({ imeis: device.imei! }, { timeout: 5000 })) ?? []
    if (!row) return device
    const { waterLine, x, y, ...station } = facilityModel.getFacility(row)
    return { ...device, ...known({ ...facilityInfoOf(station), waterLine, x, y }) }
  } catch (error) {
    console.error('[失败]查询设备', error)
    return device
  }
}
