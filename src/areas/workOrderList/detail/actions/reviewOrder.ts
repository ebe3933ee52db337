import type { DeviceWorkOrder } from '@/net/deviceIotService'
import { toast } from '@/shell/dialogs'
import { remark } from '../../parts/remark'
import { reviewError, userRoles } from '../../parts/requestsByWorkNo'
import { hasOpinion, type OrderSteps } from '../../parts/useOrderSteps'
import type { OrderPage } from '../orderPage'
import { moveOrder, related, sayOpinion } from './moveOrder'
import { atMaintainer, stepAfterReview, type Step } from './nextSteps'

/** Moves a reviewed order on, and then whatever depends on it. */
async function settle({ reportType, orderSeq, content }: DeviceWorkOrder, step: Step, approved: boolean) {
  const fault = reportType === 2 && !approved && content._relate
  const refusedFirst = content._subState === '待用户审核'
  const order = await moveOrder(orderSeq, fault ? { ...step, _cancel: refusedFirst ? 0 : 1 } : step)
  if (fault) related.reopen(fault)
  if (reportType === 5) return
  if (!approved) remark({ orderSeq, description: '已取消' })
  else if (order?.content?._subState === atMaintainer.subState) remark({ orderSeq, description: '审核通过' })
}

export async function reviewOrder(
  { decide, conclude }: OrderSteps,
  { orderData, answers }: OrderPage,
  approved: boolean,
) {
  const { reportType, orderSeq, workNo, content } = orderData
  const step = stepAfterReview({ reportType, subState: content._subState, approved })
  // Anomalies are reviewed by a service of their own, which knows what comes next.
  if (!userRoles().length || !(step || reportType === 4)) return
  const opinion = answers.refuseOponion
  if (!approved && !hasOpinion(opinion)) return

  const send = () => (step ? settle(orderData, step, approved) : reviewError(orderData, approved))
  if (!(await decide(send, approved ? 'approve' : 'refuse'))) return
  if (approved && reportType === 5) {
    // The screen goes on to the rating.
    content._subState = step?.subState
    void toast('审核成功,请继续完成工单评分!', { icon: 'success', duration: 1500 })
    return
  }
  await conclude(approved ? undefined : () => sayOpinion(step ? { orderSeq } : { workNo }, opinion), reportType !== 5)
}
