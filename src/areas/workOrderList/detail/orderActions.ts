import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { HandledOrder } from '../handling/fileHandling'
import type { DeviceWorkOrder, OrderType } from '@/net/deviceIotService'
import { openScreen } from '@/shell/navigation'
import { remark } from '../parts/remark'
import { answerDelay, answerHelp, completeHelp, startAnomaly } from '../parts/requestsByWorkNo'
import { hasOpinion, useOrderSteps } from '../parts/useOrderSteps'
import { handleDevice, type Confirmation } from './actions/handleDevice'
import { sayOpinion } from './actions/moveOrder'
import { atMaintainer } from './actions/nextSteps'
import { reviewOrder } from './actions/reviewOrder'
import type { OrderPage } from './orderPage'

const starts: Partial<Record<OrderType, (order: DeviceWorkOrder, agree: boolean) => Promise<unknown>>> = {
  3: answerHelp,
  4: startAnomaly,
  async 5({ orderSeq }) {
    await deviceIotFacade.startProcessDeviceError({ orderSeq, ...atMaintainer }, {})
    remark({ orderSeq, description: '开始处理' })
  },
}

const isError = ({ reportType }: DeviceWorkOrder) => reportType === 4 || reportType === 5

/** What runs behind the buttons of an order. Call it in the screen's set-up. */
export function useOrderActions(page: () => OrderPage) {
  const actions = useOrderSteps()
  const { act, start, handle, storePhotos, review } = actions

  return {
    /** "开始处理", or "拒绝处理" of a request for help. */
    startProcessDeviceError: (agree: boolean) =>
      act(async () => {
        const { orderData } = page()
        const send = starts[orderData.reportType]
        if (send) await start(() => send(orderData, agree))
      }),

    /** Done or called off. With an answer it is the user who says whether the device was moved or removed. */
    handleDone: (done: boolean, answer?: Confirmation) =>
      act(async () => {
        const { orderData, answers } = page()
        const { reportType, workNo } = orderData
        if (reportType === 1 || reportType === 2) return handleDevice(actions, page(), reportType, done, answer)
        if (isError(orderData)) {
          return openScreen('handleDone', {
            query: { reportType: reportType as HandledOrder['reportType'], workNo, isOverdue: false, orderData },
          })
        }
        if (reportType !== 3) return
        const { imgList } = answers.uploadPicData
        const id = await handle(
          async () => (await completeHelp(orderData, answers.formAssistApply))?.id,
          imgList.length,
        )
        if (id) await storePhotos(id, { assistApply_processCompleted: imgList })
      }),

    orderReview: (approve: boolean) => act(() => reviewOrder(actions, page(), approve)),

    /** The answer to who asked for more time. */
    delayReview: (agree: boolean) =>
      act(async () => {
        const {
          orderData,
          answers: { refuseOponion },
        } = page()
        const { reportType, workNo } = orderData
        if (!isError(orderData) || !hasOpinion(refuseOponion)) return
        await review(
          () => answerDelay(orderData, agree),
          () => sayOpinion({ workNo }, refuseOponion),
          {
            why: reportType === 5,
            decision: agree ? 'more time' : 'no more time',
          },
        )
      }),

    /** "申请下线": raises a take-down from this order. */
    createOrder: (type: 2) =>
      act(() => {
        const { orderData, facilityInfo } = page()
        const {
          orderSeq,
          imei,
          content: { facilityName: name, facilityOldName: oldName },
        } = orderData
        const facility = { ...(facilityInfo ?? { imei, name, oldName }), tag: '申请下线' as const, _relate: orderSeq }
        return openScreen('orderCreate', { query: { type, facilityInfo: facility, orderData } })
      }),
  }
}
