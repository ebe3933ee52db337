import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder, HandlingRecord } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { eventBus } from '@/shell/eventBus'
import '../busEvents'
import { remark } from '../parts/remark'
import { remarkOverdue, type OrderAtWork, type PhotosOwner } from './orderAtWork'

export interface HandledOrder extends OrderAtWork {
  /** Read for faults. Those of the earlier work flow have no `orderSeq`. */
  orderData?: Partial<Pick<DeviceWorkOrder, 'orderSeq' | 'type' | 'reportDate' | 'imei'>>
}

/** Who looks at a repair next. */
const subState = '待用户审核'

/** Files what was done about an order. Answers where its photos belong; without that the server has kept nothing. */
export async function fileHandling(order: HandledOrder, record: HandlingRecord): Promise<PhotosOwner | undefined> {
  const { bizId, bizType } = await file(order, record)
  if (!bizId) return undefined
  // Whoever steps back to the order must not be offered to handle it once more.
  const { orderSeq } = order.orderData ?? {}
  if (orderSeq) eventBus.emit('order-changed', { orderSeq, state: 3, subState })
  else eventBus.emit('legacy-order-handled')
  remarkOverdue(order)
  return { bizId, bizType }
}

async function file({ reportType, orderData }: HandledOrder, record: HandlingRecord) {
  const { orderSeq } = orderData ?? {}
  if (reportType === 5 && orderSeq) {
    return { bizId: await moveOn(orderSeq, record), bizType: 'deviceError_processCompleted_gz' }
  }
  const [send, bizType] =
    reportType === 4
      ? [deviceIotFacade.dataErrorProcessCompleted, 'dataError_processCompleted']
      : [deviceIotFacade.deviceErrorProcessCompleted, 'deviceError_processCompleted']
  return { bizId: (await send(record))?.id, bizType }
}

/** Faults of today are handled by moving them on to their review. */
async function moveOn(orderSeq: Id, record: HandlingRecord) {
  const moved = await deviceIotFacade.startProcessDeviceError({ orderSeq, state: '待审核', subState }, record)
  if (!moved?.orderSeq) return undefined
  remark({ orderSeq, description: '处理完成' })
  return moved.orderSeq
}
