/*
 * Keeps the repair orders for well covers and turns a stored one into what a given user sees. An
 * order's `status`, together with its `dispatchWay`, decides which right is due to move it next,
 * and `isPending` answers that for one account. `rowOf` asks it of all accounts to name those
 * whose turn it is, and again for the reader to set what that reader may do. Texts and remaining
 * time are worked out at each reading and laid over the stored fields.
 */
import type { CoverRepairOrder, CoverRepairStatus } from '../../../src/net/coverRepairService'
import { accounts, type Account } from '../../accounts'
import { hour, now } from '../../clock'
import { remember } from '../../state'
import { storedFiles } from '../common/files'
import { holds, type Right } from './accounts'
import { dispatchWayList, entryOf, projects, statusList } from './dictionary'

export interface StoredOrder extends CoverRepairOrder {
  id: number
  processList: NonNullable<CoverRepairOrder['processList']>
  /** Its photos. */
  fileIds: string[]
  /** Ids of those who have moved it, and of the crew's leader that it was handed to. */
  movers: string[]
  crewId?: string
}

/** The newest first. `seeds.ts` fills it. */
export const orders = remember<StoredOrder[]>(() => [])

/**
 * Both 1 and '1' count as outsourced. A missing way gives NaN and so falls to the company's own
 * crew.
 */
export const isOutsourced = ({ dispatchWay }: StoredOrder) => Number(dispatchWay) === 1
export const receiverOf = (order: StoredOrder): Right => (isOutsourced(order) ? 'outsideReceiver' : 'ownReceiver')
export const crewOf = (order: StoredOrder): Right => (isOutsourced(order) ? 'outsideCrew' : 'ownCrew')

/** Whether the next move is this user's. */
export function isPending(order: StoredOrder, user: Account): boolean {
  const { status } = order
  // In these states the order belongs to one person and not to a right: another crew leader with
  // the same right has no turn.
  if (['6', '-7', '8'].includes(status)) return order.crewId === user.id
  const receiver = receiverOf(order)
  const turns: Partial<Record<CoverRepairStatus, Right>> = {
    '2': 'dispatcher',
    '-3': 'dispatcher',
    '3': 'approver',
    '4': receiver,
    '-9': receiver,
    '7': 'opinionApprover',
    '9': 'dispatcher',
  }
  // A status outside the table, such as '0', is nobody's turn and gives false.
  return Boolean(turns[status] && holds(user, turns[status]))
}

/**
 * Swaps the blank between day and time for a T, so that the text is read as local time. A missing
 * text becomes NaN, not an error.
 */
export const timeOf = (text?: string) => new Date(String(text).replace(' ', 'T')).getTime()

/** The texts of the codes in a processing opinion. */
export const opinionTexts = (order: StoredOrder) => ({
  coverTypeStr: entryOf(order.coverType)?.dictName,
  roadTypeStr: entryOf(order.roadType)?.dictName,
  repairContentStr: entryOf(order.repairContent)?.dictName,
  sectionStr: entryOf(order.section)?.dictName,
  sectionWwName: entryOf(order.section)?.remark,
})

function timeLeft({ status, reportTime, timeLimit }: StoredOrder) {
  // Without a limit, or in these states, the row gets neither field, because an empty object is
  // spread into it.
  if (!timeLimit || ['2', '9', '0'].includes(status)) return {}
  // With a limit of 72 and a report 3 hours old this is 69, shown as 2天21小时. At 100.5 hours it is
  // -28.5, which rounds up to 29 and is shown as 已超时1天5小时.
  const remainHours = Number((timeLimit - (now() - timeOf(reportTime)) / hour).toFixed(1))
  const hours = Math.ceil(Math.abs(remainHours))
  const span = (hours >= 24 ? `${Math.floor(hours / 24)}天` : '') + `${hours % 24}小时`
  return { remainHours, remainConvert: remainHours < 0 ? `已超时${span}` : span }
}

/** The whole record as a user gets it in every list: no call fetches one order. */
export function rowOf(order: StoredOrder, user: Account): CoverRepairOrder {
  const { fileIds, status, problemDescribe, taskSource } = order
  const texts = opinionTexts(order)
  // Photos come in the order of the file store, not of `fileIds`, and an id without a stored file
  // drops out silently.
  const files = storedFiles.value.filter(({ id }) => fileIds.includes(id))
  // The stored fields go first, so that the values worked out below win over those of the same
  // name. `canAccept` is 1 or 0, while `canSendAudit` is a boolean.
  return {
    ...order,
    ...texts,
    ...timeLeft(order),
    statusStr: statusList.find(({ value }) => value === status)?.text,
    dispatchWayStr: dispatchWayList.find(({ value }) => value === String(order.dispatchWay))?.text,
    problemDescribeStr: entryOf(problemDescribe)?.dictName ?? problemDescribe,
    taskSourceStr: entryOf(taskSource)?.dictName ?? taskSource,
    projectName: projects().find(({ code }) => code === order.belongProject)?.dictName,
    constructionCompanyName: texts.sectionWwName,
    payStatusStr: order.payMoney ? (status === '0' ? '待支付' : '未结算') : undefined,
    toDoUser: accounts.value
      .filter((account) => isPending(order, account))
      .map(({ name }) => name)
      .join(','),
    uploadFileList: files.map(({ id, bizType }) => ({ id, bizType })),
    canSendAudit: status === '3' && isPending(order, user),
    canAccept: Number(status === '9' && isPending(order, user)),
  }
}
