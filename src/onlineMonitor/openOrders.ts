/*
 * Opens the order list for one facility, passing on a fixed selection of its fields.
 */
import { openScreen } from '@/shell/navigation'
import type { FlatFacility } from './facilityModel'

/** Opens a device's work orders: 0 routine checks, 1 moving and removal, 2 faults. */
export function openOrders(orderType: number, facility: FlatFacility, more: Partial<FlatFacility> = {}) {
  const { imei, name, oldName, checkPoint, facilityTypeName, information } = facility
  // The fallback applies only to an undefined `devOps`; null stays.
  const { devOps = information?.devOps, manager } = facility as { devOps?: string; manager?: unknown }
  // `more` comes last, so its fields win over the facility's.
  const facilityInfo = { imei, devOps, manager, name, oldName, checkPoint, facilityTypeName, ...more }
  return openScreen('orderList', { query: { orderType, facilityInfo }, params: { from: 'facilityDetail' } })
}
