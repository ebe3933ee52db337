import type { Area } from '../../area'
import { countInBacklog } from '../appHome/backlog'
import './accounts'
import { recordServices } from './recordServices'
import { isInAudit, isNearlyOverdue, regulations } from './regulations'
import { unitServices } from './unitServices'

countInBacklog(({ position }) => {
  const waiting = regulations.value.filter(isInAudit)
  return {
    unitRegAuditNum: waiting.length,
    unitRegExpiredNum: waiting.filter(isNearlyOverdue).length,
    // Only who leads an area has audits of their own.
    ...(position.endsWith('片区负责人') && {
      unitPzRegAuditNum: waiting.filter(({ auditStatus }) => auditStatus === '3' || auditStatus === '7').length,
    }),
  }
})

export const regulatoryLedger = { handlers: [recordServices, unitServices] } satisfies Area
