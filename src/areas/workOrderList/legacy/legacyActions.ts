import { isBlank } from '@/components/form/formRows'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import { askFor } from '@/components/workflow/useActions'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import { openScreen } from '@/shell/navigation'
import type { OrderActions } from '../parts/orderButtons'
import {
  answerDelay,
  answerHelp,
  completeHelp,
  reviewError,
  startAnomaly,
  userId,
  userRoles,
} from '../parts/requestsByWorkNo'
import { hasOpinion, opinionText, useOrderSteps } from '../parts/useOrderSteps'
import { legacyPhotoKinds, reviewStep, type ListedLegacyOrder } from '../vocabulary'

/** What the user fills in before pressing a button. Leaving the screen begins it anew. */
export const emptyAnswers = () => ({
  photos: [] as PickedPhoto[],
  /** "YYYY-MM-DD HH:mm", or empty. */
  handleDate: '',
  handleDescription: '',
  opinion: '',
})
export type LegacyAnswers = ReturnType<typeof emptyAnswers>

const handledAs = ({ reportType }: ListedLegacyOrder) =>
  legacyPhotoKinds[reportType!].find(({ imgType }) => imgType === 'handle')!.bizType

function startOrder(order: ListedLegacyOrder, agree: boolean) {
  if (order.reportType === 3) return answerHelp(order, agree)
  if (order.reportType === 4) return startAnomaly(order)
  return deviceIotFacade.startProcessDeviceErrorOld({ workNo: order.workNo, handlePersonId: userId() })
}

/** What is still missing before a move or a take-down is done, or called off. */
function missing(done: boolean, { photos, handleDescription }: LegacyAnswers) {
  if (done) return photos.length ? undefined : '请选择现场图片'
  return isBlank(handleDescription) ? '请填写取消原因' : undefined
}

function finishMove({ reportType, workNo }: ListedLegacyOrder, done: boolean, { handleDescription }: LegacyAnswers) {
  const handle = reportType === 1 ? deviceIotFacade.handleDeviceMove : deviceIotFacade.handleDeviceTakeDown
  return handle({ workNo, action: done, handlePersonId: userId(), ...(!done && { handleDescription }) })
}

function reviewMove({ reportType, workNo }: ListedLegacyOrder, action: boolean) {
  const review = reportType === 1 ? deviceIotFacade.reviewDeviceMove : deviceIotFacade.reviewDeviceTakeDown
  return review({ workNo, action, step: reviewStep(userRoles()), reviewPersonId: userId() })
}

export const addComment = ({ workNo }: ListedLegacyOrder, description: string) =>
  deviceIotFacade.addWorkFlowCommentOld({ workNo, description, commentatorId: userId() })

/** What runs behind the buttons. The server decides in which state each leaves the order. */
export function useLegacyActions(order: ListedLegacyOrder, answers: LegacyAnswers): Omit<OrderActions, 'createOrder'> {
  const { act, start, handle, storePhotos, review } = useOrderSteps()
  const { reportType, workNo, state } = order
  const isMove = reportType === 1 || reportType === 2
  const sayOpinion = () => addComment(order, opinionText(answers.opinion))

  return {
    startProcessDeviceError: (agree) => act(() => start(() => startOrder(order, agree))),

    handleDone: (done) =>
      act(async () => {
        if (reportType === 4 || reportType === 5) {
          // Only the operations unit finishes what is overdue.
          return openScreen('handleDone', { query: { reportType, workNo, isOverdue: state === 1, orderData: order } })
        }
        const fault = isMove && missing(done, answers)
        if (fault) return askFor(fault)
        const send = () => (isMove ? finishMove(order, done, answers) : completeHelp(order, answers))
        const id = await handle(async () => (await send())?.id, answers.photos.length)
        if (id) await storePhotos(id, { [handledAs(order)]: answers.photos })
      }),

    orderReview: (approve) =>
      act(async () => {
        if (!approve && !hasOpinion(answers.opinion)) return
        const send = () => (isMove ? reviewMove(order, approve) : reviewError(order, approve))
        await review(send, approve ? undefined : sayOpinion, { decision: `${approve}`, why: reportType !== 5 })
      }),

    delayReview: (agree) =>
      act(async () => {
        if (!hasOpinion(answers.opinion)) return
        await review(() => answerDelay(order, agree), sayOpinion, { decision: `${agree}`, why: reportType === 5 })
      }),
  }
}
