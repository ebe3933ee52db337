import { changed } from '@/net/steps'
import { askLegacyOrders } from '../lists/legacyOrders'
import type { ListedLegacyOrder } from '../vocabulary'

/** The order as the server has it now. No request gives one alone, so it is looked for among those of its day. */
export async function askLegacyOrder({ workNo, reportDate, applyDate }: Partial<ListedLegacyOrder>) {
  const day = (reportDate || applyDate || '').slice(0, 10)
  const orders = await askLegacyOrders(`${day} 00:00:00`, `${day} 23:59:59`)
  return orders.find((other) => other.workNo === workNo)
}

/** Finds out after a lost answer whether a step has made an order so. To be called before the step. */
export const hasBecome = (order: ListedLegacyOrder, isSo: (order: ListedLegacyOrder) => boolean) =>
  changed({ ...order }, () => askLegacyOrder(order), isSo)
