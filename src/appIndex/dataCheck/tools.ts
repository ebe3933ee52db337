import type { MapPage } from '../mapPage'

/** Orders to check the network's data. */
export interface DataCheckTools {
  /** Asks anew for the open orders. The present ones stay when that fails. */
  loadOrders: () => Promise<void>
  /** Whether the user may raise questions about the data, beside those who have the right for it. */
  mayCreateAndRead: () => Promise<boolean>
}

export const dataCheckTools = (_page: MapPage): DataCheckTools => ({
  loadOrders: async () => {},
  mayCreateAndRead: async () => false,
})
