import { eventBus } from '@/shell/eventBus'
import type { MapPage } from '../page/mapPage'
import { modeSiteSupervision } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    siteSupervision?: object
    sitePopover?: object
  }
  interface PageActions {
    showSiteSupervision: () => void
  }
}

const sites = (page: MapPage) => ({
  sitePopoverData: page.sitePopoverData,
  'onUpdate:sitePopoverData': (data: unknown[]) => (page.sitePopoverData = data),
})

export default {
  panels: {
    siteSupervision: {
      loadWith: ['siteSupervision'],
      when: (page) => page.isShowSiteSupervision,
      bind: (page) => ({ ...sites(page), isSiteSupervisionMenu: page.currentModuleId === 'siteSupervision' }),
    },
    sitePopover: { module: 'siteSupervision', bind: sites },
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
          page.isShowSiteSupervision = true
          page.mapTitle = '工地监管'
          void page.withPanel('siteSupervision', () => eventBus.emit('showSiteSupervisionList'))
          void page.withPanel('sitePopover', () => eventBus.emit('initPopoverOfSiteSupervision', page.baseView))
        },
        () => (page.isShowSiteSupervision = false),
      ),
  }),
  beforeModule: (page) => void (page.isShowSiteSupervision = false),
} satisfies Declaration
