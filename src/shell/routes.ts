import type { RouteRecordRaw } from 'vue-router'
import { homeRoutes } from '@/appHome/routes'
import { signinRoutes } from '@/signin/routes'

declare module 'vue-router' {
  interface RouteMeta {
    title?: string
    /** The map page shows its household view on such a screen. */
    sewageListActive?: true
  }
}

/** Every screen of the app. An area brings its own list; the order has no meaning. */
export const routeTable: RouteRecordRaw[] = [...signinRoutes, ...homeRoutes]
