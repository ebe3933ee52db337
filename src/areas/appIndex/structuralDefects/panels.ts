/*
 * Two ledgers are declared as panels of the page, each tied to a mode of its own. A button calls a
 * page action, the action toggles the mode, and the panel belongs to that mode. Both panels load
 * the same component and differ in the `orderType` bound to it.
 */
import { modeDailyInspectionLedger, modeHandOverLedger } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

/**
 * Merging these names into the page's interfaces lets the buttons below call the new actions with
 * their types checked.
 */
declare module '../page/panels' {
  interface Panels {
    handOverLedger?: object
    dailyInspectionLedger?: object
  }
  interface PageActions {
    showHandOverLedger: () => void
    showDailyInspectionLedger: () => void
  }
}

/**
 * The import waits until `load` is called, so the component is not fetched along with this
 * declaration.
 */
const load = () => import('./DefectLedger.vue')

export default {
  // A ledger is built anew at every opening, and takes its layers and taps along when it goes.
  panels: {
    handOverLedger: { load, mode: modeHandOverLedger, onlyThere: true, bind: () => ({ orderType: 1 }) },
    dailyInspectionLedger: { load, mode: modeDailyInspectionLedger, onlyThere: true, bind: () => ({ orderType: 2 }) },
  },
  modules: { structuralDefects: { group: 'execution', title: '结构性缺陷' } },
  modes: [
    { mode: modeHandOverLedger, end: toIdle },
    { mode: modeDailyInspectionLedger, end: toIdle },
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
    showHandOverLedger: () => page.toggleMode(modeHandOverLedger, () => {}),
    showDailyInspectionLedger: () => page.toggleMode(modeDailyInspectionLedger, () => {}),
  }),
} satisfies Declaration
