/*
 * Takes a repair order through its states, from draft to acceptance. An outsourced order goes 2,
 * 3, 4, 6, 8, 9, 0, and the others skip the approval at 3; a change asked for by the crew makes a
 * detour through 7. The exported moves check state and rights first, then write their fields and
 * end in move, which records the step. They work on the stored orders in place, so a check placed
 * after a write would leave a refused order half changed.
 */
import type { CoverRepairStatus } from '../../../src/net/coverRepairService'
import { accounts, type Account } from '../../accounts'
import { timeText } from '../../clock'
import { Refusal, type Call } from '../../handler'
import { newId } from '../../state'
import { storedFiles } from '../common/files'
import { holds, type Right } from './accounts'
import { crewOf, isOutsourced, opinionTexts, orders, receiverOf, timeOf, type StoredOrder } from './orders'

type Params = Call['params']

/** Who makes a move, and when. Seeds make theirs in the past. */
export interface Mover {
  user: Account
  time?: number
}

/**
 * Reads "a,,b" as a and b, and a missing value as no ids at all.
 */
export const idsIn = (list: unknown) =>
  String(list ?? '')
    .split(',')
    .filter(Boolean)

export function orderOf(id: unknown): StoredOrder {
  const order = orders.value.find((other) => String(other.id) === String(id))
  if (!order) throw new Refusal('工单不存在')
  return order
}

export function demand(user: Account, right: Right) {
  if (!holds(user, right)) throw new Refusal('您没有权限进行此操作')
}

function demandStatus(order: StoredOrder, ...allowed: CoverRepairStatus[]) {
  if (!allowed.includes(order.status)) throw new Refusal(`工单${order.id}的状态已变化，请返回列表查看`)
}

/**
 * Holding the crew's right is not enough: the order must have been dispatched to this very
 * account.
 */
function demandCrew(order: StoredOrder, user: Account) {
  demand(user, crewOf(order))
  if (order.crewId !== user.id) throw new Refusal('该工单已派给其他班组')
}

/**
 * The step must be noted before the status is overwritten. The movers later tell whose processed
 * orders it belongs to.
 */
function move(order: StoredOrder, { user }: Mover, nextStatus: CoverRepairStatus, step = {}) {
  order.processList.push({ nowStatus: order.status, nextStatus, ...step })
  order.status = nextStatus
  order.movers.push(user.id)
}

/** The named photos take the place of those of their kinds. */
function attach(order: StoredOrder, list: unknown) {
  const kindOf = (id: string) => storedFiles.value.find((file) => file.server === 'vrek' && file.id === id)?.bizType
  const ids = idsIn(list)
  const kinds = ids.map(kindOf)
  // Checked before the order is touched, so one unknown photo leaves the old ones in place.
  if (kinds.includes(undefined)) throw new Refusal('照片不存在或已被删除')
  // One new jgBefore photo removes all earlier jgBefore photos and no others. An empty list
  // changes nothing.
  order.fileIds = [...order.fileIds.filter((id) => !kinds.includes(kindOf(id))), ...new Set(ids)]
}

const opinionFields = idsIn(
  'facilityType,wellSort,roadType,coverType,repairContent,coverBatchNo,describe,describeCode,needPhotograph,sendOrderImg,checkImg',
)
/**
 * A save writes all of these, so a field that is not sent becomes empty text.
 */
const draftFields = [
  ...idsIn('belongProject,zone,company,sewageSystem,district,wellUsid,wellCuuid,wellLayer,address'),
  ...idsIn('problemDescribe,orderType,dispatchWay,taskSource,section'),
  ...opinionFields,
]
const neededToSubmit = idsIn(
  'address,problemDescribe,orderType,dispatchWay,taskSource,repairContent,sendOrderImg,lstFileUpload',
)
const textsOf = (record: Params, fields: string[]) =>
  Object.fromEntries(fields.map((field) => [field, String(record[field] ?? '')]))

