/*
 * Hooks cover repair into the map page: the module entry and the button both run one action, which
 * turns the mode on and opens the repair screens, or goes back to the page if the mode is already
 * on.
 */
import { openScreen } from '@/shell/navigation'
import { modeWellLidMaintain } from '../page/modeNumbers'
import { inModule, keepTaps, toIdle, type Declaration } from '../page/panels'

/**
 * Merges the action into the page's type, so that `page.showWellLidMaintain()` compiles.
 */
declare module '../page/panels' {
  interface PageActions {
    showWellLidMaintain: () => void
  }
}

export default {
  modules: {
    wellLidMaintain: {
      group: 'execution',
      title: '井盖维修',
      readOnly: true,
      open: (page) => page.showWellLidMaintain(),
    },
  },
  // Its screens listen to the map themselves.
  modes: [{ mode: modeWellLidMaintain, tap: keepTaps, end: toIdle }],
  buttons: [
    {
      column: 'module',
      order: 60,
      label: '井盖 维修',
      icon: 'jinggaiweixiu',
      run: (page) => page.showWellLidMaintain(),
      shown: inModule('wellLidMaintain'),
      modes: [modeWellLidMaintain],
    },
  ],
  actions: (page) => ({
    showWellLidMaintain() {
      // Its screens lie in the history above the page; leaving them ends the mode.
      if (page.mode === modeWellLidMaintain) return page.backToPage()
      // The flag is passed on only when truthy; otherwise the query stays empty.
      const { isFromPatrolRecord } = page.visit.query
      page.toggleMode(modeWellLidMaintain, () =>
        openScreen('wellLidMaintain', { query: isFromPatrolRecord ? { isFromPatrolRecord } : {} }),
      )
    },
  }),
} satisfies Declaration
