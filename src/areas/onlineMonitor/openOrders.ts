import { openScreen } from '@/shell/navigation'
import type { FacilityInfo } from '@/areas/workOrderList'
import type { FlatFacility } from './facilityModel'

/** What work orders are told about a device. */
export function facilityInfoOf(facility: FlatFacility): FacilityInfo {
  const { imei, name, oldName, checkPoint, facilityTypeName, information } = facility
  const { devOps = information?.devOps, manager } = facility as { devOps?: string; manager?: string }
  return { imei, devOps, manager, name, oldName, checkPoint, facilityTypeName }
}

/** Opens a device's work orders: 0 routine checks, 1 moving and removal, 2 faults. */
export const openOrders = (orderType: number, facility: FlatFacility, more: Partial<FlatFacility> = {}) =>
  openScreen('orderList', {
    query: { orderType, facilityInfo: { ...facilityInfoOf(facility), ...more } },
    params: { from: 'facilityDetail' },
  })
