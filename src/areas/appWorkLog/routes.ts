import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    appStatistics: Undeclared
    appReceiveLog: Undeclared
    appWorkLog: Undeclared
    executionSummaryLog: Undeclared
  }
}

export const workLogRoutes = [
  screen('appStatistics', '接收统计'),
  screen('appReceiveLog', '接收日志'),
  screen('appWorkLog', '运行图日志'),
  screen('executionSummaryLog', '运行统计'),
]
