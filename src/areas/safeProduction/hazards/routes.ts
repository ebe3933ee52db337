import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    riskReport: Undeclared
    riskDetail: Undeclared
    riskLedger: Undeclared
    myReportRisk: Undeclared
    riskHandle: Undeclared
    myHandleRisk: Undeclared
    riskHistoryRecord: Undeclared
  }
}

export const hazardRoutes = [
  screen('riskReport', '隐患上报'),
  screen('riskDetail', '隐患排查治理'),
  screen('riskLedger', '隐患台账'),
  screen('myReportRisk', '我的上报'),
  screen('riskHandle', '隐患处理'),
  screen('myHandleRisk', '我的处理'),
  screen('riskHistoryRecord', '历史记录'),
]
