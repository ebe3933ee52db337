import { asShown } from '@/net/presentRecord'
import { by, service, type Id } from '@/net/serviceTable'
import { onUserChange } from '@/shell/session'
import { isDataOrder, type CheckOrder, type DataCheckOrder, type ReviewOrder } from './orders'

/** Somebody who can check an order. */
export interface AreaUser {
  userId: Id
  userName: string
}

/** Who an order is given to. */
export type Receiver = { xzProblemReportId: Id; receiveUser: Id; receviceUserName: string }

/** A JSON list of `Handover`. */
type PostList = { postList: string }
export interface Handover {
  id: Id
  defaultUserId: Id
  defaultUserName: string
}

const table = service({
  /** The user's own, between two times. */
  queryOrderList: by.change<{ startTime: string; endTime: string; state?: number }, CheckOrder[]>(),
  queryOrderDetail: by.change<{ approvalId: Id }, CheckOrder>(),
  getUnHandleList: by.change<void, ReviewOrder[] | null>(),
  replyOrder: by.change<{ approvalId: Id; reply: string }>('replyOrder', { state: 3 }),

  /** The people of a patrol area, and which of them is its head. */
  getDistrictsUserList: by.change<
    { pqName: string; district: string },
    { pqSysUserList?: AreaUser[] | null; pzSysUser?: { userId: Id } | null } | undefined
  >(),
  sendXZProblemReport: by.change<Receiver>(),
  batchSendXzProblemReport: by.change<PostList>(),
  batchChangeXzProblemReport: by.postJsonForData<PostList>(),
  checkXZProblemReport: by.change<Receiver & { checkInfo: string }>(),
  /** Whether the user may raise questions and see what becomes of them. */
  checkUserHasCreateAndReadRole: by.change<void, boolean>(),

  // Ready-made texts for notes on the map. No screen shows them yet.
  getAllDailyQues: by.change<void, string[]>(),
  getDailyQuesDelete: by.change<void, { id: Id; remark: string }[]>(),
  addDailyQues: by.change<{ remark: string }>(),
  /** Separated by commas. */
  deleteDailyQues: by.change<{ ids: string }>(),
})

let known: ReviewOrder[] = []
let changes = 0
function forget() {
  known = []
  changes++
}
onUserChange(forget)

/** Whatever comes of it, the list of orders may be another one now. */
const changing =
  <A extends unknown[], R>(member: (...given: A) => Promise<R>) =>
  (...given: A) =>
    member(...given).finally(forget)

/** Orders to check the data of the pipe network. */
export const dataCheckService = {
  ...table,

  /** All that is still open. What is known already is answered at once, unless it shall be asked for anew. */
  async getUnHandleList(refresh = false): Promise<ReviewOrder[]> {
    if (known.length && !refresh) return known
    const before = changes
    const orders = (await table.getUnHandleList()) ?? []
    // Something was changed meanwhile: the answer may be older.
    if (changes === before) known = orders
    return orders
  },

  replyOrder: changing(table.replyOrder),
  sendXZProblemReport: changing(table.sendXZProblemReport),
  batchSendXzProblemReport: changing(table.batchSendXzProblemReport),
  batchChangeXzProblemReport: changing(table.batchChangeXzProblemReport),
  checkXZProblemReport: changing(table.checkXZProblemReport),
  checkUserHasCreateAndReadRole: changing(table.checkUserHasCreateAndReadRole),
  deleteDailyQues: changing(table.deleteDailyQues),
}

/** Work for `send`, which is done only while nobody else has dealt with the orders since they were read. */
export const whenUntouched =
  <R>(orders: DataCheckOrder[], work: () => Promise<R>) =>
  async () => {
    const read = async () => {
      const all = (await dataCheckService.getUnHandleList(true)).filter(isDataOrder)
      return orders.map(({ id }) => all.find((other) => other.id === id))
    }
    const judged = (list: (DataCheckOrder | undefined)[]) => list.map((order) => [order?.state, order?.insLog])
    await asShown<(DataCheckOrder | undefined)[]>(orders, read, judged, '工单')
    return work()
  }
