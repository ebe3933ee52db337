import { isLike, type Like } from '@/components/workflow/rights'
import type { DeviceWorkOrder, OrderType } from '@/net/deviceIotService'

/** What can be done about orders of both work flows. With false it is turned down, or did not come about. */
export interface OrderActions {
  startProcessDeviceError: (agree: boolean) => unknown
  handleDone: (done: boolean) => unknown
  orderReview: (approve: boolean) => unknown
  delayReview: (agree: boolean) => unknown
  createOrder: (type: 2) => unknown
}

export interface OrderButton<D = OrderActions> {
  text: string
  refusal?: boolean
  press: (actions: D) => unknown
}

/** Which buttons stand below orders that are like this. */
export type ButtonGroup<R extends object, D = OrderActions> = [when: Like<R>, buttons: OrderButton<D>[]]

type Choice<D> = (actions: D, agreed: boolean) => unknown

export const agree = <D = OrderActions>(text: string, action: Choice<D>): OrderButton<D> => ({
  text,
  press: (actions) => action(actions, true),
})

export const choice = <D = OrderActions>(yes: string, no: string, action: Choice<D>): OrderButton<D>[] => [
  agree(yes, action),
  { text: no, refusal: true, press: (actions) => action(actions, false) },
]

const start: Choice<OrderActions> = (actions, agreed) => actions.startProcessDeviceError(agreed)
const handle: Choice<OrderActions> = (actions, done) => actions.handleDone(done)
const review: Choice<OrderActions> = (actions, approved) => actions.orderReview(approved)
const answerDelay: Choice<OrderActions> = (actions, agreed) => actions.delayReview(agreed)

export const takeOffLine = agree('申请下线', (actions) => actions.createOrder(2))
export const repaired = [agree('处理完成', handle), takeOffLine]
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
