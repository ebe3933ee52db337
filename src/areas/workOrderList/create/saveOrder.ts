import { nowAs } from '@/components/form/dates'
import { createSaver } from '@/net/createSaver'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { OrderContent, OrderType } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { eventBus } from '@/shell/eventBus'
import '../busEvents'
import { moveOrder } from '../detail/actions/moveOrder'
import { completed, unhandled, type Step } from '../detail/actions/nextSteps'
import type { FacilityInfo } from '../facilityInfo'
import { remark } from '../parts/remark'
import { typeNames } from '../vocabulary'

/** Where the way of a new order begins. Upkeep and help are over when they are reported. */
const beginnings: Record<OrderType, Step> = {
  0: completed,
  1: { state: '待审核', subState: '待运维单位复核' },
  2: { state: '待审核', subState: '待信息部审核' },
  3: completed,
  4: unhandled,
  5: unhandled,
}

/** The order from which a take-down was raised waits for it from now on. */
async function suspend(orderSeq: Id) {
  const subState = '申请下线中'
  await moveOrder(orderSeq, { state: '待审核', subState })
  eventBus.emit('order-changed', { orderSeq, state: 3, subState })
}

/** The device's order of today that says the same. */
async function findOrder({ imei = '' }: FacilityInfo, content: OrderContent): Promise<Id | undefined> {
  const query = { imei, dateStart: `${nowAs('date')} 00:00:00`, pageNumber: 1, pageSize: 20 }
  const said = (Object.keys(content) as (keyof OrderContent)[]).filter((field) => field !== 'json' && content[field])
  const { records } = await deviceIotFacade.getOrderListByImei(query)
  return records.find((other) => said.every((field) => String(other.content[field]) === String(content[field])))
    ?.orderSeq
}

/** Saves a new order and answers its number; without one, the server has not kept it. */
export function createOrderSaver(type: OrderType, facility: FacilityInfo) {
  const related = type === 2 && facility.tag === '申请下线' ? facility._relate : undefined
  const step = related ? ({ state: '待审核', subState: '待用户审核' } as const) : beginnings[type]
  // An anomaly is saved as a fault. The server tells it by its content.
  const header = { imei: facility.imei, type: typeNames[type === 4 ? 5 : type], ...step }

  const saver = createSaver<OrderContent, Id>({
    save: async (content) => (await deviceIotFacade.addWorkOrderSave(header, content))?.orderSeq,
    find: (content) => findOrder(facility, content),
    update: (content, orderSeq) => deviceIotFacade.deviceUpdateContent({ orderSeq }, content),
  })

  return {
    unsure: saver.unsure,
    async save(content: OrderContent, entered?: object): Promise<Id | undefined> {
      const end = step === completed && { finishiTime: nowAs('second') }
      const orderSeq = await saver.save({ ...content, ...end, ...(related && { _relate: related }) }, entered)
      if (!orderSeq) return undefined
      // The new order stands, whatever becomes of what goes along with it.
      if (related) suspend(related).catch((error) => console.error('[失败]申请下线', error))
      if (type !== 1 && type !== 3) remark({ orderSeq, description: '工单上报' })
      return orderSeq
    },
  }
}
