import { storePhotoGroups } from '@/components/photos/storePhotoGroups'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder } from '@/net/deviceIotService'
import type { KeptStep } from '@/net/steps'
import { openScreen } from '@/shell/navigation'
import type { HandledOrder } from '../handling/fileHandling'
import type { PhotosOwner } from '../handling/orderAtWork'
import { hasAnsweredDelay, hasBecome } from '../parts/askOrder'
import { remark } from '../parts/remark'
import { answerDelay, answerHelp, completeHelp, startAnomaly } from '../parts/requestsByWorkNo'
import { handling, hasOpinion, kept, reviewing, starting, useOrderSteps, type Work } from '../parts/useOrderSteps'
import { handledAs, photoKinds } from '../vocabulary'
import { handleDevice, type Confirmation } from './actions/handleDevice'
import { isAt } from './actions/moveOrder'
import { atMaintainer } from './actions/nextSteps'
import { reviewOrder } from './actions/reviewOrder'
import { sayOpinion } from './actions/sayOpinion'
import type { Answers, OrderPage } from './orderPage'

const isError = ({ reportType }: DeviceWorkOrder) => reportType === 4 || reportType === 5

/** Faults are moved on by the app itself, which says so in their trail. The other services know what comes next. */
function startOf(order: DeviceWorkOrder, agree: boolean): Pick<Work<unknown>, 'step' | 'then'> | undefined {
  const { reportType, orderSeq } = order
  // Help that is refused is over.
  const find = hasBecome(order, ({ state }) => state === (agree ? 2 : 5))
  if (reportType === 3) return { step: { run: () => answerHelp(order, agree), find } }
  if (reportType === 4) return { step: { run: () => startAnomaly(order), find } }
  if (reportType !== 5) return undefined
  return {
    step: {
      run: () => deviceIotFacade.startProcessDeviceError({ orderSeq, ...atMaintainer }, {}),
      find: hasBecome(order, isAt(atMaintainer)),
    },
    then: async () => remark({ orderSeq, description: '开始处理' }),
  }
}

/** Help is done. Its photos belong to the number that this answers. */
function completionOf(order: DeviceWorkOrder, given: Answers['formAssistApply']): KeptStep<PhotosOwner> {
  const { orderSeq } = order
  const isDone = hasBecome(
    order,
    ({ state, content }) => state === 4 && (content.handleDescription ?? '') === given.handleDescription,
  )
  return {
    async run() {
      const filed = await completeHelp(order, given)
      return { bizId: kept(filed?.id), bizType: 'assistApply_processCompleted' }
    },
    // Where the order's page looks for them, when the number did not come.
    find: async () => (await isDone()) && { bizId: orderSeq, bizType: handledAs(photoKinds[3]) },
  }
}

/** What runs behind the buttons of an order. Call it in the set-up of its page. */
export function useOrderActions(page: () => OrderPage) {
  const actions = useOrderSteps(page().steps)
  const { act, complete, isUnfinished, allow } = actions

  return {
    isUnfinished,
    allow,

    /** "开始处理", or "拒绝处理" of a request for help. */
    startProcessDeviceError: (agree: boolean) =>
      act(async () => {
        const start = startOf(page().orderData, agree)
        if (start) await complete({ name: `start ${agree}`, ...start }, starting)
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
        const { imgList: photos } = answers.uploadPicData
        const step = completionOf(orderData, { ...answers.formAssistApply })
        const then = (owner: PhotosOwner) => storePhotoGroups('iot', [{ ...owner, photos }])
        await complete({ name: 'helped', step, then }, handling(photos.length))
      }),

    orderReview: (approve: boolean) => act(() => reviewOrder(actions, page(), approve)),

    /** The answer to who asked for more time. */
    delayReview: (agree: boolean) =>
      act(async () => {
        const {
          orderData,
          answers: { refuseOponion },
        } = page()
        if (!isError(orderData) || !hasOpinion(refuseOponion)) return
        const step = { run: () => answerDelay(orderData, agree), find: hasBecome(orderData, hasAnsweredDelay(agree)) }
        const then = () => actions.steps.take('opinion', sayOpinion(orderData, refuseOponion, 'workNo'))
        await complete({ name: `more time ${agree}`, step, then }, reviewing(orderData.reportType === 5))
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
