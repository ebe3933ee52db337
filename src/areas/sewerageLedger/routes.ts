import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    hookSuperviseStat: TakesNothing
    superviseAuditStat: TakesNothing
    appDraingeUnitAnalyze: TakesNothing
  }
}

export const drainageUnitRoutes = [
  screen('hookSuperviseStat', '挂接监管统计', () => import('./HookSuperviseStat.vue')),
  screen('superviseAuditStat', '监管审核统计', () => import('./SuperviseAuditStat.vue')),
  screen('appDraingeUnitAnalyze', '排水单元备案统计', () => import('./AppDraingeUnitAnalyze.vue')),
]
