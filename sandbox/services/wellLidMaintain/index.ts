/*
 * Joins the two groups of well cover handlers into one area and adds its figures to the user's
 * backlog.
 */
import type { Area } from '../../area'
import { countInBacklog } from '../appHome/backlog'
import { coverServices } from './covers'
import { isPending, orders } from './orders'
import { orderServices } from './orderServices'

// An order counts only if it waits for this very user: states 3 and 7 as audits, 9 as acceptance.
countInBacklog((user) => {
  const waiting = (...states: string[]) =>
    orders.value.filter((order) => states.includes(order.status) && isPending(order, user)).length
  return { repairAuditNum: waiting('3', '7'), repairAcceptNum: waiting('9') }
})

export const wellLidMaintain = { handlers: [orderServices, coverServices] } satisfies Area
