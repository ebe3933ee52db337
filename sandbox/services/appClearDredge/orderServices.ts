/*
 * Keeps dredging orders moving through their statuses, from draft over dispatch, work and checking
 * to the end. A step usually fetches the order, lets checkTurn decide whether this user may act in
 * its present status, copies the permitted fields and then calls moveTo. Lists and details read
 * the same stored orders, and photos are tied to an order or ledger entry by id and kind. Checks
 * come before changes, so that a refused step leaves the order as it was.
 */
import { accounts, type Account } from '../../accounts'
import { timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId } from '../../state'
import { storedFiles } from '../common/files'
import { contractor, crewLeader, crewWorker, inspector, zoneLeader } from './accounts'
import { extentOfRange, nearestFirst } from './facilities'
import { allOrders, candidate, checkTurn, moveTo, newOrder, orderOf, verifiers, verifies, worksOn } from './orders'
import type { Order } from './orders'

type Params = Call['params']

/** Takes over those of the named fields that were sent. */
function copy({ record }: Order, params: Params, fields: string[]) {
  // Only undefined counts as not sent. A null or an empty text is copied, which lets a field be
  // cleared.
  for (const field of fields) if (params[field] !== undefined) Object.assign(record, { [field]: params[field] })
}

/** Makes the named files a record's photos of that kind, and no others. Without a list nothing changes. */
function attach(bizId: string, bizType: string, ids?: string) {
  if (ids === undefined) return
  const named = ids.split(',')
  for (const file of storedFiles.value) {
    // With "a,b" named, files a and b are tied to the record, and a file c that was tied to it
    // under the same kind is let go. Photos of other kinds stay.
    if (named.includes(file.id)) Object.assign(file, { bizId, bizType })
    else if (file.bizId === bizId && file.bizType === bizType) file.bizId = ''
  }
}

/**
 * Both saving a draft and dispatching take these over; draftFields are added only for the draft.
 */
const planFields = [
  'dsize',
  'sort',
  'remark',
  'planStartTime',
  'planEndTime',
  'desiltWay',
  'maintainType',
  'dredgingWay',
  'districtName',
  'siltationDegree',
  'isQsCarInto',
  'otherProblem',
  'qsProblemRltList',
  'planclWellNum',
  'planclCombNum',
]
const draftFields = [
  'mountPlanId',
  'planCode',
  'befortRemark',
  'department',
  'region',
  'planclLength',
  'roadName',
  'roadStartName',
  'roadEndName',
]
/**
 * Work figures are accepted in status 3 and the audit figures below in status 6, so neither side
 * can overwrite the other's.
 */
const actualFields = ['actualclLength', 'actualclWellNum', 'actualclCombNum', 'actualPersonNum', 'actualDesiltNum']
const auditFields = ['auditLength', 'auditWellNum', 'auditCombNum', 'auditPersonNum', 'auditDesiltNum']

function checkDates(params: Params) {
  const dates: string[] = [params.planStartTime, params.planEndTime]
  // Missing dates pass. A date that was sent needs full digits: 2024-05-06 is accepted, 2024-5-6
  // is not.
  if (dates.some((date) => date && !/^\d{4}-\d\d-\d\d$/.test(date))) throw new Refusal('日期格式不正确')
}

const person = ({ id, name }: { id: string; name: string }) => ({ id, name })
/**
 * The same list is offered for choosing and used for checking the choice at dispatch, so the two
 * cannot disagree. Any team other than 外包 gets the crew leader.
 */
const leadersOf = (team: string) => (team === '外包' ? [contractor] : [crewLeader]).map(person)
const deputies = [inspector, crewWorker].map(person)

/** Crews see their own orders, everybody else all. */
function sees(order: Order, user: Account) {
  // External accounts and the two crew members count as crew, and are limited to orders they work
  // on or verify.
  const isCrew = user.external || user.id === crewLeader.id || user.id === crewWorker.id
  return !isCrew || worksOn(order, user) || verifies(order, user)
}

/**
 * The edit mark depends on who asks, so it is added to a copy and never stored in the record.
 */
export const rowOf = (order: Order, user: Account) => ({ ...order.record, qsEdit: worksOn(order, user) })

