/*
 * Merges four names into `Screens` and lists a screen for each. A page's component is imported
 * only when its loader is called.
 */
import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    appStatistics: TakesNothing
    appReceiveLog: TakesNothing
    appWorkLog: TakesNothing
    executionSummaryLog: TakesNothing
  }
}

export const workLogRoutes = [
  screen('appStatistics', '接收统计', () => import('./AppStatistics.vue')),
  screen('appReceiveLog', '接收日志', () => import('./AppReceiveLog.vue')),
  screen('appWorkLog', '运行图日志', () => import('./AppWorkLog.vue')),
  screen('executionSummaryLog', '运行统计', () => import('./ExecutionSummaryLog.vue')),
]
