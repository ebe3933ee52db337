/*
 * Registers the screens for daily duty, next-day plans and their records, and types what each one
 * takes when opened. The declaration merges into the shared `Screens` interface and leaves nothing
 * at run time, while `dailyDutyRoutes` supplies the titles and components. Both sides use the same
 * names, so a new screen needs an entry in each.
 */
import type { DailyPerformCheck, DailyReport, DeclareChildType, InfoType, PlanProject } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { screen } from '@/shell/screen'
import type { KeptList } from '../listing'

/** Where a check-in is due. */
export type CheckInQuery = {
  infoId: Id
  infoName: string
  infoType: InfoType
  declareChildType: DeclareChildType
  checkType: DeclareChildType
  /** When a colleague has handed it to the user. */
  checkDispatchId?: Id | null
}

declare module '@/shell/screen' {
  interface Screens {
    dailyDuty: TakesNothing
    dailyDutySubmit: { query: CheckInQuery }
    dailyDutyRecord: KeptList
    /**
     * `openCheck` passes the whole check-in here, not its id; the screen has to cope with a
     * missing `item`, since it is optional.
     */
    dailyDutyDetail: { query: { item?: DailyPerformCheck } }
    nextDayPlan: TakesNothing
    nextDayPlanRecord: KeptList
    nextDayPlanSubmit: { query?: { projectInfo?: PlanProject } }
    nextDayPlanDetail: { query: { id: Id } }
    dailyWorkSummary: KeptList
    dailyReportLedger: KeptList
    dailyReportDetail: { params: { item: DailyReport } }
  }
}

/**
 * Each component sits behind a function with a dynamic import, so its code is loaded only when
 * that function is called.
 */
export const dailyDutyRoutes = [
  screen('dailyDuty', '日常履职', () => import('./checkIn/DailyDuty.vue')),
  screen('dailyDutySubmit', '日常履职', () => import('./checkIn/DailyDutySubmit.vue')),
  screen('dailyDutyRecord', '打卡记录', () => import('./records/DailyDutyRecord.vue')),
  screen('dailyDutyDetail', '打卡详情', () => import('./checkIn/DailyDutyDetail.vue')),
  screen('nextDayPlan', '次日计划', () => import('./plans/NextDayPlan.vue')),
  screen('nextDayPlanRecord', '计划记录', () => import('./records/NextDayPlanRecord.vue')),
  screen('nextDayPlanSubmit', '次日计划', () => import('./plans/NextDayPlanSubmit.vue')),
  screen('nextDayPlanDetail', '次日计划', () => import('./plans/NextDayPlanDetail.vue')),
  screen('dailyWorkSummary', '日常信息汇总', () => import('./records/DailyWorkSummary.vue')),
  screen('dailyReportLedger', '每日报告台账', () => import('./records/DailyReportLedger.vue')),
  screen('dailyReportDetail', '每日报告详情', () => import('./records/DailyReportDetail.vue')),
]
