/*
 * Ties the drainage consultation into the map page as a panel, a module, a mode and a button.
 * Module, button and the mode's `leave` all call `showDesignConsultation`, which toggles the mode:
 * entering raises the flag that the panel's `when` reads and sets the map title, and leaving
 * lowers the flag.
 */
import { modeDesignConsultation } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    designConsultation?: object
  }
  interface PageActions {
    showDesignConsultation: () => void
  }
}

export default {
  panels: {
    designConsultation: {
      load: () => import('./DesignConsultation.vue'),
      loadWith: ['design-consultation'],
      mode: modeDesignConsultation,
      when: (page) => page.isShowDesignConsultation,
    },
  },
  modules: {
    'design-consultation': { group: 'execution', title: '排水咨询', open: (page) => page.showDesignConsultation() },
  },
  modes: [{ mode: modeDesignConsultation, end: toIdle, leave: (page) => page.showDesignConsultation() }],
  buttons: [
    {
      column: 'module',
      order: 70,
      label: '排水 咨询',
      icon: 'pingjia',
      run: (page) => page.showDesignConsultation(),
      shown: inModule('design-consultation'),
      modes: [modeDesignConsultation],
    },
  ],
  actions: (page) => ({
    showDesignConsultation: () =>
      page.toggleMode(
        modeDesignConsultation,
        () => {
          page.isShowDesignConsultation = true
          page.mapTitle = '排水咨询'
        },
        () => (page.isShowDesignConsultation = false),
      ),
  }),
  // The id of the next module plays no part, so the flag goes down even when the same module is
  // chosen again.
  beforeModule: (page) => void (page.isShowDesignConsultation = false),
} satisfies Declaration
