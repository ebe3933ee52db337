import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder } from '@/net/deviceIotService'
import { changed } from '@/net/steps'
import { readOrder } from './readOrder'

/** The device's orders as the server has them now, from this time on, the newest first. */
export async function askOrders(imei = '', dateStart?: string): Promise<DeviceWorkOrder[]> {
  const { records } = await deviceIotFacade.getOrderListByImei({ imei, dateStart, pageNumber: 1, pageSize: 100 })
  return records.flatMap((order) => readOrder(order) ?? [])
}

/** The order as the server has it now. No request gives one alone, so it is looked for among its device's. */
export const askOrder = async ({ orderSeq, imei, reportDate }: Partial<DeviceWorkOrder>) =>
  (await askOrders(imei, reportDate && `${reportDate.slice(0, 10)} 00:00:00`)).find(
    (other) => other.orderSeq === orderSeq,
  )

/** Finds out after a lost answer whether a step has made an order so. To be called before the step. */
export const hasBecome = (order: DeviceWorkOrder, isSo: (order: DeviceWorkOrder) => boolean) =>
  changed({ ...order, content: { ...order.content } }, () => askOrder(order), isSo)

/** What a review makes of an order that it sends back, and an answer to who asked for more time. */
export const isAtWork = ({ state }: { state?: number }) => state === 2

/** What is left of a request for more time tells how it was answered. */
export const hasAnsweredDelay = (agreed: boolean) => (order: { state?: number; delayReason?: string }) =>
  isAtWork(order) && Boolean(order.delayReason) === agreed

/** What somebody decides about: all that an order says but its rating, which comes last. */
export function judged({ state, workFlowState, delayDate, delayReason, delayDescription, content }: DeviceWorkOrder) {
  const report = { ...content, score: undefined, mark1: undefined, mark2: undefined }
  return { state, workFlowState, delayDate, delayReason, delayDescription, report }
}
