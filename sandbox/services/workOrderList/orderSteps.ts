/*
 * Answers the requests that move an order on, for both work flows. `stepsFor` looks among today's
 * orders first and then among the earlier ones, and returns an `OrderSteps` object, so that a
 * handler need not know which flow it has. Handlers read the parameters and call the steps;
 * several give back `photosId`, which tells the caller where the photos belong. Moves and removals
 * skip this search and go straight to the earlier flow.
 */
import type { DeviceWorkOrder, HandlingRecord, OrderContent } from '../../../src/net/deviceIotService'
import { timeText } from '../../clock'
import { Refusal, takes, type Call, type Handler, type Handlers } from '../../handler'
import { findLegacyOrder, legacySteps } from './legacyOrders'
import { moveOn, noDelay, refuseWhenOver } from './workOrderRecord'
import { workOrders } from './workOrders'

export type Handling = Partial<Omit<HandlingRecord, 'workNo' | 'handlerUserId'>>
export interface Delay {
  delayDate: string
  delayReason: string
  delayDescription: string
}

/** What the requests per type of order do to one; each work flow has states of its own for it. */
export interface OrderSteps {
  /** Under which its photos are kept. */
  photosId: DeviceWorkOrder['id']
  start: () => void
  cancel: () => void
  finish: (handling: Handling) => void
  review: (passed: boolean, step: string, reviewer: string) => void
  askDelay: (delay: Delay) => void
  answerDelay: (agreed: boolean) => void
}

function stepsOfToday(order: DeviceWorkOrder): OrderSteps {
  const back = () => moveOn(order, '处理中', '待运维单位处理')
  // `finishiTime` is written last, so the moment of ending wins over one that came with `changes`.
  const end = (changes: OrderContent = {}) => moveOn(order, '已完成', '已完成', { ...changes, finishiTime: timeText() })
  return {
    photosId: order.orderSeq,
    start: back,
    cancel: () => moveOn(order, '已取消', '已取消'),
    // Requests for help end here without a review, and their handling is kept; other types wait
    // for the user's verdict.
    finish: (handling) => (order.reportType === 3 ? end(handling) : moveOn(order, '待审核', '待用户审核', handling)),
    // `step` and `reviewer` are not taken, because the outcome here depends only on the verdict
    // and the type. A fault that passes goes on to be rated and does not end yet.
    review(passed) {
      if (order.state !== 3) throw new Refusal('该工单不在待审核')
      // Only faults are rated.
      if (!passed) back()
      else if (order.reportType === 5) moveOn(order, '待审核', '待评分')
      else end()
    },
    askDelay(delay) {
      moveOn(order, '待审核', '待用户审核')
      // This state goes on after `moveOn`, so that it is the one that stays: `answerDelay` accepts
      // only an order that bears it.
      Object.assign(order, delay, { workFlowState: '延期待审核' })
    },
    answerDelay(agreed) {
      if (order.workFlowState !== '延期待审核') throw new Refusal('该工单没有待审核的延期申请')
      // The order goes back to work whichever way the answer falls; only a refusal writes
      // `noDelay` over the request.
      back()
      if (!agreed) Object.assign(order, noDelay)
    },
  }
}

/** An order of either work flow; those of other types have numbers of their own. */
function stepsFor(type: number, { workNo }: Call['params']): OrderSteps {
  // Number and type must both match. Otherwise the search goes on in the earlier flow, which
  // refuses what it cannot find either. `legacySteps` makes its own check for orders that are
  // over.
  const order = workOrders.value.find((other) => other.workNo === workNo && other.reportType === type)
  if (!order) return legacySteps(findLegacyOrder(workNo, type))
  refuseWhenOver(order)
  return stepsOfToday(order)
}

/**
 * Takes true and 'true' alike; other values, such as 1 or a missing one, mean no.
 */
const isTrue = (value: unknown) => String(value) === 'true'

const handlingFields = [
  'handleDate',
  'handlePerson',
  'handlePersonPhone',
  'reason',
  'handleMethod',
  'handleDetail',
  'handleDescription',
]

/** What was sent of it; the server knows when it came, and from whom. */
function handlingOf({ params, user }: Call): Handling {
  // The list of names keeps other parameters, such as `workNo` and `action`, from being written
  // into the order. Empty values are dropped, so that they do not blank out the defaults below.
  const sent = Object.entries(params).filter(([name, value]) => value && handlingFields.includes(name))
  const known = { handleDate: timeText(), handlePerson: user.name, handlePersonPhone: user.phone }
  // What was sent wins: a request with its own `handlePerson` keeps it, and one without gets the
  // user's name.
  return { ...known, ...Object.fromEntries(sent) }
}

const personOf = (id: unknown) => {
  if (!id) throw new Refusal('缺少审核人')
  return String(id)
}

const finish =
  (type: number): Handler =>
  (call) => {
    const steps = stepsFor(type, call.params)
    steps.finish(handlingOf(call))
    return { id: steps.photosId }
  }

/** Anomalies and faults are handled alike. */
const faultServices = (path: string, type: number): Handlers => ({
  [`${path}/startProcess`]: takes.get(({ params }) => stepsFor(type, params).start()),
  [`${path}/processCompleted`]: takes.get(finish(type)),
  // Whoever files a review may do so in somebody else's name: some are filed by themselves.
  [`${path}/review`]: takes.get(({ params }) =>
    stepsFor(type, params).review(isTrue(params.action), String(params.step ?? ''), personOf(params.userId)),
  ),
  [`${path}/delayApply`]: takes.get(({ params }) => {
    const { delayDate = '', delayReason = '', delayDescription = '' } = params
    const steps = stepsFor(type, params)
    steps.askDelay({ delayDate, delayReason, delayDescription })
    return { id: steps.photosId }
  }),
  [`${path}/delayReview`]: takes.get(({ params }) => {
    // Only checks that a reviewer was named; the answer does not depend on who it is.
    personOf(params.delayReviewPersonID)
    stepsFor(type, params).answerDelay(isTrue(params.action))
  }),
})

/** Of the earlier work flow only: today's are moved on by their state. */
const moveServices = (path: string, type: number): Handlers => ({
  [`${path}/handle`]: takes.get((call) => {
    const steps = legacySteps(findLegacyOrder(call.params.workNo, type))
    // This must come before the cancelling: it files the handling and sets a state that `cancel`
    // then replaces. The other way round, a move that was turned down would end up waiting for
    // review.
    steps.finish(handlingOf(call))
    if (!isTrue(call.params.action)) steps.cancel()
    return { id: steps.photosId }
  }),
  [`${path}/review`]: takes.get(({ params }) => {
    const steps = legacySteps(findLegacyOrder(params.workNo, type))
    steps.review(isTrue(params.action), String(params.step ?? ''), personOf(params.reviewPersonId))
  }),
})

export const orderStepServices: Handlers = {
  ...moveServices('/iot/deviceMove', 1),
  ...moveServices('/iot/deviceTakeDown', 2),
  ...faultServices('/iot/dataError', 4),
  ...faultServices('/iot/deviceError', 5),
  '/iot/assistApply/process': takes.get(({ params }) => {
    const steps = stepsFor(3, params)
    // Anything but true turns the request for help down, which cancels the order.
    if (isTrue(params.action)) steps.start()
    else steps.cancel()
  }),
  '/iot/assistApply/processCompleted': takes.get(finish(3)),
}
