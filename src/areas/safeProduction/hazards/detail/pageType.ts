/*
 * Decides from the opener's name and the data it passes which type, title and keys a hazard's
 * detail opens with. A caller first runs `asksForAction`; where that holds it asks the server and
 * hands the answer to `choosePage` as `stillNeeded`. Messages are then judged by push type,
 * handling tasks by tab and title, and the view openers are fixed to `view`. An undefined type is
 * a valid result and leaves the choice to the server.
 */
import type { Id } from '@/net/serviceTable'
import type { RiskDetailQuery } from '../routes'

/** What the user may do with a hazard. The values are the server's `readAndDispatchType`. */
export const PageType = {
  view: '0',
  branchNotice: '1',
  headNotice: '2',
  rectify: '3',
  extensionAudit: '4',
  audit: '5',
  auditAndAsk: '6',
  auditAndTick: '7',
} as const

export interface AuditKeys {
  id: Id
  taskName?: string
  taskId?: Id
}

export interface PageChoice {
  /** Without one the server's type applies. */
  type?: string
  title?: string
  keys: AuditKeys
}

const messageOpeners = ['messageCenter', 'messagePushModal', 'homePage']
const viewOpeners = ['riskReport', 'riskLedger', 'myReportRisk', 'myHandleRisk']
const leaderNotices = ['分公司分管领导 获取隐患通知', '总公司安全部领导 获取隐患通知']

const rectifyPushes = [2, 3, 10, 11, 12]
const auditPushes = [4, 5]
const extensionPushes = [6, 7]

/** Offices that only pass or reject, and those that are also asked about telling their leaders. */
const auditors = {
  self: { plain: ['整改人领导', '分公司主要领导'], asked: ['分公司安全部', '分公司安全部领导', '分公司分管领导'] },
  other: {
    plain: ['整改人领导', '分公司安全部', '分公司分管领导', '总公司主要领导'],
    asked: ['隐患上报人', '隐患上报人领导', '总公司分管领导'],
  },
}

/**
 * Only the number 0 picks the `self` offices; 1 or a missing flag picks `other`. So "分公司安全部 整改审核"
 * gives '6' with 0 but '5' with 1, and an office in neither list gives undefined.
 */
function auditTypeOf({ taskName, isSelfEliminate }: RiskDetailQuery['data']) {
  const { plain, asked } = isSelfEliminate === 0 ? auditors.self : auditors.other
  const holdsTask = (office: string) => taskName === `${office} 整改审核`
  if (plain.some(holdsTask)) return PageType.audit
  return asked.some(holdsTask) ? PageType.auditAndAsk : undefined
}

/** Whether the server has to be asked if the message still needs the user. */
export const asksForAction = ({ from, data }: RiskDetailQuery) =>
  messageOpeners.includes(from) &&
  [...rectifyPushes, ...auditPushes, ...extensionPushes].includes(Number(data.pushType))

function typeOfMessage(data: RiskDetailQuery['data'], stillNeeded: boolean) {
  const pushType = Number(data.pushType)
  // This has to come before the test of `stillNeeded`: push type 1 is in none of the push lists,
  // so `asksForAction` is false for it and the notice would end as a plain view.
  if (pushType === 1 && leaderNotices.includes(data.taskName ?? '')) return undefined
  if (!stillNeeded) return PageType.view
  if (rectifyPushes.includes(pushType)) return PageType.rectify
  if (extensionPushes.includes(pushType)) return PageType.extensionAudit
  return auditPushes.includes(pushType) ? auditTypeOf(data) : PageType.view
}

function choiceOfTask(data: RiskDetailQuery['data']): Omit<PageChoice, 'keys'> {
  if (data.tabNum === 0) return { type: PageType.rectify }
  const title = data.auditType?.trim()
  // Tabs are compared as numbers without conversion, and a title of blanks counts as none.
  if (!title || (data.tabNum !== 1 && data.tabNum !== 2)) return {}
  if (title === '延期申请审批') return { title, type: PageType.extensionAudit }
  return { title, type: title === '整改审核' ? auditTypeOf(data) : undefined }
}

/** `stillNeeded` is the server's answer where `asksForAction` holds. */
export function choosePage({ from, data }: RiskDetailQuery, stillNeeded = false): PageChoice {
  const keys = { id: data.reportId, taskName: data.taskName, taskId: data.taskId }
  const choice = messageOpeners.includes(from)
    ? { type: typeOfMessage(data, stillNeeded) }
    : from === 'riskHandle'
      ? choiceOfTask(data)
      : { type: viewOpeners.includes(from) ? PageType.view : undefined }
  // A non-empty title from the opener overrides the task's own, while an empty one spreads to
  // nothing.
  return { ...choice, ...(data.title && { title: data.title }), keys }
}
