import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { OrderContent, OrderState, OrderSubState, OrderType } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { eventBus } from '@/shell/eventBus'
import '../busEvents'
import type { FacilityInfo } from '../facilityInfo'
import { stateNames, typeNames } from '../vocabulary'
import { timeNow } from './opening'

/** Where the way of a new order begins. Upkeep and help are over when they are reported. */
const beginnings: Record<OrderType, [state: OrderState, subState: OrderSubState]> = {
  0: ['已完成', '已完成'],
  1: ['待审核', '待运维单位复核'],
  2: ['待审核', '待信息部审核'],
  3: ['已完成', '已完成'],
  4: ['未处理', '待运维单位处理'],
  5: ['未处理', '待运维单位处理'],
}

/** The order stands, whatever becomes of what goes along with it. */
const besides = (what: string, work: Promise<unknown>) => void work.catch((error) => console.error(`[失败]${what}`, error))

/** The order from which the take-down was raised waits for it from now on. */
async function suspend(orderSeq: Id) {
  await deviceIotFacade.startProcessDeviceTurn({ orderSeq, state: '待审核', subState: '申请下线中' }, {})
  eventBus.emit('order-changed', { orderSeq, state: stateNames.indexOf('待审核') as 3, subState: '申请下线中' })
}

/** Saves a new order and answers its number; without one, the server has not kept it. */
export async function saveOrder(type: OrderType, facility: FacilityInfo, content: OrderContent): Promise<Id | undefined> {
  const [state, subState] = beginnings[type]
  const related = type === 2 && facility.tag === '申请下线' ? facility._relate : undefined
  const order = await deviceIotFacade.addWorkOrderSave(
    {
      imei: facility.imei,
      // The server tells an anomaly by its content.
      type: typeNames[type === 4 ? 5 : type],
      state,
      subState: related ? '待用户审核' : subState,
    },
    { ...content, ...(state === '已完成' && { finishiTime: timeNow() }), ...(related && { _relate: related }) },
  )
  const orderSeq = order?.orderSeq
  if (!orderSeq) return undefined
  if (related) besides('申请下线', suspend(related))
  if (type !== 1 && type !== 3) besides('工单上报', deviceIotFacade.addWorkFlowComment({ orderSeq, description: '工单上报' }))
  return orderSeq
}
