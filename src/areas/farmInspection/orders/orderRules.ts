import type { FarmProblemDetail, FarmProblemOrder, HandlerGroups, ListType } from '../types'

export const listKeys = {
  我的上报: 'nwmyReportList',
  待处理: 'nwtoBeReportList',
  处理中: 'nwmyProcessingList',
  已办结: 'nwmyEndList',
  问题列表: 'getAllNwWorkOrder',
} as const satisfies Record<ListType, string>

export type OrderAction = '问题交办' | '回退' | '审核'

export function actionsOf(
  { currentTask, toBeApprove }: Pick<FarmProblemOrder, 'currentTask' | 'toBeApprove'>,
  list: ListType,
  rights: { dispatch: boolean; audit: boolean },
): OrderAction[] {
  if (list !== '待处理' || currentTask === '处理上报') return []
  // What waits for somebody's audit is at this task, also when the list leaves that out.
  if (currentTask === '问题复核' || (!currentTask && toBeApprove)) return toBeApprove && rights.audit ? ['审核'] : []
  return rights.dispatch ? ['回退', '问题交办'] : []
}

/** The group of a town, or all where that town has none. */
export const groupsFor = (groups: HandlerGroups, town = ''): HandlerGroups =>
  Object.hasOwn(groups, town) ? { [town]: groups[town]! } : groups

export const findHandler = (groups: HandlerGroups = {}, town: string | undefined, id: string) =>
  Object.values(groupsFor(groups, town))
    .flat()
    .find(({ userId }) => userId === id)

export const taskOf = ({ workFlow }: FarmProblemDetail) => workFlow?.currentTask?.taskName
export const isAtAudit = (order: FarmProblemDetail) => taskOf(order) === '问题复核'

/** Whether a colleague has taken a step since the list was read. A task that only one of them tells is no change. */
export function hasMovedOn({ currentTask }: Pick<FarmProblemOrder, 'currentTask'>, { workFlow }: FarmProblemDetail) {
  const { finished, taskName } = workFlow?.currentTask ?? {}
  return Boolean(finished || (taskName && currentTask && taskName !== currentTask))
}

/** What somebody looks at who takes a step on an order: where it stands, and what the steps before have brought. */
export const judgedOf = (order: FarmProblemDetail) => [
  order.workFlow?.currentTask,
  order.dispatchData,
  order.problemHandleImport,
  order.chargeBackReasons,
  order.checkComments,
]

export const showsHandling = (order: FarmProblemDetail) =>
  isAtAudit(order) || order.problemImport?.handleType === '自行处理'

export const mayHandle = (order: FarmProblemDetail, from: ListType | undefined) =>
  from === '待处理' &&
  !isAtAudit(order) &&
  (taskOf(order) === '处理上报' || Boolean(order.problemHandleImport?.noDispatchAndHandle))

/** Who passed the order to whom. A finished order, and one that nobody has passed on, tell nothing of it. */
export function dispatchOf(order: FarmProblemDetail) {
  if (!isAtAudit(order)) {
    return order.dispatchData && { ...order.dispatchData, next: order.dispatchData.nextHandleUserName }
  }
  if (order.workFlow?.currentTask?.finished) return undefined
  const data = order.problemHandleImport?.handleDispatchData
  return { ...data, next: data?.nextHandleUnit, handleSuggestion: undefined }
}
