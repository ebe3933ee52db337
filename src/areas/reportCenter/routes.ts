import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    appProblemGW: Undeclared
    appMotionStatistics: Undeclared
    riskAnalysis: Undeclared
    dutyAnalysis: Undeclared
    studyAnalysis: Undeclared
    usageAnalysis: Undeclared
    reportCenter: Undeclared
    areaConcentrationRank: Undeclared
    fullPipeRateStat: Undeclared
  }
}

export const reportRoutes = [
  screen('appProblemGW', '管网问题'),
  screen('appMotionStatistics', '运营统计'),
  screen('riskAnalysis', '隐患分析'),
  screen('dutyAnalysis', '履职分析'),
  screen('studyAnalysis', '学习分析'),
  screen('usageAnalysis', '使用分析'),
  screen('reportCenter', '报表中心'),
  screen('areaConcentrationRank', '片区浓度排名'),
  screen('fullPipeRateStat', '满管率统计'),
]
