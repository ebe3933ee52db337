import { sameCode } from '@/components/form/options'
import { coverRepairService, type CoverRepairOrder } from '@/net/coverRepairService'
import { asShown } from '@/net/presentRecord'
import { draftFields, pick } from './editor/sending'
import { hasStatus, type Order } from './order'
import { canRedeploy } from './roles'

/** The order as the server has it now. No call fetches one order, but all of a well come together. */
export async function orderNow({ id, wellCuuid = '' }: Order): Promise<CoverRepairOrder | undefined> {
  const orders = await coverRepairService.getCoverRepairByWell({ wellCuuid })
  return orders?.find((order) => sameCode(order.id, id))
}

/** What somebody looks at who decides about an order. What changes by itself, such as the time left, is not among it. */
const judged = (order: Order) => [
  pick(order, [...draftFields, 'section', 'status']),
  // Until the repair has begun, the order may be handed from crew to crew.
  canRedeploy(order) || hasStatus(order, '-7') ? order.toDoUser : '',
  (order.uploadFileList ?? []).map(({ id }) => String(id)).sort(),
  (order.processList ?? []).map(({ nowStatus, nextStatus }) => [nowStatus, nextStatus]),
]

/** In front of a decision: rejects when a colleague has moved or changed the order since it was shown. */
export const orderAsShown = (shown: Order, read = () => orderNow(shown)) => asShown<Order>(shown, read, judged, '工单')
