import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    dailyDuty: Undeclared
    dailyDutySubmit: Undeclared
    dailyDutyRecord: Undeclared
    dailyDutyDetail: Undeclared
    nextDayPlan: Undeclared
    nextDayPlanRecord: Undeclared
    nextDayPlanSubmit: Undeclared
    nextDayPlanDetail: Undeclared
    dailyWorkSummary: Undeclared
    dailyReportLedger: Undeclared
    dailyReportDetail: Undeclared
  }
}

export const dailyDutyRoutes = [
  screen('dailyDuty', '日常履职'),
  screen('dailyDutySubmit', '日常履职'),
  screen('dailyDutyRecord', '打卡记录'),
  screen('dailyDutyDetail', '打卡详情'),
  screen('nextDayPlan', '次日计划'),
  screen('nextDayPlanRecord', '计划记录'),
  screen('nextDayPlanSubmit', '次日计划'),
  screen('nextDayPlanDetail', '次日计划'),
  screen('dailyWorkSummary', '日常信息汇总'),
  screen('dailyReportLedger', '每日报告台账'),
  screen('dailyReportDetail', '每日报告详情'),
]
