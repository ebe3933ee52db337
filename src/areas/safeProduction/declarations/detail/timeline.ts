/*
 * Reads the audit steps of a declaration, both to tell whether a named audit is over and to draw
 * them as a time line.
 */
import type { Step } from '@/components/workflow/step'
import type { DeclareProcessStep } from '@/net/safeProdService'

/** Whether an audit was done. After a correction there may be another of its name. */
export function isOver(process: DeclareProcessStep[], processName: string) {
  const ofName = process.filter((step) => step.processName === processName)
  // The length is checked because `every` is true for an empty list. Statuses 1 and 0 under one
  // name give false.
  return ofName.length > 0 && ofName.every(({ auditStatus }) => Number(auditStatus ?? 0) !== 0)
}

export const stepsOf = (process: DeclareProcessStep[]): Step[] =>
  process.map((step, index) => {
    // A missing result becomes 0, which leaves text and tone unset; 1 passes, any other number
    // fails.
    const result = Number(step.auditResult ?? 0)
    return {
      title: step.processName,
      lines: [
        [index ? '处理人' : '创建人', step.userName],
        ['审批结果', result ? (result === 1 ? '通过' : '不通过') : ''],
        ['审批意见', step.auditOpinion],
      ],
      time: step.operationTime,
      tone: result ? (result === 1 ? 'success' : 'danger') : undefined,
      waiting: index > 0 && step.auditStatus === 0,
      goesOn: !step.isFinish,
    }
  })
