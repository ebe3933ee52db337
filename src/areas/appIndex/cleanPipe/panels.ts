/*
 * Declares the washing panel to the map page, with its mode, module, button and actions. Button
 * and module both go through `showCleanPipe`, which toggles the mode: one side opens the list by
 * way of `withPanel`, the other resets the panel if it is there.
 */
import type { RecordPanelMembers } from '../appClearDredge/pipeRecords/useRecordPanel'
import { modeCleanPipe } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    cleanPipe?: RecordPanelMembers
  }
  interface PageActions {
    showCleanPipe: () => void
  }
}

export default {
  panels: { cleanPipe: { load: () => import('./CleanPipe.vue'), module: 'cleanPipe', mode: modeCleanPipe } },
  modules: {
    cleanPipe: { group: 'execution', title: '洗管洗井', readOnly: true, open: (page) => page.showCleanPipe() },
  },
  modes: [
    { mode: modeCleanPipe, module: 'cleanPipe', end: toIdle, innerStep: (page) => page.panels.cleanPipe?.innerStep() },
  ],
  buttons: [
    {
      column: 'module',
      order: 100,
      label: '洗管 洗井',
      icon: 'xiguanxijing',
      run: (page) => page.showCleanPipe(),
      shown: inModule('cleanPipe'),
      modes: [modeCleanPipe],
    },
  ],
  actions: (page) => ({
    showCleanPipe: () =>
      page.toggleMode(
        modeCleanPipe,
        () => page.withPanel('cleanPipe', (panel) => panel.openList()),
        () => page.panels.cleanPipe?.reset(),
      ),
  }),
  // Choosing another module resets the panel, which also drops a record announced for it. Its own
  // module leaves it as it is.
  beforeModule: (page, id) => void (id !== 'cleanPipe' && page.panels.cleanPipe?.reset()),
} satisfies Declaration
