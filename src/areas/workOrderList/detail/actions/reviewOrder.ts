import type { DeviceWorkOrder } from '@/net/deviceIotService'
import type { Step } from '@/net/steps'
import { toast } from '@/shell/dialogs'
import { hasBecome, isAtWork } from '../../parts/askOrder'
import { remark } from '../../parts/remark'
import { reviewError, userRoles } from '../../parts/requestsByWorkNo'
import { hasOpinion, reviewing, type OrderSteps } from '../../parts/useOrderSteps'
import type { OrderPage } from '../orderPage'
import { isAt, moveOrder, related } from './moveOrder'
import { atMaintainer, stepAfterReview } from './nextSteps'
import { sayOpinion } from './sayOpinion'

/** The step of a review. Anomalies are reviewed by a service of their own, which knows what comes next. */
function stepOf(order: DeviceWorkOrder, approved: boolean): Step<Partial<DeviceWorkOrder> | undefined> | undefined {
  const { reportType, orderSeq, content } = order
  const next = stepAfterReview({ reportType, subState: content._subState, approved })
  if (next) {
    const endsTakeDown = reportType === 2 && !approved && content._relate
    const cancel = endsTakeDown && ({ _cancel: content._subState === '待用户审核' ? 0 : 1 } as const)
    return { run: () => moveOrder(orderSeq, { ...next, ...cancel }), find: hasBecome(order, isAt(next)) }
  }
  if (reportType !== 4) return undefined
  return {
    run: async () => void (await reviewError(order, approved)),
    // Where an approval takes it is the service's business, and nothing belongs to one.
    find: approved ? undefined : hasBecome(order, isAtWork),
  }
}

export async function reviewOrder({ complete, steps, isUnfinished }: OrderSteps, page: OrderPage, approved: boolean) {
  const { orderData } = page
  const { refuseOponion: opinion } = page.answers
  const { reportType, orderSeq, content } = orderData
  const step = stepOf(orderData, approved)
  if (!userRoles().length || !step) return
  if (!approved && !hasOpinion(opinion)) return

  const work = {
    // Who approves for one department and then for another judges twice.
    name: approved ? `approve ${content._subState}` : 'refuse',
    first: async () => !approved && reportType === 2 && content._relate && related.reopen(orderData),
    step,
    async then(order?: Partial<DeviceWorkOrder>) {
      const isMove = reportType === 1 || reportType === 2
      const isPassed = approved && order?.content?._subState === atMaintainer.subState
      const word = approved ? isPassed && '审核通过' : '已取消'
      if (isMove && word) await steps.take('word', async () => remark({ orderSeq, description: word }))
      if (approved) return
      await steps.take('opinion', sayOpinion(orderData, opinion, reportType === 4 ? 'workNo' : 'orderSeq'))
    },
  }
  const isRated = approved && reportType === 5
  const isDone = await complete(work, { ...reviewing(reportType !== 5), ...(isRated && { done: undefined }) })
  if (!isRated) return
  if (isDone || isUnfinished()) page.hasApproved = true
  if (!isDone) return
  // The screen goes on to the rating. The order may have been read anew since.
  orderData.content._subState = '待评分'
  void toast('审核成功,请继续完成工单评分!', { icon: 'success', duration: 1500 })
}
