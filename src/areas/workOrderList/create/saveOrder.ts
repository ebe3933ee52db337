import { nowAs } from '@/components/form/dates'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { OrderContent, OrderType } from '@/net/deviceIotService'
import { RequestFailure } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { createSteps, takeStep } from '@/net/steps'
import { eventBus } from '@/shell/eventBus'
import '../busEvents'
import { isAt, moveOrder } from '../detail/actions/moveOrder'
import { completed, suspended, unhandled, type Step } from '../detail/actions/nextSteps'
import type { FacilityInfo } from '../facilityInfo'
import { askOrder, askOrders } from '../parts/askOrder'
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
async function suspend(orderSeq: Id, imei?: string) {
  await takeStep({
    run: () => moveOrder(orderSeq, suspended),
    async find() {
      const order = await askOrder({ orderSeq, imei })
      return order && isAt(suspended)(order) ? order : undefined
    },
  })
  eventBus.emit('order-changed', { orderSeq, state: 3, subState: suspended.subState })
}

/** The orders that were raised since the app runs. */
const raised = new Set<Id>()

/**
 * The new order among those of its device: it says the same, and either the time of its report or its own age tells it
 * from an earlier one. What was refused meanwhile, or is done, is another one.
 */
async function findOrder({ imei }: FacilityInfo, content: OrderContent, step: Step, since: string) {
  const bearsTime = Boolean(content.reportDate || content.finishiTime)
  const said = (Object.keys(content) as (keyof OrderContent)[]).filter((field) => field !== 'json' && content[field])
  const orders = await askOrders(imei, bearsTime ? `${since.slice(0, 10)} 00:00:00` : since)
  return orders.find(
    (order) =>
      !raised.has(order.orderSeq) &&
      (step === completed || order.state < 4) &&
      said.every((field) => String(order.content[field]) === String(content[field])),
  )?.orderSeq
}

/** Saves a new order and answers its number. */
export function createOrderSaver(type: OrderType, facility: FacilityInfo) {
  const steps = createSteps()
  const related = type === 2 && facility.tag === '申请下线' ? facility._relate : undefined
  const step = related ? ({ state: '待审核', subState: '待用户审核' } as const) : beginnings[type]
  // An anomaly is saved as a fault. The server tells it by its content.
  const header = { imei: facility.imei, type: typeNames[type === 4 ? 5 : type], ...step }

  return {
    async save(form: OrderContent, entered?: object): Promise<Id> {
      const end = step === completed && { finishiTime: nowAs('second') }
      const content = { ...form, ...end, ...(related && { _relate: related }) }
      const orderSeq = await steps.take('order', {
        entered,
        async run() {
          const order = await deviceIotFacade.addWorkOrderSave(header, content)
          if (!order?.orderSeq) throw new RequestFailure('上报失败，请重试')
          return order.orderSeq
        },
        find: (since) => findOrder(facility, content, step, since),
        update: (stored) => deviceIotFacade.deviceUpdateContent({ orderSeq: stored }, content),
      })
      raised.add(orderSeq)
      await steps.take('companions', async () => {
        // The new order stands, whatever becomes of what goes along with it.
        if (related) suspend(related, facility.imei).catch((error) => console.error('[失败]申请下线', error))
        if (type !== 1 && type !== 3) remark({ orderSeq, description: '工单上报' })
      })
      return orderSeq
    },
  }
}
