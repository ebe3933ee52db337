/*
 * Serves the work orders: lists with filters and counts, details, and the requests that take an
 * order one step further. A step request goes through `waiting`, which finds the order and checks
 * task and user, then through the checks of its input, and last to a function of `orderSteps` that
 * changes the stored order. Imports build a new order and may take its first step in the same
 * request.
 */
import type { FarmCounts, FarmProblemDetail, FarmProblemOrder } from '../../../src/areas/farmInspection/types'
import type { Account } from '../../accounts'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { storedFiles } from '../common/files'
import { partOf, reportedFacility } from './facilities'
import { audit, giveBack, handle, newOrder, orders, pass, waitsFor, type Order, type Task } from './orderSteps'
import { records, recordsOf } from './records'
import { accountOf, nextOf } from './staff'

/**
 * The keys are also the last part of the request paths, so renaming one moves its service. The
 * same tests feed the lists and the counts.
 */
const lists = {
  myReportList: (order, user) => order.reporter === user.id,
  toBeReportList: waitsFor,
  // Orders the user has worked on that now wait for somebody else. Once one comes back to him, it
  // moves to `toBeReportList`.
  myProcessingList: (order, user) => !order.finished && order.actors.includes(user.id) && !waitsFor(order, user),
  myEndList: (order, user) => order.finished && order.actors.includes(user.id),
  getAllNwWorkOrder: () => true,
} satisfies Record<string, (order: Order, user: Account) => boolean>
type ListName = keyof typeof lists

const listOf = (name: ListName, user: Account) => orders.value.filter((order) => lists[name](order, user))

const rowOf = (order: Order, user: Account): FarmProblemOrder => ({
  id: order.id,
  workOrderNo: order.workOrderNo,
  facilityType: order.nwxjFacility?.facilityType,
  problemType: order.problemImport?.problemClassification,
  address: order.nwxjFacility?.address,
  reportDate: order.reportDate,
  currentTask: order.task,
  finished: order.finished,
  toBeApprove: order.task === '问题复核' && waitsFor(order, user),
  region: order.nwxjFacility?.region,
  onSiteUploadFile: order.onSiteUploadFile,
})

/**
 * A missing or empty parameter lets all orders through; those given must all match exactly.
 */
const fits = ({ nwxjFacility, problemImport }: Order, params: Call['params']) =>
  Object.entries({
    townStreet: nwxjFacility?.region?.townStress,
    village: nwxjFacility?.region?.village,
    facilityType: nwxjFacility?.facilityType,
    problemCategory: problemImport?.problemCategory,
  }).every(([name, value]) => !params[name] || params[name] === value)

const listServices = Object.fromEntries(
  (Object.keys(lists) as ListName[]).map((name) => [
    `/gwxj/NwWorkOrder/List/${name}`,
    takes.get(({ user, params }) => {
      // Filters and converts in one pass. Paging comes last, so pages are cut from the matching
      // rows alone.
      const rows = listOf(name, user).flatMap((order) => (fits(order, params) ? rowOf(order, user) : []))
      return pageOf(rows, params)
    }),
  ]),
)

function find(id: unknown) {
  const order = orders.value.find((other) => other.id === id)
  if (!order) throw new Refusal('工单不存在')
  return order
}

/** The order of a request, which has to wait for this user at this task. */
function waiting({ user, params }: Call, task: Task) {
  const order = find(params.workOrderId)
  // The task is checked too, since waiting for the user is not enough: a dispatcher's request for
  // an order that has gone back to him as its reporter must not dispatch it.
  if (order.task !== task || !waitsFor(order, user)) throw new Refusal('该工单当前不由您处理，请刷新列表')
  return order
}

function filled(text: unknown, name: string) {
  // Blank text counts as missing, but accepted text is returned with its spaces.
  if (!String(text ?? '').trim()) throw new Refusal(`请填写${name}`)
  return String(text)
}

function photosOf(ids: unknown) {
  // An empty text splits into one empty id, which then has to be found among the stored files like
  // any other.
  const files = String(ids ?? '')
    .split(',')
    .map((id) => ({ id }))
  const isStored = ({ id }: { id: string }) =>
    storedFiles.value.some((file) => file.server === 'gwxj' && file.id === id)
  // One unknown id refuses the whole list.
  if (!files.every(isStored)) throw new Refusal('照片不存在，请重新上传')
  return files
}

