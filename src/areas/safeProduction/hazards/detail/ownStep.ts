import { sameCode } from '@/components/form/options'
import { safeProdService, type RiskDetail } from '@/net/safeProdService'
import type { RiskDetailQuery } from '../routes'
import { asksForAction, PageType, type AuditKeys } from './pageType'

/** The lists of what waits for the user, in the order of the tabs of 隐患处理. */
export const waiting = { hazard: '1', extension: '2', rectification: '3' } as const
type Waiting = (typeof waiting)[keyof typeof waiting]

/** Somebody who holds several offices may have the hazard's next task, too: a name or an id tells them apart. */
export async function stillWaits(status: Waiting, { id, taskId, taskName }: AuditKeys) {
  const { records, totalPage } = await safeProdService.rectifyDisposeList({ status, pageNumber: 1, pageSize: 100 })
  const waits = records.some(
    (one) =>
      sameCode(one.id, id) &&
      (!taskId || sameCode(one.taskId, taskId)) &&
      (!taskName || !one.taskName || one.taskName === taskName),
  )
  // What is missing on the first of several pages may wait on another.
  return waits || totalPage > 1
}

/** Whether the step is still the user's to take. Asked in the same way in which it came to him. */
export async function isStillOffered(query: RiskDetailQuery): Promise<boolean> {
  const { reportId: id, taskId, mesId, tabNum } = query.data
  if (asksForAction(query)) return (await safeProdService.getOneReportByPush({ id: mesId! }))?.isNeedDuke === '1'
  const status = query.from === 'riskHandle' ? Object.values(waiting)[tabNum ?? -1] : undefined
  // Where only the detail tells, `judged` looks at that.
  return !status || stillWaits(status, { id, taskId })
}

/** What a step is about. The status changes with the time alone, and the rectifier's photo is his own. */
export const judged =
  (type: string) =>
  ({ riskEliminateReport: report, readAndDispatchType, ...detail }: RiskDetail) => [
    [report.infoName, report.riskTypeName, report.riskDescribeName, report.riskGradeName],
    [report.reformPerson, report.reformTimeLimit, report.remark, report.reformedTime, detail.reportPicIds],
    type !== PageType.rectify && [detail.ExtensionRequest, detail.disposePicIds, readAndDispatchType],
  ]
