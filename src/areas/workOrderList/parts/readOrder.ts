import type { DeviceWorkOrder, MovePlan, OrderContent, UpkeepChecks } from '@/net/deviceIotService'
import { asRecord } from './asRecord'

/** An order as it came from the server, or from a list: parts of it may still be JSON text. */
export function readOrder(orderData: DeviceWorkOrder | string | undefined): DeviceWorkOrder | undefined {
  const order = asRecord(orderData)
  if (!order) return undefined
  const content = asRecord<OrderContent>(order.content) ?? {}
  return { ...order, content: { ...content, json: asRecord<MovePlan | UpkeepChecks>(content.json) } }
}
