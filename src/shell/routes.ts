import type { RouteLocation, RouteRecordRaw } from 'vue-router'
import { dredgeRoutes } from '@/appClearDredge/routes'
import { emergencyRoutes } from '@/appEmergencyCommand/routes'
import { homeRoutes } from '@/appHome/routes'
import { mapRoutes } from '@/appIndex/routes'
import { patrolRouteList } from '@/appPipeInspect/routes'
import { workLogRoutes } from '@/appWorkLog/routes'
import { farmRoutes } from '@/farmInspection/routes'
import { monitorRoutes } from '@/onlineMonitor/routes'
import { studyRoutes } from '@/onlineStudy/routes'
import { reportRoutes } from '@/reportCenter/routes'
import { safeProductionRoutes } from '@/safeProduction/routes'
import { drainageUnitRoutes } from '@/sewerageLedger/routes'
import { signinRoutes } from '@/signin/routes'
import { workOrderRoutes } from '@/workOrderList/routes'

declare module 'vue-router' {
  interface RouteMeta {
    title?: string
    /** The map page shows its household view on such a screen. Ask the function of this name. */
    sewageListActive?: true
  }
}

/** Every screen of the app. An area brings its own list; the order has no meaning. */
export const routeTable = [
  ...signinRoutes,
  ...homeRoutes,
  ...mapRoutes,
  ...monitorRoutes,
  ...workOrderRoutes,
  ...workLogRoutes,
  ...dredgeRoutes,
  ...safeProductionRoutes,
  ...drainageUnitRoutes,
  ...emergencyRoutes,
  ...reportRoutes,
  ...farmRoutes,
  ...studyRoutes,
  ...patrolRouteList,
] as RouteRecordRaw[]

/**
 * Whether the flag `sewageListActive` stands on the shown screen itself. The `meta` of a route also
 * holds what the screens around it say, and would give the flag to all of cover maintenance.
 */
export const sewageListActive = ({ matched }: Pick<RouteLocation, 'matched'>) =>
  matched.at(-1)?.meta.sewageListActive === true
