import { isLike, type Like } from '@/components/orders/rights'
import type { DeviceWorkOrder, OrderType } from '@/net/deviceIotService'

/** What can be done about orders of both work flows. With false it is turned down, or did not come about. */
export interface OrderDeeds {
  startProcessDeviceError: (agree: boolean) => unknown
  handleDone: (done: boolean) => unknown
  orderReview: (approve: boolean) => unknown
  delayReview: (agree: boolean) => unknown
  createOrder: (type: 2) => unknown
}

export interface OrderButton<D = OrderDeeds> {
  text: string
  refusal?: boolean
  press: (deeds: D) => unknown
}

/** Which buttons stand below orders that are like this. */
export type ButtonGroup<R extends object, D = OrderDeeds> = [when: Like<R>, buttons: OrderButton<D>[]]

type Choice<D> = (deeds: D, agreed: boolean) => unknown

export const agree = <D = OrderDeeds>(text: string, deed: Choice<D>): OrderButton<D> => ({
  text,
  press: (deeds) => deed(deeds, true),
})

export const choice = <D = OrderDeeds>(yes: string, no: string, deed: Choice<D>): OrderButton<D>[] => [
  agree(yes, deed),
  { text: no, refusal: true, press: (deeds) => deed(deeds, false) },
]

const start: Choice<OrderDeeds> = (deeds, agreed) => deeds.startProcessDeviceError(agreed)
const handle: Choice<OrderDeeds> = (deeds, done) => deeds.handleDone(done)
const review: Choice<OrderDeeds> = (deeds, approved) => deeds.orderReview(approved)
const answerDelay: Choice<OrderDeeds> = (deeds, agreed) => deeds.delayReview(agreed)

export const repaired = [agree('处理完成', handle), agree('申请下线', (deeds) => deeds.createOrder(2))]
export const reviewed = choice('审核通过', '工单退回', review)

interface Stage {
  state: DeviceWorkOrder['state']
  reportType: OrderType
  workFlowState: string
}

/** What both work flows offer alike. Each has further groups of its own, which stand below these. */
export const commonGroups: ButtonGroup<Stage>[] = [
  [{ state: 0, reportType: 3 }, choice('开始处理', '拒绝处理', start)],
  [{ state: 0, reportType: [4, 5] }, [agree('开始处理', start)]],
  [{ state: 2, reportType: 1 }, choice('迁移完成', '取消迁移', handle)],
  [{ state: 2, reportType: 2 }, choice('拆除完成', '取消拆除', handle)],
  [{ state: 2, reportType: 3 }, [agree('处理完成', handle)]],
  [{ state: 2, reportType: [4, 5] }, repaired],
  [{ state: 3, reportType: [4, 5], workFlowState: '延期待审核' }, choice('同意延期', '拒绝延期', answerDelay)],
  [{ state: 3, reportType: 1 }, choice('同意迁移', '拒绝迁移', review)],
  [{ state: 3, reportType: 2 }, choice('同意拆除', '拒绝拆除', review)],
]

/** Several groups may apply at once. */
export const buttonsOf = <R extends object, D>(groups: ButtonGroup<R, D>[], order: R): OrderButton<D>[][] =>
  groups.filter(([when]) => isLike(order, when)).map(([, buttons]) => buttons)
