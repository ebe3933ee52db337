import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder, HandlingRecord, OrderReport } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { outdated, readNow } from '@/net/presentRecord'
import { createSteps, tooLate } from '@/net/steps'
import { eventBus } from '@/shell/eventBus'
import '../busEvents'
import { askLegacyOrder } from '../legacy/askLegacyOrder'
import { askOrder, isUnderWay } from '../parts/askOrder'
import { remark } from '../parts/remark'
import { kept } from '../parts/useOrderSteps'
import { handledAs, legacyPhotoKinds, photoKinds, type PhotoKind } from '../vocabulary'
import { remarkOverdue, type OrderAtWork, type PhotosOwner } from './orderAtWork'

export interface HandledOrder extends OrderAtWork {
  /** Read for faults. Those of the earlier work flow have no `orderSeq`. */
  orderData?: Partial<Pick<DeviceWorkOrder, 'orderSeq' | 'type' | 'reportDate' | 'imei'>>
}

/** Who looks at a repair next. */
const subState = '待用户审核'

/** In front of a repair: a colleague may have brought the order on while this one was being written. */
export async function confirmAtWork({ workNo, orderData = {} }: HandledOrder) {
  const { orderSeq, reportDate } = orderData
  const ask = async (): Promise<{ state?: number } | undefined> =>
    orderSeq ? askOrder(orderData) : askLegacyOrder({ workNo, reportDate })
  if (!isUnderWay(await readNow(ask, '工单'))) throw outdated('工单')
}

/** Where an order's page looks for the photos of its handling, once the server has kept this record of it. */
async function findFiled({ reportType, workNo, orderData = {} }: HandledOrder, record: HandlingRecord) {
  const { orderSeq, reportDate } = orderData
  const isFiled = (state?: number, { handleDate, handleDescription }: OrderReport = {}) =>
    state === 3 && handleDate === record.handleDate && handleDescription === record.handleDescription
  if (orderSeq) {
    const order = await askOrder(orderData)
    return isFiled(order?.state, order?.content) ? photosOf(orderSeq, photoKinds[reportType]) : undefined
  }
  const order = await askLegacyOrder({ workNo, reportDate })
  return order && isFiled(order.state, order) ? photosOf(order.id, legacyPhotoKinds[reportType]) : undefined
}

const photosOf = (bizId: Id, kinds: PhotoKind[]): PhotosOwner => ({ bizId, bizType: handledAs(kinds) })

/** Faults of today are handled by moving them on to their review. */
function todaysFault(orderSeq: Id, orderData: HandledOrder['orderData']) {
  const tried: HandlingRecord[] = []
  return {
    async run(record: HandlingRecord) {
      tried.push(record)
      const moved = await deviceIotFacade.startProcessDeviceError({ orderSeq, state: '待审核', subState }, record)
      kept(moved?.orderSeq)
      return photosOf(orderSeq, photoKinds[5])
    },
    /** As long as nobody has judged it, and no colleague's record has taken its place. */
    async update(record: HandlingRecord) {
      const { content } = await readNow(() => askOrder({ ...orderData, orderSeq }), '工单')
      const isOwn = tried.some(({ handleDescription }) => handleDescription === content.handleDescription)
      if (content._subState !== subState || !isOwn) throw outdated('工单')
      tried.push(record)
      await deviceIotFacade.deviceUpdateContent({ orderSeq }, record)
    },
  }
}

const byWorkNo = (reportType: 4 | 5) => ({
  async run(record: HandlingRecord) {
    const isAnomaly = reportType === 4
    const { dataErrorProcessCompleted, deviceErrorProcessCompleted } = deviceIotFacade
    const filed = await (isAnomaly ? dataErrorProcessCompleted : deviceErrorProcessCompleted)(record)
    return { bizId: kept(filed?.id), bizType: handledAs(legacyPhotoKinds[reportType]) }
  },
  update: tooLate,
})

/** Files what was done about an order. */
export function createHandlingSaver(order: HandledOrder) {
  const { reportType, orderData: { orderSeq } = {} } = order
  const isTodaysFault = reportType === 5 && orderSeq
  const { run, update } = isTodaysFault ? todaysFault(orderSeq, order.orderData) : byWorkNo(reportType)
  const steps = createSteps()

  return {
    steps,
    /** Known before it is filed: then the photos go first, since nobody can add any to what waits for its review. */
    photosOwner: isTodaysFault ? photosOf(orderSeq, photoKinds[5]) : undefined,

    /** Answers where its photos belong. `first` is what has to go before the record, and belongs to it. */
    async save(record: HandlingRecord, entered?: object, first?: () => Promise<unknown>): Promise<PhotosOwner> {
      const owner = await steps.take('record', {
        entered,
        async run() {
          await first?.()
          return run(record)
        },
        find: () => findFiled(order, record),
        update: () => update(record),
      })
      await steps.take('companions', async () => {
        // Whoever steps back to the order must not be offered to handle it once more.
        if (orderSeq) eventBus.emit('order-changed', { orderSeq, state: 3, subState })
        else eventBus.emit('legacy-order-handled')
        if (isTodaysFault) remark({ orderSeq, description: '处理完成' })
        remarkOverdue(order)
      })
      return owner
    },
  }
}
