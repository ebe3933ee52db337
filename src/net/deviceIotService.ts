import { facilities } from './deviceIot/facilities'
import { workOrders } from './deviceIot/workOrders'

export type * from './deviceIot/facilityRecords'
export type * from './deviceIot/orderRecords'

/** Monitoring devices: stations with their values, and the work orders to keep them going. */
export const deviceIotService = { ...facilities, ...workOrders }
