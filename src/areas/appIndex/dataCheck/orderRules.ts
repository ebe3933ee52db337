import type { Id } from '@/net/serviceTable'
import { isDataOrder, subjectOf, type DataCheckOrder, type ReviewOrder } from './orders'

/** What the user may do with orders. */
export interface OrderRights {
  /** Assigns new orders. */
  assgin: boolean
  /** Answers those that he has. */
  feedback: boolean
  /** Passes on what somebody could not do. */
  resend: boolean
  /** Raises questions, and sees what becomes of them. */
  createAndRead: boolean
}

/** Who looks at an order. */
export interface Reader extends OrderRights {
  userId?: Id
}

export type OrderAction = 'assign' | 'transfer' | 'answer'

const sameUser = (one?: Id, other?: Id) => one !== undefined && String(one) === String(other)

/** Who has the order now. */
export const holderOf = ({ insLog }: DataCheckOrder) => insLog?.at(-1)

/** The one thing that this user can do with an order. Most people only read it. */
export function actionOn(order: DataCheckOrder, { assgin, feedback, resend, userId }: Reader): OrderAction | undefined {
  if (order.state === 1 && assgin) return 'assign'
  if (order.state === 4 && resend) return 'transfer'
  if (order.state === 2 && feedback && sameUser(holderOf(order)?.receiveUser, userId)) return 'answer'
  return undefined
}

/** What the list's own button does to several orders at once. */
export const batchAction = ({ assgin, resend }: OrderRights): OrderAction | undefined =>
  resend ? 'transfer' : assgin ? 'assign' : undefined

/** What the user can do something about comes first, what is done last. */
function rankOf(order: ReviewOrder, reader: Reader): number {
  if (!isDataOrder(order)) return 2
  const action = actionOn(order, reader)
  if (action) return { assign: 0, transfer: 1, answer: 2 }[action]
  return { 2: 3, 4: 3, 1: 4 }[order.state] ?? 5
}

export interface OrderFilter {
  /** Hides what has been answered. */
  onlyOpen?: boolean
  /** Only what heads of patrol areas have raised. */
  onlyHeads?: boolean
  text?: string
}

const postOf = (position?: string | null) => (position ?? '').split('/').at(-1)!
const isHeads = (order: ReviewOrder) => isDataOrder(order) && /片长|片区负责人/.test(postOf(order.position))

function passes(order: ReviewOrder, { onlyOpen, onlyHeads, text = '' }: OrderFilter): boolean {
  if (onlyOpen && isDataOrder(order) && order.state === 3) return false
  if (onlyHeads && !isHeads(order)) return false
  const names = isDataOrder(order) ? [order.reportUser, holderOf(order)?.receviceUserName] : [order.leadName]
  return [order.orderNo, subjectOf(order), ...names].some((word) => word?.includes(text.trim()))
}

/** The orders as the list shows them. */
export const listedOrders = (orders: ReviewOrder[], reader: Reader, filter: OrderFilter): ReviewOrder[] =>
  orders.filter((order) => passes(order, filter)).sort((one, other) => rankOf(one, reader) - rankOf(other, reader))

/** Who raised the order, with department and post where they are known. */
export function raiserOf({ reportUser, department, position }: DataCheckOrder): string {
  if (!department) return reportUser
  return `${reportUser}(${[department, postOf(position)].filter(Boolean).join('/')})`
}

/** Whether the user is told who has the order. Until it is assigned, nobody has. */
export const showsHolder = ({ state }: DataCheckOrder, { assgin, createAndRead }: OrderRights) =>
  state === 2 || state === 3 || (state === 4 && (assgin || createAndRead))
