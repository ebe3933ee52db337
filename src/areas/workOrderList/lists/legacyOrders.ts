import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { LegacyWorkOrder, MovePlan, OrderType } from '@/net/deviceIotService'
import { asRecord } from '../parts/asRecord'
import { userRoles } from '../parts/requestsByWorkNo'
import { roles, type ListedLegacyOrder } from '../vocabulary'

/** Roles within one unit: a branch, or an operations unit. */
const unitRoles = [
  ...['center', 'north', 'west', 'south', 'east'].map((area) => `sub-facility-admin-${area}`),
  ...['dh', 'ag', 'fz'].map((unit) => `facility-maintain-${unit}`),
]

/** The first one that the user holds, by which the server chooses; or nothing. */
export const unitRoleOf = (held: string[]) => held.find((role) => unitRoles.includes(role)) ?? ''

const types: Record<string, OrderType> = {
  设备运维: 0,
  设备迁移: 1,
  设备拆除: 2,
  申请协助: 3,
  监测异常: 4,
  设备故障: 5,
}

const states: Record<string, ListedLegacyOrder['state']> = {
  未处理: 0,
  已逾期: 1,
  处理中: 2,
  待审核: 3,
  延期待审核: 3,
  分公司待审核: 3,
  管理员待审核: 3,
  已完成: 4,
  已取消: 5,
}

/** Whose review an order waits for, in the words by which its own screen decides who may act. */
function reviewOf(state: string, held: string[]) {
  if (state === '分公司待审核') return '待分公司审核'
  if (state === '管理员待审核') return '待管理员审核'
  if (state !== '待审核') return state
  if (held.includes(roles.branch)) return '待分公司审核'
  return held.includes(roles.admin) ? '待管理员审核' : state
}

/** An order as the list shows it and hands it on, to a user with these roles. */
export const listed = (order: LegacyWorkOrder, held: string[]): ListedLegacyOrder => ({
  ...order,
  reportType: types[order.workFlowType],
  state: states[order.workFlowState],
  workFlowState: reviewOf(order.workFlowState, held),
  // A plan that nobody can read is none: the order is there all the same.
  json: types[order.workFlowType] === 1 ? asRecord<MovePlan>(order.json) : order.json,
})

/** The latest two hundred that this user has to do with. Times as "YYYY-MM-DD HH:mm:ss". */
export async function askLegacyOrders(dateStart: string, dateEnd: string): Promise<ListedLegacyOrder[]> {
  const held = userRoles()
  const query = { dateStart, dateEnd, unitRoleKey: unitRoleOf(held), pageSize: 200, pageNumber: 1 }
  const { content } = (await deviceIotFacade.getPageByDateOld(query)) ?? {}
  return (content ?? []).filter(Boolean).map((order) => listed(order, held))
}
