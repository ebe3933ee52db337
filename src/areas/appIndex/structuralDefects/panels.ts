import { modeDailyInspectionLedger, modeHandOverLedger } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    handOverLedger?: { init: () => void; close: () => void }
    dailyInspectionLedger?: { init: () => void; close: () => void }
  }
  interface PageActions {
    showHandOverLedger: () => void
    showDailyInspectionLedger: () => void
  }
}

export default {
  panels: {
    handOverLedger: { module: 'structuralDefects', onlyThere: true },
    dailyInspectionLedger: { module: 'structuralDefects', onlyThere: true },
  },
  modules: { structuralDefects: { group: 'execution', title: '结构性缺陷' } },
  modes: [
    {
      mode: modeHandOverLedger,
      end(page) {
        toIdle(page)
        page.panels.handOverLedger?.close()
      },
    },
    {
      mode: modeDailyInspectionLedger,
      end(page) {
        toIdle(page)
        page.panels.dailyInspectionLedger?.close()
      },
    },
  ],
  buttons: [
    {
      column: 'module',
      order: 120,
      label: '交办 台账',
      icon: 'wenjian',
      run: (page) => page.showHandOverLedger(),
      shown: inModule('structuralDefects'),
      modes: [modeHandOverLedger],
    },
    {
      column: 'module',
      order: 130,
      label: '巡检 台账',
      icon: 'xunjianjilu',
      run: (page) => page.showDailyInspectionLedger(),
      shown: inModule('structuralDefects'),
      modes: [modeDailyInspectionLedger],
    },
  ],
  actions: (page) => ({
    showHandOverLedger: () =>
      page.toggleMode(modeHandOverLedger, () => page.withPanel('handOverLedger', (panel) => panel.init())),
    showDailyInspectionLedger: () =>
      page.toggleMode(modeDailyInspectionLedger, () =>
        page.withPanel('dailyInspectionLedger', (panel) => panel.init()),
      ),
  }),
} satisfies Declaration
