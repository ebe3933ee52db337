/*
 * Ties the ground collapse risk into the map page as a panel, a module, a mode and a button.
 * Module and button both call `showEarthRisk`, which toggles the mode: entering opens the panel's
 * list, and leaving resets the panel.
 */
import type { RecordPanelMembers } from '../appClearDredge/pipeRecords/useRecordPanel'
import { modeEarthRisk } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    earthRisk?: RecordPanelMembers
  }
  interface PageActions {
    showEarthRisk: () => void
  }
}

export default {
  panels: { earthRisk: { load: () => import('./EarthRisk.vue'), module: 'earthRisk', mode: modeEarthRisk } },
  modules: {
    earthRisk: { group: 'execution', title: '地陷风险专题', readOnly: true, open: (page) => page.showEarthRisk() },
  },
  modes: [
    { mode: modeEarthRisk, module: 'earthRisk', end: toIdle, innerStep: (page) => page.panels.earthRisk?.innerStep() },
  ],
  buttons: [
    {
      column: 'module',
      order: 110,
      label: '地陷 风险',
      icon: 'gantanhao',
      run: (page) => page.showEarthRisk(),
      shown: inModule('earthRisk'),
      modes: [modeEarthRisk],
    },
  ],
  actions: (page) => ({
    // Entering goes through `withPanel`, as the panel's component is loaded on demand. Leaving
    // does nothing when there is no panel to reset.
    showEarthRisk: () =>
      page.toggleMode(
        modeEarthRisk,
        () => page.withPanel('earthRisk', (panel) => panel.openList()),
        () => page.panels.earthRisk?.reset(),
      ),
  }),
  // A change to any other module resets the panel, while choosing this one again leaves it as it
  // is.
  beforeModule: (page, id) => void (id !== 'earthRisk' && page.panels.earthRisk?.reset()),
} satisfies Declaration
