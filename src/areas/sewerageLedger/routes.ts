import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    hookSuperviseStat: Undeclared
    superviseAuditStat: Undeclared
    appDraingeUnitAnalyze: Undeclared
  }
}

export const drainageUnitRoutes = [
  screen('hookSuperviseStat', '挂接监管统计'),
  screen('superviseAuditStat', '监管审核统计'),
  screen('appDraingeUnitAnalyze', '排水单元备案统计'),
]