export function save(params: Params, by: Mover): StoredOrder {
  demand(by.user, 'dispatcher')
  const isSubmit = Number(params.status) === 4
  // Even a draft needs its well and project. The first missing field is the one named.
  const missing = ['wellCuuid', 'belongProject', ...(isSubmit ? neededToSubmit : [])].find((field) => !params[field])
  if (missing) throw new Refusal(`缺少参数${missing}`)
  // New orders go to the front, so the first one has the latest id; with no orders, ids begin at
  // 10001. The new one joins the list only after the checks below.
  const order: StoredOrder = params.id
    ? orderOf(params.id)
    : {
        id: (orders.value[0]?.id ?? 10000) + 1,
        cuuid: newId(),
        status: '2',
        reportPersion: by.user.name,
        processList: [],
        fileIds: [],
        movers: [],
      }
  demandStatus(order, '2', '-3')
  attach(order, params.lstFileUpload)
  Object.assign(order, textsOf(params, draftFields), {
    wellX: Number(params.wellX),
    wellY: Number(params.wellY),
    timeLimit: Number(params.timeLimit ?? 0),
    reportTime: timeText(by.time),
  })
  // Must follow the assignment, since the way of dispatch may just have changed.
  order.payMoney = isOutsourced(order) ? 1286.5 : undefined
  if (!params.id) orders.value.unshift(order)
  // Saving a draft notes a step from 2 to 2. Submitting leads to approval if outsourced, else
  // straight to 4.
  move(order, by, !isSubmit ? '2' : isOutsourced(order) ? '3' : '4')
  return order
}

function applyChange(order: StoredOrder) {
  // An order can ask for changes more than once, so the latest request counts.
  const change = JSON.parse(order.processList.findLast(({ nextStatus }) => nextStatus === '7')!.changeData!)
  // Keeps the old opinion, and so must run before the next line overwrites it.
  order.changeAdvice = JSON.stringify({ ...textsOf(order, opinionFields), ...opinionTexts(order) })
  Object.assign(order, textsOf(change, opinionFields))
  order.fileIds = [...order.fileIds.filter((id) => !idsIn(change.delFileIds).includes(id)), ...idsIn(change.addFileIds)]
}

export function audit({ id, auditResult, auditRemark = '' }: Params, by: Mover) {
  const order = orderOf(id)
  const pass = Number(auditResult) === 1
  demandStatus(order, '3', '7')
  // The state picks the judge: 3 is for the approver, 7 for the opinion approver.
  demand(by.user, order.status === '3' ? 'approver' : 'opinionApprover')
  if (order.status === '3') return move(order, by, pass ? '4' : '-3', { auditRemark })
  // A refused change leaves the opinion and photos untouched.
  if (pass) applyChange(order)
  move(order, by, pass ? '6' : '-7', { auditRemark })
}

/** Those who may repair all of these orders. */
export const crewsFor = (ids: unknown) =>
  accounts.value.filter((account) => idsIn(ids).every((id) => holds(account, crewOf(orderOf(id)))))

export function dispatch({ ids, userId }: Params, by: Mover) {
  const chosen = idsIn(ids).map(orderOf)
  // Must come before the crew check, as crewsFor finds everybody fit for an empty list.
  if (!chosen.length) throw new Refusal('请选择工单')
  // The whole batch is checked before the second loop changes its first order. State 6 is allowed,
  // so a waiting order can be given to another crew.
  for (const order of chosen) {
    demand(by.user, receiverOf(order))
    demandStatus(order, '4', '6', '-9')
  }
  if (!crewsFor(ids).some(({ id }) => id === String(userId))) throw new Refusal('该人员不能承接所选工单')
  for (const order of chosen) {
    Object.assign(order, { crewId: String(userId), dispatchTime: timeText(by.time) })
    move(order, by, '6')
  }
}

export function dispose({ id, action, changeData }: Params, by: Mover) {
  const order = orderOf(id)
  demandStatus(order, '6', '-7')
  demandCrew(order, by.user)
  if (Number(action) === 1) return move(order, by, '8')
  // An approval later parses this text as an object.
  if (!String(changeData).startsWith('{')) throw new Refusal('缺少变更内容')
  move(order, by, '7', { changeData })
}

/** The crew's photos, or the dispatcher's verdict: the servers take both at one address. */
export function finish({ id, lstUploadId = '', checkPass, notPassReason = '' }: Params, by: Mover) {
  const order = orderOf(id)
  // A verdict needs a repaired order, photos one under repair.
  demandStatus(order, checkPass ? '9' : '8')
  if (checkPass) demand(by.user, 'dispatcher')
  else demandCrew(order, by.user)
  attach(order, lstUploadId)
  if (!checkPass) {
    order.repairTime = timeText(by.time)
    // In seconds, and at least 1 even if both times are equal.
    order.disposeDuration = Math.max(1, (timeOf(order.repairTime) - timeOf(order.reportTime)) / 1000)
    return move(order, by, '9')
  }
  Object.assign(order, { checkPass, notPassReason, acceptTime: timeText(by.time) })
  // Anything but "是" sends the order to -9, from where it can be dispatched again.
  move(order, by, checkPass === '是' ? '0' : '-9', {
    changeData: JSON.stringify({ checkPass, notPassReason, lstUploadId }),
  })
}
