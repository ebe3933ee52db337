import { screen } from '@/shell/screen'
import { dailyDutyRoutes } from './dailyDuty/routes'
import { declarationRoutes } from './declarations/routes'
import { hazardRoutes } from './hazards/routes'

declare module '@/shell/screen' {
  interface Screens {
    safeProduction: Undeclared
  }
}

export const safeProductionRoutes = [
  screen('safeProduction', '安全生产'),
  ...hazardRoutes,
  ...declarationRoutes,
  ...dailyDutyRoutes,
]
