/*
 * Joins the home screen of the area with the routes of hazards, declarations and daily duty, and
 * types the child menus that the home screen may be given.
 */
import type { MenuNode } from '@/session/menu'
import { screen } from '@/shell/screen'
import { dailyDutyRoutes } from './dailyDuty/routes'
import { declarationRoutes } from './declarations/routes'
import { hazardRoutes } from './hazards/routes'

declare module '@/shell/screen' {
  interface Screens {
    safeProduction: { params?: { childMenus?: MenuNode[] } }
  }
}

export const safeProductionRoutes = [
  screen('safeProduction', '安全生产', () => import('./home/SafeProductionHome.vue')),
  ...hazardRoutes,
  ...declarationRoutes,
  ...dailyDutyRoutes,
]
