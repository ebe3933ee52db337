/*
 * Declares the dredging panel to the map page: how it is loaded, its module, its mode, its button
 * and what other parts of the page may ask of it. The state that ties these together is
 * `page.clearDredge.pageType`, which outlives the mode: while it is filled and another mode runs,
 * an order counts as waiting and the button offers the way back.
 */
import type { HearsTaps, StepsBack } from '@/map/panel'
import type { MapPage } from '../page/mapPage'
import { modeClearDredge } from '../page/modeNumbers'
import { closing, inModule, pageTypeOf, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    clearDredge?: HearsTaps & StepsBack
  }
  interface PageActions {
    showClearDredge: () => void
  }
}

/** The panel keeps its page only for an order that is open. */
const orderWaits = ({ mode, clearDredge }: MapPage) => mode !== modeClearDredge && Boolean(clearDredge.pageType)

export default {
  panels: {
    clearDredge: {
      load: () => import('./ClearDredge.vue'),
      loadWith: ['clearDredge'],
      mode: modeClearDredge,
      bind: (page) => ({ ...pageTypeOf(page.clearDredge), onClose: closing(page, modeClearDredge) }),
    },
  },
  modules: {
    clearDredge: { group: 'execution', title: '清疏工单', readOnly: true, open: (page) => page.showClearDredge() },
  },
  modes: [
    {
      mode: modeClearDredge,
      tap: (page, tap) => page.panels.clearDredge?.pointClick(tap),
      // Hands over the function itself without calling it, and undefined as long as the panel is
      // not there.
      innerStep: (page) => page.panels.clearDredge?.goBack,
      end: toIdle,
    },
  ],
  buttons: [
    {
      column: 'map',
      order: 130,
      label: (page) => (orderWaits(page) ? '返回 工单' : '清疏'),
      icon: 'qingshu1',
      run: (page) => page.showClearDredge(),
      shown: inModule('clearDredge'),
      modes: [modeClearDredge],
    },
  ],
  actions: (page) => ({
    // `||=` starts at the list of all orders only when no page is kept, so a waiting order comes
    // back where it was left.
    showClearDredge: () => page.toggleMode(modeClearDredge, () => (page.clearDredge.pageType ||= 'allOrder')),
  }),
  waitingWork: (page) => (orderWaits(page) ? page.showClearDredge : undefined),
  // Another module gives up the waiting order: with an empty page the button reads '清疏' again and
  // `waitingWork` answers undefined.
  beforeModule: (page, id) => void (id !== 'clearDredge' && (page.clearDredge.pageType = '')),
} satisfies Declaration
