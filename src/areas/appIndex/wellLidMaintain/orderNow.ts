import { isBlank } from '@/components/form/formRows'
import { sameCode } from '@/components/form/options'
import { coverRepairService, type CoverRepairOrder } from '@/net/coverRepairService'
import { asShown } from '@/net/presentRecord'
import { required } from '@/net/useRequest'
import { draftFields, pick } from './editor/sending'
import { hasStatus, splitCodes, type Order } from './order'
import { canRedeploy } from './roles'

/** These belong to a state: what an answer leaves out of them after a move has ended with the state before. */
const ended = { toDoUser: undefined, remainHours: undefined, remainConvert: undefined }

/** Who is to act, and what this user may do. An answer about a well need not work these out: a blank says nothing. */
const handling = ['toDoUser', 'canSendAudit', 'canAccept'] as const

/**
 * The order as the server has it now. No call fetches one order, but all of a well come together. One that was made on
 * the web may have no well: there is nothing by which to ask for it, and it stays as it was listed. So does what the
 * answer leaves out.
 */
export async function orderNow<T extends Order>(shown: T): Promise<CoverRepairOrder | T | undefined> {
  if (!shown.wellCuuid) return shown
  // Without data nothing is known of the order, and that must not pass for a change.
  const orders = await required(coverRepairService.getCoverRepairByWell({ wellCuuid: shown.wellCuuid }))
  const found = orders.find(({ id }) => sameCode(id, shown.id))
  if (!found) return undefined
  if (!sameCode(found.status, shown.status)) return { ...shown, ...ended, ...found }
  const untold = handling.filter((field) => isBlank(found[field]))
  return { ...shown, ...found, ...pick(shown, untold) }
}

/** Whose turn it is. That is all that matters to somebody who hands an order over, or has done his work on it. */
export const turnOf = (order: Order) => [
  order.status,
  // Until the repair has begun, the order may be handed from crew to crew.
  canRedeploy(order) || hasStatus(order, '-7') ? splitCodes(order.toDoUser).sort() : '',
]

/** What somebody looks at who decides about an order. What changes by itself, such as the time left, is not among it. */
export const contentOf = (order: Order) => [
  turnOf(order),
  pick(order, [...draftFields, 'section']),
  (order.uploadFileList ?? []).map(({ id }) => String(id)).sort(),
  (order.processList ?? []).map(({ nowStatus, nextStatus }) => `${nowStatus} ${nextStatus}`).sort(),
]

/** In front of a step: rejects when a colleague has changed what is `judged` of the order since it was shown. */
export const orderAsShown = (shown: Order, judged: (order: Order) => unknown, read = () => orderNow(shown)) =>
  asShown<Order>(shown, read, judged, '工单')
