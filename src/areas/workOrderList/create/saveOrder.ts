import { nowAs } from '@/components/form/dates'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { OrderContent, OrderType } from '@/net/deviceIotService'
import { isUnanswered, rejectWithReason, RequestFailure } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { outdated, readNow } from '@/net/presentRecord'
import { createSteps, repeatable } from '@/net/steps'
import { eventBus } from '@/shell/eventBus'
import { wait } from '@/shell/wait'
import '../busEvents'
import { moveOrder } from '../detail/actions/moveOrder'
import { completed, suspended, unhandled, type Step } from '../detail/actions/nextSteps'
import type { FacilityInfo } from '../facilityInfo'
import { askOrders, isUnderWay } from '../parts/askOrder'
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

/**
 * The fault from which a take-down was raised waits for it from now on. This may come late, after another try: what has
 * gone on meanwhile, or has lost its take-down, would wait for ever.
 */
async function suspend(orderSeq: Id, takeDown: Id, imei?: string) {
  const orders = await askOrders(imei)
  const find = (number: Id) => orders.find((order) => order.orderSeq === number)
  const fault = find(orderSeq)
  if ((fault && !isUnderWay(fault)) || (find(takeDown)?.state ?? 0) > 3) return
  await moveOrder(orderSeq, suspended)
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
          // Somebody else may have dealt with the fault while this was being filled in.
          const orders = related ? await readNow(() => askOrders(facility.imei)) : []
          const fault = orders.find(({ orderSeq }) => orderSeq === related)
          if (fault && !isUnderWay(fault)) throw outdated('工单')
          const order = await deviceIotFacade.addWorkOrderSave(header, content)
          if (!order?.orderSeq) throw new RequestFailure('上报失败，请重试')
          return order.orderSeq
        },
        find: (since) => findOrder(facility, content, step, since),
        update: (stored) => deviceIotFacade.deviceUpdateContent({ orderSeq: stored }, content),
      })
      raised.add(orderSeq)
      await steps.take('companions', async () => {
        if (type !== 1 && type !== 3) remark({ orderSeq, description: '工单上报' })
      })
      return orderSeq
    },

    /** "申请下线": the fault must not be handled any more. Twice does no harm, and the new order stands in any case. */
    async suspendFault(takeDown: Id) {
      if (!related) return
      const run = () => suspend(related, takeDown, facility.imei)
      const again = (error: unknown) => (isUnanswered(error) ? Promise.reject(error) : wait(1000).then(run))
      await steps
        .take(
          'suspended',
          repeatable(() => run().catch(again)),
        )
        .catch(rejectWithReason('拆除申请已上报，但原工单没有转为申请下线，请再次提交'))
    },
  }
}
