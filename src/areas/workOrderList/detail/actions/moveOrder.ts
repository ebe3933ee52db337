import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder, OrderContent, OrderMove } from '@/net/deviceIotService'
import { isUnanswered } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { takeStep } from '@/net/steps'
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
 * Tells the fault from which a take-down was raised how that ends. It waits for this, and nobody has a button for it
 * meanwhile. So this goes before the step that closes the take-down: when either fails, that one still has its button.
 */
function release(
  { imei, content }: DeviceWorkOrder,
  waits: (fault: DeviceWorkOrder) => boolean,
  tell: (fault: Id) => Promise<unknown>,
) {
  const orderSeq = content._relate!
  const ask = () => askOrder({ orderSeq, imei })
  return takeStep({
    async run() {
      const fault = await ask()
      // A try before this one may have told it, and it has gone on since.
      if (fault && !waits(fault)) return true
      await tell(orderSeq).catch((error) => {
        // A fault that is no longer there keeps no take-down open.
        if (fault || isUnanswered(error)) throw error
      })
      return true
    },
    async find() {
      const fault = await ask()
      return (fault && !waits(fault)) || undefined
    },
  })
}

export const related = {
  /** The device is gone, and the fault with it. */
  end: (takeDown: DeviceWorkOrder, finishiTime: string) =>
    release(
      takeDown,
      ({ state }) => state < 4,
      async (orderSeq) => {
        await deviceIotFacade.deviceUpdateContent({ orderSeq }, { score: 5 })
        await moveOrder(orderSeq, completed, { finishiTime })
      },
    ),
  /** The device stays, and has to be mended. */
  reopen: (takeDown: DeviceWorkOrder) =>
    release(takeDown, isAt(suspended), (orderSeq) => moveOrder(orderSeq, unhandled)),
}
