import type { RouteRecordRaw } from 'vue-router'
import { dredgeRoutes } from '@/areas/appIndex/appClearDredge/routes'
import { emergencyRoutes } from '@/areas/appEmergencyCommand/routes'
import { homeRoutes } from '@/areas/appHome/routes'
import { mapRoutes } from '@/areas/appIndex/routes'
import { patrolRouteList } from '@/areas/appPipeInspect/routes'
import { workLogRoutes } from '@/areas/appWorkLog/routes'
import { farmRoutes } from '@/areas/farmInspection/routes'
import { monitorRoutes } from '@/areas/onlineMonitor/routes'
import { studyRoutes } from '@/areas/safeProduction/onlineStudy/routes'
import { reportRoutes } from '@/areas/reportCenter/routes'
import { safeProductionRoutes } from '@/areas/safeProduction/routes'
import { drainageUnitRoutes } from '@/areas/sewerageLedger/routes'
import { sewageRoutes } from '@/areas/sewageSystemMonitoring/routes'
import { signinRoutes } from '@/areas/signin/routes'
import { workOrderRoutes } from '@/areas/workOrderList/routes'

/** Every screen of the app. An area brings its own list; the order has no meaning. */
export const routeTable = [
  ...signinRoutes,
  ...homeRoutes,
  ...mapRoutes,
  ...monitorRoutes,
  ...sewageRoutes,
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
