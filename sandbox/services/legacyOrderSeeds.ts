/*
 * Supplies the legacy orders to start with: none, in a new array per call.
 */
import type { LegacyWorkOrder } from '../../src/net/deviceIotService'
export const seededLegacyOrders = (): LegacyWorkOrder[] => []
