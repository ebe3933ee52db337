/*
 * Turns the operations of a hazard into steps for the time line, and tells whether a rectification
 * among them is finished. Both read a missing `operationTime` as not done yet, and `stepsOf`
 * depends on the operations being in order, since the first names the creator and only the last
 * can wait.
 */
import type { Step } from '@/components/workflow/step'
import type { RiskEliminateOperation } from '@/net/safeProdService'

export const stepsOf = (operations: RiskEliminateOperation[]): Step[] =>
  operations.map(({ operationType, operationUserName, operationResult, auditOpinion, operationTime }, at) => ({
    title: operationType,
    lines: [
      [at ? '处理人' : '创建人', operationUserName],
      ['审批结果', operationResult],
      ['审批意见', auditOpinion],
    ],
    time: operationTime,
    waiting: at === operations.length - 1 && !operationTime && operationType?.includes('审核'),
    goesOn: operationType !== '完成' && at < operations.length - 1,
  }))

export const holdsRectification = (operations: RiskEliminateOperation[]) =>
  operations.some(({ operationType, operationTime }) => operationType === '隐患整改' && operationTime)
