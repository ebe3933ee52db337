/*
 * Declares the hazard screens twice over: `Screens` types what an opener may pass, and
 * `hazardRoutes` ties each name to a title and a component. The two meet by name, so a new screen
 * needs an entry in both. The components are imported dynamically, which keeps them out of the
 * initial load.
 */
import type { RiskEliminateReport } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { screen } from '@/shell/screen'
import type { KeptList } from '../listing'

/** What an opener knows of the hazard, and of the message or task that leads to it. */
export interface RiskDetailQuery {
  from: string
  data: {
    reportId: Id
    title?: string
    taskName?: string
    isSelfEliminate?: number
    // From a message
    pushType?: number | string
    mesId?: Id
    hasRead?: 0 | 1
    // From a list
    auditType?: string
    taskId?: Id
    tabNum?: number
  }
}

/**
 * Picked from the service type, so a field renamed there fails to compile here instead of arriving
 * empty in the form.
 */
export type EditedReport = Pick<
  RiskEliminateReport,
  | 'id'
  | 'reportType'
  | 'infoId'
  | 'reportPicIds'
  | 'riskType'
  | 'riskGrade'
  | 'riskDescribe'
  | 'reformTimeLimit'
  | 'remark'
>

declare module '@/shell/screen' {
  interface Screens {
    riskReport: { query?: { canEdit?: boolean; data?: EditedReport } }
    riskDetail: { query: RiskDetailQuery }
    riskLedger: KeptList
    myReportRisk: KeptList
    /**
     * Keeps `shouldReload` in `params` and adds an optional tab in `query`.
     */
    riskHandle: KeptList & { query?: { data?: { tabNum?: number } } }
    myHandleRisk: KeptList
    riskHistoryRecord: KeptList
  }
}

export const hazardRoutes = [
  screen('riskReport', '隐患上报', () => import('./report/RiskReport.vue')),
  screen('riskDetail', '隐患排查治理', () => import('./detail/RiskDetail.vue')),
  screen('riskLedger', '隐患台账', () => import('./lists/RiskLedger.vue')),
  screen('myReportRisk', '我的上报', () => import('./lists/MyReportRisk.vue')),
  screen('riskHandle', '隐患处理', () => import('./lists/RiskHandle.vue')),
  screen('myHandleRisk', '我的处理', () => import('./lists/MyHandleRisk.vue')),
  screen('riskHistoryRecord', '历史记录', () => import('./lists/RiskHistoryRecord.vue')),
]
