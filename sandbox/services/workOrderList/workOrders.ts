import type { DeviceWorkOrder, OrderContent, OrderState } from '../../../src/net/deviceIotService'
import { stateNames } from '../../../src/areas/workOrderList/vocabulary'
import { dayText, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { remember } from '../../state'
import { movePlan, moveOn, newOrder, refuseWhenOver } from './workOrderRecord'
import { seededOrders } from './workOrderSeeds'

const week = 60

/** Today's orders, the newest first. */
export const workOrders = remember<DeviceWorkOrder[]>(() => seededOrders(0, week))

/** Adds older ones until the list is that long. */
export const seedOrders = (count: number) => void workOrders.value.push(...seededOrders(week, count))

export function findOrder(orderSeq: unknown): DeviceWorkOrder {
  const order = workOrders.value.find((other) => other.orderSeq === orderSeq)
  if (!order) throw new Refusal(orderSeq ? `工单不存在：${orderSeq}` : '缺少工单编号')
  return order
}

function list({ params }: Call) {
  const { state, reportType, imei, dateStart = '', dateEnd = '' } = params
  if (state && !stateNames.includes(state as OrderState)) throw new Refusal(`工单状态无效：${state}`)
  // An anomaly is stored as a fault: who looks for one of them finds both.
  const types = String(reportType ?? '')
    .replace(/[45]/, '4,5')
    .split(',')
  const found = workOrders.value.filter(
    (order) =>
      (!state || stateNames[order.state] === state) &&
      (!types[0] || types.includes(String(order.reportType))) &&
      (!imei || order.imei === String(imei)) &&
      order.reportDate! >= dateStart &&
      // A day is meant as a whole.
      (!dateEnd || order.reportDate! <= `${dateEnd}~`),
  )
  return pageOf(found, params)
}

/** Who takes down or moves a device says so by the state alone; when, and who it was, the server notes. */
function handled(
  order: DeviceWorkOrder,
  { subState }: Record<string, unknown>,
  { name, phone }: Call['user'],
): OrderContent {
  const ends = ['待用户确认', '待信息部确认', '已取消'].includes(String(subState))
  if (stateNames[order.state] !== '处理中' || !ends || order.content.handleDate) return {}
  return { handleDate: timeText(), handlePerson: name, handlePersonPhone: phone }
}

/** Moves that were asked for in the app and wait for whoever plans them, outside of it. */
export const waitingMoves = () => workOrders.value.filter(({ content }) => content._subState === '待运维单位复核')

/** Plans such a move and hands it to the operations unit. */
export function carryOnMove(orderSeq: unknown): DeviceWorkOrder {
  const order = findOrder(orderSeq)
  if (!waitingMoves().includes(order)) throw new Refusal('该工单不在待运维单位复核')
  moveOn(order, '待审核', '待运维单位审核', { json: movePlan(order.imei, order.content.destination) })
  return order
}

export const workOrderServices: Handlers = {
  '/iot/workOrder/list': takes.get(list),

  '/iot/workOrder/v2/save': takes.json(({ query = {}, fields = {} }) => {
    const today = workOrders.value.filter(({ reportDate }) => reportDate!.startsWith(dayText())).length
    const { type, state, subState, imei } = query
    const order = newOrder({ type, state, subState, imei, content: fields as OrderContent }, today + 1)
    workOrders.value.unshift(order)
    return order
  }),

  '/iot/workOrder/update': takes.json(({ user, query = {}, fields = {} }) => {
    const order = findOrder(query.orderSeq)
    refuseWhenOver(order)
    moveOn(order, query.state, query.subState, { ...handled(order, query, user), ...fields })
    return order
  }),

  // Also when it is over: an order that ends with another one is rated and closed at the same time.
  '/iot/workOrder/updateContent': takes.json(({ query = {}, fields = {} }) => {
    Object.assign(findOrder(query.orderSeq).content, fields)
  }),
}