function passOn(order: Order, { user, params }: Call) {
  if (!nextOf(user).includes(params.nextHandleUserId)) throw new Refusal('不能交办给该用户')
  // The arguments are worked out before `pass` runs, so a missing suggestion leaves the order
  // untouched. `takeHandling` relies on the same for its description and photos.
  pass(order, user, accountOf(params.nextHandleUserId), filled(params.handleSuggestion, '处理意见'))
}

const takeHandling = (order: Order, { user, params }: Call) =>
  handle(order, user, filled(params.handleDescription, '处理描述'), photosOf(params.handlePic))

/** Stores a new order, if its first step is accepted too. */
const importing = (step?: (order: Order, call: Call) => void) =>
  takes.form((call) => {
    const { user, params } = call
    const problemImport = partOf<NonNullable<Order['problemImport']>>(params, 'problemImport')
    // The description is the one part of the problem that is checked; the rest is stored as sent.
    filled(problemImport.problemDescription, '问题描述')
    const report = {
      problemImport,
      nwxjFacility: reportedFacility(params),
      onSiteUploadFile: photosOf(params.onSitePic),
    }
    // Nothing here removes orders, so the count plus one is a serial not used before.
    const order = newOrder(user, report, orders.value.length + 1)
    // Runs before the order is stored: if the step refuses, for example because of a wrong next
    // user, no half-finished order remains.
    step?.(order, call)
    orders.value.unshift(order)
    return { id: order.id }
  })

export const orderServices: Handlers = {
  ...listServices,
  '/gwxj/NwWorkOrder/List/appCount': takes.get(({ user }): FarmCounts => ({
    // That list has a tab for the orders and one for the daily records.
    myReport: listOf('myReportList', user).length + recordsOf(user).length,
    toBeReport: listOf('toBeReportList', user).length,
    myProcessing: listOf('myProcessingList', user).length,
    myEnd: listOf('myEndList', user).length,
    allNwWorkOrder: orders.value.length,
    allPatrolRecord: records.value.length,
  })),

  '/gwxj/NwWorkOrder/Local/v1/findById': takes.get(({ params }): FarmProblemDetail => {
    const order = find(params.id)
    // An `Order` has no `workFlow` of its own; it is derived here from the task and `finished`.
    return {
      ...order,
      workOrderSource: '农污巡检',
      workFlow: { currentTask: { taskName: order.task, finished: order.finished } },
    }
  }),
  '/gwxj/attendance/getRiverProblemTypeDteail': takes.get(({ params }) => {
    const { id, workOrderNo, problemImport } = find(params.id)
    return { id, workOrderNo, problemTypeDetail: problemImport }
  }),
  '/gwxj/NwWorkOrder/Local/v1/checkFacilityStatus': takes.get(({ params }) =>
    orders.value.some(({ finished, nwxjFacility }) => !finished && nwxjFacility?.usid === params.facilityUsid),
  ),

  '/gwxj/NwWorkOrder/Local/v1/import': importing(),
  '/gwxj/NwWorkOrder/Local/v1/importAndDispatch': importing(passOn),
  '/gwxj/NwWorkOrder/Local/v1/importAndHandle': importing(takeHandling),

  '/gwxj/NwWorkOrder/Local/v1/dispatch': takes.form((call) => passOn(waiting(call, '问题交办'), call)),
  '/gwxj/NwWorkOrder/Local/v1/chargeBack': takes.form((call) =>
    giveBack(waiting(call, '问题交办'), call.user, call.params.chargeBackReasons ?? ''),
  ),
  '/gwxj/NwWorkOrder/Local/v1/handle': takes.form((call) => takeHandling(waiting(call, '处理上报'), call)),
  '/gwxj/NwWorkOrder/Local/v2/noDispatchAndHandle': takes.form((call) => takeHandling(waiting(call, '问题上报'), call)),
  '/gwxj/NwWorkOrder/Local/v1/check': takes.form((call) => {
    // Only "true" passes; any other value, even a missing one, sends the order back for handling.
    // Comments are required either way, and are checked after the order itself.
    const { checkPass, checkComments } = call.params
    audit(waiting(call, '问题复核'), call.user, String(checkPass) === 'true', filled(checkComments, '审核意见'))
  }),
}
