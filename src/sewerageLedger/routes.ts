/*
 * Builds three statistics routes, passing `screen` a name and a title.
 */
import { screen } from '@/shell/screen'

export const drainageUnitRoutes = [
  screen('hookSuperviseStat', '挂接监管统计'),
  screen('superviseAuditStat', '监管审核统计'),
  screen('appDraingeUnitAnalyze', '排水单元备案统计'),
]
