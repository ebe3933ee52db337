/*
 * Turns the buttons of an order of the earlier work flow into requests. Each action first checks
 * the answers where it needs any, then hands complete a named step: run sends the request, and
 * find looks up whether it took effect when the answer was lost. Whatever depends on that step,
 * such as storing photos or adding an opinion, goes into then. The order is read from the page and
 * is not changed here.
 */
import { isBlank } from '@/components/form/formRows'
import { storePhotoGroups } from '@/components/photos/storePhotoGroups'
import type { Comment } from '@/components/workflow/CommentTrail.vue'
import { askFor } from '@/components/workflow/useActions'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { Id } from '@/net/serviceTable'
import { openScreen } from '@/shell/navigation'
import { hasAnsweredDelay } from '../parts/askOrder'
import { commentStep } from '../parts/orderComments'
import {
  answerDelay,
  answerHelp,
  completeHelp,
  reviewError,
  startAnomaly,
  userId,
  userRoles,
} from '../parts/requestsByWorkNo'
import { handling, hasOpinion, kept, opinionText, reviewing, starting, useOrderSteps } from '../parts/useOrderSteps'
import { handledAs, legacyPhotoKinds, reviewStep, type ListedLegacyOrder } from '../vocabulary'
import { hasBecome } from './askLegacyOrder'
import type { LegacyAnswers, LegacyPage } from './legacyPage'

/**
 * Only help can be refused; for the other types agree makes no difference.
 */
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

/**
 * The reason is sent only when the work is called off: spreading false adds no field, so a text
 * left over from before stays behind when it is done.
 */
function finishMove({ reportType, workNo }: ListedLegacyOrder, done: boolean, { handleDescription }: LegacyAnswers) {
  // The method is called apart from deviceIotFacade, so it must not rely on this.
  const handle = reportType === 1 ? deviceIotFacade.handleDeviceMove : deviceIotFacade.handleDeviceTakeDown
  return handle({ workNo, action: done, handlePersonId: userId(), ...(!done && { handleDescription }) })
}

function reviewMove({ reportType, workNo }: ListedLegacyOrder, action: boolean) {
  const review = reportType === 1 ? deviceIotFacade.reviewDeviceMove : deviceIotFacade.reviewDeviceTakeDown
  // The step follows from the user's roles, not from the order.
  return review({ workNo, action, step: reviewStep(userRoles()), reviewPersonId: userId() })
}

export async function askComments({ workNo }: ListedLegacyOrder): Promise<Comment[]> {
  const found = await deviceIotFacade.getWorkFlowCommentByWorkNoOld({ workNo })
  // No answer at all counts as no comments.
  return (found ?? []).map(({ commentator, description }) => ({ name: commentator, text: description }))
}

export const addComment = ({ workNo }: ListedLegacyOrder, description: string) =>
  deviceIotFacade.addWorkFlowCommentOld({ workNo, description, commentatorId: userId() })

/** In which state a step leaves an order, and with which words. Only the server knows the rest. */
const isNow =
  (state: ListedLegacyOrder['state'], description?: string) =>
  (order: ListedLegacyOrder): boolean =>
    order.state === state && (description ?? order.handleDescription ?? '') === (order.handleDescription ?? '')

/** What runs behind the buttons. The server decides in which state each leaves the order. */
export function useLegacyActions(
  { order, answers, steps }: Pick<LegacyPage, 'order' | 'answers' | 'steps'>,
  /** What was said about it, as far as the page knows. */
  comments: () => Comment[] | undefined = () => undefined,
) {
  const { act, complete, isUnfinished, allow } = useOrderSteps(steps)
  // These two are read once, while order.state is read at each press, since the page may change
  // the order in place.
  const { reportType, workNo } = order
  const isMove = reportType === 1 || reportType === 2

  // The comments known before are read when the opinion is about to be sent, not when the actions
  // are set up. With ask they let the step compare what was there with what is there now.
  const sayOpinion = () =>
    steps.take(
      'opinion',
      commentStep(opinionText(answers.opinion), {
        before: comments(),
        ask: () => askComments(order),
        add: (text) => addComment(order, text),
      }),
    )

  return {
    isUnfinished,
    allow,

    startProcessDeviceError: (agree: boolean) =>
      act(() => {
        // Help that is refused is over.
        const step = { run: () => startOrder(order, agree), find: hasBecome(order, isNow(agree ? 2 : 5)) }
        // The answer is part of the name, so agreeing and refusing count as different steps.
        return complete({ name: `start ${agree}`, step }, starting)
      }),

    handleDone: (done: boolean) =>
      act(async () => {
        if (reportType === 4 || reportType === 5) {
          // Only the operations unit finishes what is overdue.
          const isOverdue = order.state === 1
          return openScreen('handleDone', { query: { reportType, workNo, isOverdue, orderData: order } })
        }
        // Help has nothing that must be filled in, so this is false for it.
        const fault = isMove && missing(done, answers)
        if (fault) return askFor(fault)
        const { photos, handleDescription } = answers
        // A move or take-down that is done goes to state 3, and only the state is compared. One
        // called off goes to 5 and help to 4, and there the description must match too, so that
        // the same state reached with other words is not taken for this step.
        const isHandled = isMove ? (done ? isNow(3) : isNow(5, handleDescription)) : isNow(4, handleDescription)
        const find = hasBecome(order, isHandled)
        const step = {
          // Both run and find yield the id under which the photos are kept: that of the answer, or
          // that of the order when it had to be looked up.
          run: async () => kept((await (isMove ? finishMove(order, done, answers) : completeHelp(order, answers)))?.id),
          find: async () => (await find())?.id,
        }
        const bizType = handledAs(legacyPhotoKinds[reportType!])
        // Has to wait for the step, which yields bizId. It is called without photos as well.
        const then = (bizId: Id) => storePhotoGroups('iot', [{ bizId, bizType, photos }])
        await complete({ name: `handled ${done}`, step, then }, handling(photos.length))
      }),

    orderReview: (approve: boolean) =>
      act(async () => {
        // Only a refusal needs an opinion, and only a refusal sends one.
        if (!approve && !hasOpinion(answers.opinion)) return
        const run = () => (isMove ? reviewMove(order, approve) : reviewError(order, approve))
        // Refused moves and take-downs are over (5), other orders go back to being worked on (2).
        // For an approval no state is looked for.
        const find = approve ? undefined : hasBecome(order, isNow(isMove ? 5 : 2))
        const then = async () => (approve ? undefined : sayOpinion())
        await complete({ name: `review ${approve}`, step: { run, find }, then }, reviewing(reportType !== 5))
      }),

    delayReview: (agree: boolean) =>
      act(async () => {
        // Unlike a review, granting more time needs an opinion just as refusing it does.
        if (!hasOpinion(answers.opinion)) return
        const step = { run: () => answerDelay(order, agree), find: hasBecome(order, hasAnsweredDelay(agree)) }
        await complete({ name: `more time ${agree}`, step, then: sayOpinion }, reviewing(reportType === 5))
      }),
  }
}
