/*
 * Registers the backlog counts of this area and bundles its record and unit handlers. The counts
 * start from one list of records in audit, so the overdue and first-level numbers are parts of
 * unitRegAuditNum. The './accounts' import runs for its side effects alone.
 */
import type { Area } from '../../area'
import { countInBacklog } from '../appHome/backlog'
import './accounts'
import { recordServices } from './recordServices'
import { isAtFirstLevel, isInAudit, isNearlyOverdue, regulations } from './regulations'
import { unitServices } from './unitServices'

countInBacklog(({ position }) => {
  const waiting = regulations.value.filter(isInAudit)
  return {
    unitRegAuditNum: waiting.length,
    unitRegExpiredNum: waiting.filter(isNearlyOverdue).length,
    unitRegPrePushProbNum: waiting.filter(isAtFirstLevel).flatMap((record) => record.regulationProblems ?? []).length,
    // Only who leads an area has audits of their own.
    ...(position.endsWith('片区负责人') && {
      unitPzRegAuditNum: waiting.filter(isAtFirstLevel).length,
    }),
  }
})

export const regulatoryLedger = { handlers: [recordServices, unitServices] } satisfies Area
