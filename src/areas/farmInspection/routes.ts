import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    appFarmPollutionInspection: Undeclared
    inspectionRecordReport: Undeclared
    inspectionProblemReport: Undeclared
    farmProblemReportList: Undeclared
    inspectionProblemDetail: Undeclared
    inspectionProblemHandle: Undeclared
    inspectionRecordDetail: Undeclared
    allRecordList: Undeclared
  }
}

export const farmRoutes = [
  screen('appFarmPollutionInspection', '农污巡检'),
  screen('inspectionRecordReport', '日常巡检表'),
  screen('inspectionProblemReport', '农污问题上报'),
  screen('farmProblemReportList', '问题列表'),
  screen('inspectionProblemDetail', '农污问题上报详情'),
  screen('inspectionProblemHandle', '农污问题处理'),
  screen('inspectionRecordDetail', '巡检记录上报详情'),
  screen('allRecordList', '巡检列表'),
]
