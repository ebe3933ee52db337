import type { RouteLocation } from 'vue-router'
import type { ScreenRecord } from '@/shell/screen'

declare module 'vue-router' {
  interface RouteMeta {
    /** The map page shows its household view on such a screen. Ask the function of this name. */
    sewageListActive?: true
  }
}

/** The map page shows its household view while such a screen is open. */
export const withHouseholds = (record: ScreenRecord): ScreenRecord => ({
  ...record,
  meta: { ...record.meta, sewageListActive: true },
})

/**
 * Whether the flag `sewageListActive` stands on the shown screen itself. The `meta` of a route also
 * holds what the screens around it say, and would give the flag to all of cover maintenance.
 */
export const sewageListActive = ({ matched }: Pick<RouteLocation, 'matched'>) =>
  matched.at(-1)?.meta.sewageListActive === true
