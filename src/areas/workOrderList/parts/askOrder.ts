import dayjs from 'dayjs'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder } from '@/net/deviceIotService'
import { changed } from '@/net/steps'
import { readOrder } from './readOrder'

/** The device's orders as the server has them now, raised between these times, the newest first. */
export async function askOrders(imei = '', dateStart?: string, dateEnd?: string): Promise<DeviceWorkOrder[]> {
  const query = { imei, dateStart, dateEnd, pageNumber: 1, pageSize: 100 }
  const { records } = await deviceIotFacade.getOrderListByImei(query)
  return records.flatMap((order) => readOrder(order) ?? [])
}

/** When the server was told of an order that bears this time: what is filled in before midnight may come after it. */
export function daysAround(date: string) {
  const day = date.slice(0, 10)
  return [`${day} 00:00:00`, dayjs(day).add(1, 'day').format('YYYY-MM-DD 23:59:59')] as const
}

/** The order as the server has it now. No request gives one alone, so it is looked for among its device's. */
export async function askOrder({ orderSeq, imei, reportDate }: Partial<DeviceWorkOrder>) {
  const orders = await askOrders(imei, ...(reportDate ? daysAround(reportDate) : []))
  return orders.find((other) => other.orderSeq === orderSeq)
}

/** Finds out after a lost answer whether a step has made an order so. To be called before the step. */
export const hasBecome = (order: DeviceWorkOrder, isSo: (order: DeviceWorkOrder) => boolean) =>
  changed({ ...order, content: { ...order.content } }, () => askOrder(order), isSo)

/** What a review makes of an order that it sends back, and an answer to who asked for more time. */
export const isAtWork = ({ state }: { state?: number }) => state === 2

/** Whether an order that somebody has begun still waits for its repair. It may have become late meanwhile. */
export const isUnderWay = ({ state }: { state?: number }) => state === 1 || state === 2

/** What is left of a request for more time tells how it was answered. */
export const hasAnsweredDelay = (agreed: boolean) => (order: { state?: number; delayReason?: string }) =>
  isAtWork(order) && Boolean(order.delayReason) === agreed

/** What somebody decides about: all that an order says but its rating, which comes last. */
export function judged({ state, workFlowState, delayDate, delayReason, delayDescription, content }: DeviceWorkOrder) {
  const report = { ...content, score: undefined, mark1: undefined, mark2: undefined }
  // Its other words say the same as the state, and not always at the same moment. What is mended needs no more time.
  const wantsTime = workFlowState === '延期待审核' && content._subState !== '待评分'
  return { state, wantsTime, delayDate, delayReason, delayDescription, report }
}
