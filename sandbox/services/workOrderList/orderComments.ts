/*
 * Files and reads remarks on orders of both work flows. `add` serves both saving paths: it settles
 * on a `workNo`, makes sure that one of the two stores has it, and puts the remark on that
 * number's trail, from which the reading paths answer.
 */
import { accounts } from '../../accounts'
import { Refusal, takes, type Handler, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { legacyOrders } from './legacyOrders'
import { addRemark, trailOf } from './orderTrail'
import { findOrder, workOrders } from './workOrders'

/** One trail for an order, by whichever of its numbers it is named. */
const add: Handler = ({ user, params }) => {
  // The default is worked out only when no `workNo` was sent, so a request that names one needs no
  // `orderSeq`.
  const { orderSeq, workNo = findOrder(orderSeq).workNo, description, commentatorId } = params
  if (![...workOrders.value, ...legacyOrders.value].some((order) => order.workNo === workNo)) {
    throw new Refusal(`工单不存在：${workNo}`)
  }
  // Blanks alone count as empty, but an accepted text is kept as sent, untrimmed.
  if (!String(description ?? '').trim()) throw new Refusal('请输入评论内容')
  // Some reviews are filed by themselves, under an account that nobody uses.
  const author = commentatorId ? accounts.value.find(({ id }) => id === String(commentatorId)) : user
  addRemark(workNo, author?.name ?? '系统自动审核', description)
}

export const orderCommentServices: Handlers = {
  '/iot/workOrderComment/v2/save': takes.get(add),
  '/iot/workOrderComment/list': takes.get(({ params }) => pageOf(trailOf(findOrder(params.orderSeq).workNo), params)),
  '/iot/workFlowComment/add': takes.get(add),
  '/iot/workFlowComment/getByWorkNo': takes.get(({ params }) =>
    trailOf(params.workNo).map(({ userName, description }) => ({ commentator: userName, description })),
  ),
}
