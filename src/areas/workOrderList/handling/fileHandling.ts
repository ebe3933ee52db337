import { createSaver } from '@/net/createSaver'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder, HandlingRecord } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { eventBus } from '@/shell/eventBus'
import '../busEvents'
import { askOrder } from '../parts/askOrder'
import { remark } from '../parts/remark'
import { remarkOverdue, type OrderAtWork, type PhotosOwner } from './orderAtWork'

export interface HandledOrder extends OrderAtWork {
  /** Read for faults. Those of the earlier work flow have no `orderSeq`. */
  orderData?: Partial<Pick<DeviceWorkOrder, 'orderSeq' | 'type' | 'reportDate' | 'imei'>>
}

/** Who looks at a repair next. */
const subState = '待用户审核'

/** Files what was done about an order. Answers where its photos belong; without that the server has kept nothing. */
export function createHandlingSaver(order: HandledOrder) {
  const { orderSeq } = order.orderData ?? {}
  const { bizType, ...options } = order.reportType === 5 && orderSeq ? todaysFault(order, orderSeq) : byWorkNo(order)
  const saver = createSaver<HandlingRecord, Id>(options)

  return {
    unsure: saver.unsure,
    async save(record: HandlingRecord, entered?: object): Promise<PhotosOwner | undefined> {
      const bizId = await saver.save(record, entered)
      if (!bizId) return undefined
      // Whoever steps back to the order must not be offered to handle it once more.
      if (orderSeq) eventBus.emit('order-changed', { orderSeq, state: 3, subState })
      else eventBus.emit('legacy-order-handled')
      remarkOverdue(order)
      return { bizId, bizType }
    },
  }
}

/** Faults of today are handled by moving them on to their review. */
function todaysFault({ orderData }: HandledOrder, orderSeq: Id) {
  async function save(record: HandlingRecord) {
    const moved = await deviceIotFacade.startProcessDeviceError({ orderSeq, state: '待审核', subState }, record)
    return moved?.orderSeq && handled()
  }
  function handled() {
    remark({ orderSeq, description: '处理完成' })
    return orderSeq
  }
  async function find({ handleDate, handleDescription }: HandlingRecord) {
    const { content } = (await askOrder(orderData!)) ?? {}
    const isFiled = content?.handleDate === handleDate && content.handleDescription === handleDescription
    return isFiled ? handled() : undefined
  }
  return { save, find, update: save, bizType: 'deviceError_processCompleted_gz' }
}

function byWorkNo({ reportType }: HandledOrder) {
  const [send, bizType] =
    reportType === 4
      ? [deviceIotFacade.dataErrorProcessCompleted, 'dataError_processCompleted']
      : [deviceIotFacade.deviceErrorProcessCompleted, 'deviceError_processCompleted']
  return { save: async (record: HandlingRecord) => (await send(record))?.id, bizType }
}
