import type { RiskEliminateReport } from '@/net/safeProdService'
import { openScreen } from '@/shell/navigation'

/** Opens a row of a list to be looked at. */
export const viewHazard = (
  from: 'riskLedger' | 'myReportRisk' | 'myHandleRisk',
  { id, auditType }: RiskEliminateReport,
) => openScreen('riskDetail', { query: { from, data: { reportId: id, auditType } } })
