import { changed } from '@/net/steps'
import { askLegacyOrders } from '../lists/legacyOrders'
import { daysAround } from '../parts/askOrder'
import type { ListedLegacyOrder } from '../vocabulary'

/** For an order that tells no time: as far back as the server goes. */
const always = ['2000-01-01 00:00:00', '2099-12-31 23:59:59'] as const

/** The order as the server has it now. No request gives one alone, so it is looked for among those of its day. */
export async function askLegacyOrder({ workNo, reportDate, applyDate }: Partial<ListedLegacyOrder>) {
  const date = reportDate || applyDate
  const orders = await askLegacyOrders(...(date ? daysAround(date) : always))
  return orders.find((other) => other.workNo === workNo)
}

/** What somebody decides about. The server may count or date other things anew, whatever happens to the order. */
export const judged = (order: ListedLegacyOrder) => [
  [order.state, order.workFlowState],
  [order.delayDate, order.delayReason, order.delayDescription],
  [order.handleDate, order.handlePerson, order.handleDescription],
  [order.reason, order.handleMethod, order.handleDetail],
]

/** Finds out after a lost answer whether a step has made an order so. To be called before the step. */
export const hasBecome = (order: ListedLegacyOrder, isSo: (order: ListedLegacyOrder) => boolean) =>
  changed({ ...order }, () => askLegacyOrder(order), isSo)
