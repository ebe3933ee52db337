/*
 * Declares the filing list for the map page: panel, module, mode, button and action. Module and
 * button both lead to `showUnitList`, which sets the mode and then opens the panel once it is
 * available. The exception is a visit from a patrol record, where the module opens the regulatory
 * ledger.
 */
import type { UnitFilingRecord } from '@/net/pipeService'
import { backTo } from '@/shell/navigation'
import type { MapPage } from '../page/mapPage'
import { modeUnitList } from '../page/modeNumbers'
import { toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    unitList?: {
      openList: () => void
      reset: () => void
      cancle: () => void
      getUnitList: () => UnitFilingRecord[]
      /** How many filings wait for their review on site. */
      waiting: number
      /** Nothing while the list shows. */
      stepBack: (() => void) | undefined
    }
  }
  interface PageActions {
    showUnitList: () => void
  }
}

function openUnits(page: MapPage) {
  // The same flag hides the button, so a view-only page offers neither way to the list.
  if (page.drainageUnitViewOnly) return
  if (page.visit.query.isFromPatrolRecord) page.showRegulatoryLedger()
  else page.showUnitList()
}

export default {
  panels: { unitList: { load: () => import('./UnitList.vue'), module: 'unitJudge', mode: modeUnitList } },
  modules: { unitJudge: { group: 'execution', title: '排水单元核查', layer: '排水单元', open: openUnits } },
  modes: [
    {
      mode: modeUnitList,
      module: 'unitJudge',
      end(page) {
        toIdle(page)
        page.panels.unitList?.cancle()
      },
      // Undefined while the list shows or the panel is absent, so there is no inner step then.
      innerStep: (page) => page.panels.unitList?.stepBack,
      leave() {
        backTo('appHome')
        return true
      },
    },
  ],
  buttons: [
    {
      column: 'module',
      order: 30,
      label: '备案 列表',
      icon: 'paishuihubanzhengdengji',
      // The tool at work is ended first, so that it can ask about unsaved input.
      run: (page) => (page.mode === modeUnitList ? page.showUnitList() : void page.reset(page.showUnitList)),
      shown: (page) => page.currentModuleId === 'unitJudge' && !page.drainageUnitViewOnly,
      modes: [modeUnitList],
      // The count comes from the panel, so it is 0 until that exists.
      badge: (page) => page.panels.unitList?.waiting ?? 0,
    },
  ],
  actions: (page) => ({
    showUnitList() {
      page.mode = modeUnitList
      void page.withPanel('unitList', (panel) => panel.openList())
    },
  }),
  // Only a change to another module resets the panel; opening this one again leaves it as it is.
  beforeModule: (page, id) => void (id !== 'unitJudge' && page.panels.unitList?.reset()),
} satisfies Declaration