/** Where a step may lead from each status. */
function nextStatuses(order: Order, user: Account) {
  const { statue, teamLeaderId, pzUserId } = order.record
  // From 3 an order may go to 10, or on to 4 when the team leader acts in person; anybody else's
  // work goes to 31 first.
  if (statue === 3) return [10, user.id === teamLeaderId ? 4 : 31]
  // The person in pzUserId and the chosen candidate go straight to 7, while others pass through
  // 61.
  if (statue === 6) return [user.id === pzUserId || user.id === candidate.value?.id ? 7 : 61]
  // The remaining statuses have one way on, for example 31 to 4. A status without an entry gives
  // undefined, which matches no requested number.
  return [{ 31: 4, 4: 6, 61: 7, 7: 8, 8: 9 }[statue]]
}

function sendBack(order: Order, statue: number, reason?: string) {
  // The reason is checked before anything is written, so a refused return changes neither remark
  // nor status.
  if (!reason?.trim()) throw new Refusal('理由不能为空')
  order.record.auditResultRemark = reason
  moveTo(order, statue)
}

export const orderServices: Handlers = {
  '/vrek/qsProblem/getOrderViewPageAction': takes.get(({ user, params }) => {
    const { statue, reportType } = params
    // The status filter may name several, so "3,6" finds orders in either.
    const found = allOrders().filter(
      (order) =>
        sees(order, user) &&
        (!statue || statue.split(',').includes(String(order.record.statue))) &&
        (!reportType || order.record.reportType === reportType),
    )
    // Sorting comes before paging, so the first page holds the nearest orders. The list of ids
    // covers everything found, not just that page.
    const rows = nearestFirst(found, params, (order) => extentOfRange(order).center).map((order) => rowOf(order, user))
    return { ...pageOf(rows, params), lstAllQsProblemId: rows.map(({ id }) => id) }
  }),

  '/vrek/qsProblem/getOrderDetailAction': takes.get(({ params }) => ({
    auditResultRemark: null,
    otherProblem: null,
    ...orderOf(params.id).record,
  })),

  '/vrek/qsProblem/save': takes.json(({ user, params }) => {
    // A new order is only built here and joins the stored ones at the end, after all checks, so a
    // refusal leaves no half-made order in the list.
    const order = checkTurn(params.id ? orderOf(params.id) : newOrder(allOrders().length + 1), user, -11)
    if (!['-1', '-11'].includes(params.status)) throw new Refusal('工单状态不正确')
    // Without lines in the call the order's present ones count, but an empty list sent on purpose
    // is refused.
    if (!(params.lines ?? order.lines).length || !params.qsPartionWkt) throw new Refusal('请先选择管线')
    checkDates(params)
    copy(order, params, [...planFields, ...draftFields])
    order.record.partionWkt = params.qsPartionWkt
    // Points belong to the lines they came with, so new lines without points clear the old points.
    if (params.lines) Object.assign(order, { lines: params.lines, points: params.points ?? [] })
    attach(order.record.id, 'clearDredgeOrderBefore', params.beforeDesilt)
    moveTo(order, Number(params.status))
    if (!params.id) allOrders().unshift(order)
    return order.record
  }),

  '/vrek/qsMaintMountPlan/getQsTeamLeaderList': takes.get(({ params }) => ({ teamLeader: leadersOf(params.team) })),

  '/vrek/qsProblem/qsProblemDispatch': takes.json(({ user, params }) => {
    const order = checkTurn(orderOf(params.problemId), user, 1)
    // The leader's id comes from the caller and has to be one of those offered for the team.
    if (!leadersOf(params.team).some(({ id }) => id === params.teamLeaderId)) throw new Refusal('该班长不属于所选队伍')
    checkDates(params)
    copy(order, params, [...planFields, 'team', 'teamLeaderId', 'teamLeader'])
    // The leader's crew may begin too.
    if (params.teamLeaderId === crewLeader.id) order.workerId = crewWorker.id
    moveTo(order, 2)
  }),

  '/vrek/qsProblem/updateProcessAction': takes.form(({ user, params }) => {
    const order = checkTurn(orderOf(params.id), user, 2)
    Object.assign(order.record, { startTime: timeText(), actualHandleUser: user.name })
    moveTo(order, 3)
  }),

  '/vrek/qsProblem/saveOrderDetailAction': takes.json(({ user, params }) => {
    const order = checkTurn(orderOf(params.id), user, 3, 6)
    // The status picks the accepted fields: in 3 the work figures with both remarks, in 6 the
    // audit figures alone. The status itself does not change here.
    copy(order, params, order.record.statue === 3 ? [...actualFields, 'befortRemark', 'afterRemark'] : auditFields)
    attach(order.record.id, 'clearDredgeOrderBefore', params.beforeDesilt)
    attach(order.record.id, 'clearDredgeOrderAfter', params.afterDesilt)
  }),

  '/vrek/qsProblem/changOrderTypeAction': takes.json(({ user, params }) => {
    const order = checkTurn(orderOf(params.id), user, 3, 31, 4, 6, 61, 7, 8)
    const { record } = order
    const statue = Number(params.statue)
    // This applies to a rejection too: the call names the forward status even then.
    if (!nextStatuses(order, user).includes(statue)) throw new Refusal('工单不能转到该状态')
    // For a rejection the requested status is dropped and the target follows from the present one:
    // 31 or 4 return to 3, while 61 or 7 return to 6.
    if (params.auditResult === 0) return sendBack(order, [31, 4].includes(record.statue) ? 3 : 6, params.remark)
    // Going forward replaces the reason of an earlier return, with null if there is no new remark.
    record.auditResultRemark = params.remark || null
    // Verifiers are written on entering 6, before the move, and the end time only on reaching 9.
    if (statue === 6) Object.assign(record, verifiers())
    if (statue === 9) record.endTime = timeText()
    moveTo(order, statue)
  }),

  '/vrek/qsProblem/qsProblemRescind': takes.form(({ user, params }) => {
    // The target is tested as text before it is converted, and only 3 and 6 are open to an order
    // taken back from 8.
    if (!['3', '6'].includes(params.status)) throw new Refusal('工单不能退回到该状态')
    sendBack(checkTurn(orderOf(params.id), user, 8), Number(params.status), params.remark)
  }),

  '/vrek/qsProblem/getAllQsHandler': takes.get(() => (candidate.value ? [{ handlerId: candidate.value.id }] : [])),
  '/vrek/qsProblem/optionalHandler': takes.get(() => ({ handlerList: deputies, handlerName: candidate.value?.name })),
  '/vrek/qsMaintMountPlan/getQsInspectorList': takes.get(() =>
    deputies.map(({ id, name }) => ({ userId: id, userName: name })),
  ),

  '/vrek/qsProblem/updateQsHandler': takes.form(({ user, params }) => {
    if (user.id !== zoneLeader.id) throw new Refusal('只有片长可以更换备选处理人')
    const deputy = deputies.find(({ id }) => id === params.handlerId)
    if (!deputy) throw new Refusal('处理人不存在')
    // The choice takes effect at once in nextStatuses, where the candidate may lead an order from
    // 6 straight to 7.
    candidate.value = deputy
  }),

  '/vrek/qsProblem/qsCheckOrderDispatch': takes.form(({ user, params }) => {
    const taker = accounts.value.find(({ id }) => id === params.userId)
    if (!taker) throw new Refusal('处理人不存在')
    // Every order is looked up and checked before the first is changed, so one bad id among
    // several leaves all of them untouched.
    const orders = String(params.ids)
      .split(',')
      .map((id) => checkTurn(orderOf(id), user, 2, 3, 6))
    // In 2 and 3 only the order's team leader may pass it on; orders in 6 are exempt from this
    // rule.
    if (orders.some(({ record }) => record.statue !== 6 && record.teamLeaderId !== user.id))
      throw new Refusal('只有负责班长可以转派')
    for (const order of orders) {
      // In 6 the verifier changes and the worker stays; in 2 or 3 it is the worker who is
      // replaced, together with the name shown as handler.
      if (order.record.statue === 6) Object.assign(order.record, { verfyPersonId: taker.id, verfyPerson: taker.name })
      else [order.workerId, order.record.actualHandleUser] = [taker.id, taker.name]
    }
  }),

  '/vrek/qsProblem/getAllQsLogAction': takes.get(({ params }) => orderOf(params.id).ledger),

  '/vrek/qsProblem/getQsLogDetailAction': takes.get(({ params }) =>
    allOrders()
      .flatMap(({ ledger }) => ledger)
      .find(({ id }) => id === params.id),
  ),

  '/vrek/qsProblem/saveLogAction': takes.json(({ user, params }) => {
    const { ledger } = checkTurn(orderOf(params.reportid), user, 3)
    const { cltime, cltype, linename, clresult, clremark, thing, desiltDetailLog } = params
    if (!cltime || !cltype || !clresult) throw new Refusal('台账信息不完整')
    // The id is made first because the entry's photos are attached under it and not under the
    // order's. Entries go in at the front, newest first.
    const id = newId()
    ledger.unshift({ id, cltime, cltype, linename, clresult, clremark, thing })
    attach(id, 'clearDredgeProblemBoot', desiltDetailLog)
  }),
}
