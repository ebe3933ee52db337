import { screen, within } from '@/shell/screen'
import type { HandedRecord } from './page/visits'
import { householdRoutes } from './sewerage/routes'
import { coverRoutes } from './wellLidMaintain/routes'

declare module '@/shell/screen' {
  interface Screens {
    appIndex: {
      /** Set when the user comes from a running task, or from one of a patrol's records. */
      query?: { isFromPatrol?: boolean; isFromClean?: boolean; isFromPatrolRecord?: boolean }
      /** What to show on the map: a change or problem, or the area of an order. */
      params?: { data?: HandedRecord; order?: { wkt?: string } }
    }
    appReviewLog: TakesNothing
    problemStatistical: TakesNothing
    siteSupervisionStat: TakesNothing
  }
}

export const mapRoutes = [
  within(
    screen('appIndex', '管网地图', () => import('./page/AppIndex.vue')),
    [householdRoutes, coverRoutes],
  ),
  screen('appReviewLog', '核查日志', () => import('./dataCheck/AppReviewLog.vue')),
  screen('problemStatistical', '问题点统计', () => import('./problemPointCheck/ProblemStatistical.vue')),
  screen('siteSupervisionStat', '工地监管统计', () => import('./siteSupervision/SiteSupervisionStat.vue')),
]
