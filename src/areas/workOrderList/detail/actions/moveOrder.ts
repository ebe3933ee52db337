import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { OrderContent, OrderMove } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { opinionText } from '../../parts/useOrderSteps'
import { completed, unhandled, type Step } from './nextSteps'

/** Moves an order on, with what changes in its content. Answers the order as it is then. */
export const moveOrder = (orderSeq: Id, step: Step & Pick<OrderMove, '_cancel'>, content: OrderContent = {}) =>
  deviceIotFacade.startProcessDeviceTurn({ orderSeq, ...step }, content)

/** What somebody thinks of an order, by whichever of its numbers. */
export const sayOpinion = (order: { orderSeq: Id } | { workNo: Id }, opinion: string) =>
  deviceIotFacade.addWorkFlowComment({ ...order, description: opinionText(opinion) })

/** For what goes along with a step that has been stored: nobody waits for it, or hears when it fails. */
const alongside = (work: Promise<unknown>) => void work.catch(() => {})

/** What becomes of the fault from which a take-down was raised. */
export const related = {
  /** The device is gone, and the fault with it. */
  end(orderSeq: Id, finishiTime: string) {
    alongside(deviceIotFacade.deviceUpdateContent({ orderSeq }, { score: 5 }))
    alongside(moveOrder(orderSeq, completed, { finishiTime }))
  },
  /** The device stays, and has to be mended. */
  reopen: (orderSeq: Id) => alongside(moveOrder(orderSeq, unhandled)),
}
