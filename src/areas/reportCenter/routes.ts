/*
 * Names the nine screens of the report area for the type system and builds their routes. Each
 * route pairs a name with a title and a function that imports the component, so no component is
 * loaded along with this list.
 */
import { screen } from '@/shell/screen'

/**
 * Merges into the existing interface. `TakesNothing` needs no import, as it is looked up in the
 * scope of the extended module.
 */
declare module '@/shell/screen' {
  interface Screens {
    appProblemGW: TakesNothing
    appMotionStatistics: TakesNothing
    riskAnalysis: TakesNothing
    dutyAnalysis: TakesNothing
    studyAnalysis: TakesNothing
    usageAnalysis: TakesNothing
    reportCenter: TakesNothing
    areaConcentrationRank: TakesNothing
    fullPipeRateStat: TakesNothing
  }
}

export const reportRoutes = [
  screen('appProblemGW', '管网问题', () => import('./problems/AppProblemGW.vue')),
  screen('appMotionStatistics', '运营统计', () => import('./lengthRank/AppMotionStatistics.vue')),
  screen('riskAnalysis', '隐患分析', () => import('./analyses/RiskAnalysis.vue')),
  screen('dutyAnalysis', '履职分析', () => import('./analyses/DutyAnalysis.vue')),
  screen('studyAnalysis', '学习分析', () => import('./analyses/StudyAnalysis.vue')),
  screen('usageAnalysis', '使用分析', () => import('./analyses/UsageAnalysis.vue')),
  screen('reportCenter', '报表中心', () => import('./ReportCenter.vue')),
  screen('areaConcentrationRank', '片区浓度排名', () => import('./areaRank/AreaConcentrationRank.vue')),
  screen('fullPipeRateStat', '满管率统计', () => import('./fullPipe/FullPipeRateStat.vue')),
]
