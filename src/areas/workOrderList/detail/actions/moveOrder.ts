import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder, OrderContent, OrderMove } from '@/net/deviceIotService'
import { isUnanswered } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { required } from '@/net/useRequest'
import { askOrder } from '../../parts/askOrder'
import { stateNames } from '../../vocabulary'
import { completed, suspended, unhandled, type Step } from './nextSteps'

/** Moves an order on, with what changes in its content. Answers the order as it is then. */
export const moveOrder = (orderSeq: Id, step: Step & Pick<OrderMove, '_cancel'>, content: OrderContent = {}) =>
  deviceIotFacade.startProcessDeviceTurn({ orderSeq, ...step }, content)

export const isAt =
  ({ state, subState }: Step) =>
  (order: DeviceWorkOrder) =>
    stateNames[order.state] === state && order.content._subState === subState

/**
 * Tells the fault from which a take-down was raised how that has ended. It waits for this, and nobody has a button for
 * it meanwhile: so what fails has to be repeated, unless the fault no longer waits.
 */
function release({ imei, content }: DeviceWorkOrder, tell: (fault: Id) => Promise<unknown>) {
  const fault = content._relate!
  const isFree = async () => !isAt(suspended)(await required(askOrder({ orderSeq: fault, imei })))
  return {
    async run() {
      try {
        await tell(fault)
      } catch (error) {
        if (isUnanswered(error) || !(await isFree())) throw error
      }
      return true
    },
    find: async () => (await isFree()) || undefined,
  }
}

export const related = {
  /** The device is gone, and the fault with it. */
  end: (takeDown: DeviceWorkOrder, finishiTime: string) =>
    release(takeDown, async (orderSeq) => {
      await deviceIotFacade.deviceUpdateContent({ orderSeq }, { score: 5 })
      await moveOrder(orderSeq, completed, { finishiTime })
    }),
  /** The device stays, and has to be mended. */
  reopen: (takeDown: DeviceWorkOrder) => release(takeDown, (orderSeq) => moveOrder(orderSeq, unhandled)),
}
