/*
 * Plugs site supervision into the map page: its two panels, module, mode and button, with the
 * types that they add to the page. The module, the button and leaving the mode all call the one
 * action `showSiteSupervision`, which opens and closes through `toggleMode`. The flag
 * `isShowSiteSupervision` ties the action to the panel, whose `when` reads it.
 */
import { eventBus } from '@/shell/eventBus'
import type { MapPage } from '../page/mapPage'
import { modeIdle, modeSiteSupervision } from '../page/modeNumbers'
import { inMode, inModule, toIdle, type Declaration } from '../page/panels'
import type { SiteWorkOrder } from './siteService'

declare module '@/shell/eventBus' {
  interface BusEvents {
    goDetailForSiteSupervision: SiteWorkOrder
  }
}

declare module '../page/panels' {
  interface Panels {
    siteSupervision?: object
    sitePopover?: object
  }
  interface PageActions {
    showSiteSupervision: () => void
  }
}

/**
 * A value and its update handler, in the form that Vue's `v-model` expects. Both panels bind it,
 * so they share the list kept on the page.
 */
const sites = (page: MapPage) => ({
  sitePopoverData: page.sitePopoverData,
  'onUpdate:sitePopoverData': (data: unknown[]) => (page.sitePopoverData = data),
})

export default {
  panels: {
    siteSupervision: {
      load: () => import('./SiteSupervision.vue'),
      loadWith: ['siteSupervision'],
      // The dock has no room for it beside another tool's panel.
      when: (page) => page.isShowSiteSupervision && inMode(modeIdle, modeSiteSupervision)(page),
      bind: (page) => ({ ...sites(page), isSiteSupervisionMenu: page.currentModuleId === 'siteSupervision' }),
    },
    sitePopover: { load: () => import('./SitePopover.vue'), module: 'siteSupervision', bind: sites },
  },
  modules: {
    siteSupervision: {
      group: 'execution',
      title: '工地监管',
      layer: '工地监管',
      open: (page) => page.showSiteSupervision(),
    },
  },
  modes: [{ mode: modeSiteSupervision, end: toIdle, leave: (page) => page.showSiteSupervision() }],
  buttons: [
    {
      column: 'module',
      order: 50,
      label: '工地 监管',
      icon: 'zaijiangongdianjian',
      run: (page) => page.showSiteSupervision(),
      shown: inModule('siteSupervision'),
      modes: [modeSiteSupervision],
    },
  ],
  actions: (page) => ({
    showSiteSupervision: () =>
      page.toggleMode(
        modeSiteSupervision,
        () => {
          // Has to be set before `withPanel` below, since the panel's `when` depends on it.
          page.isShowSiteSupervision = true
          page.mapTitle = '工地监管'
          // The event is handed over as a callback and not emitted here, which leaves its moment
          // to `withPanel`.
          void page.withPanel('siteSupervision', () => eventBus.emit('showSiteSupervisionList'))
        },
        () => (page.isShowSiteSupervision = false),
      ),
  }),
  // Clears the flag directly, as calling the action would toggle the mode.
  beforeModule: (page) => void (page.isShowSiteSupervision = false),
} satisfies Declaration
