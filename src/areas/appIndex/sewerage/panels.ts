/*
 * Declares the sewerage mode of the map page, with its button, its cross-hair and the action that
 * opens the household list. The button calls showSewerage, which switches the mode, and in that
 * mode a tap goes to the screen that has put itself into routerView.
 */
import type { HearsTaps } from '@/map/panel'
import { openScreen, replaceScreen, shownScreen } from '@/shell/navigation'
import { modeSewerage } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    /** The household screens are no panel of the table: the one that waits for a tap puts itself here. */
    routerView?: HearsTaps
  }
  interface PageActions {
    showSewerage: () => void
  }
}

export default {
  modes: [
    {
      mode: modeSewerage,
      // usePointClick clears isPsClick but leaves routerView in place, so this flag tells whether
      // that screen still waits for a tap.
      takes: (page) => page.isPsClick,
      tap: (page, tap) => page.panels.routerView?.pointClick(tap),
      end: toIdle,
    },
  ],
  buttons: [
    {
      column: 'module',
      order: 90,
      label: '排水户',
      icon: 'paishuihu',
      run: (page) => page.showSewerage(),
      shown: inModule('unitJudge'),
      modes: [modeSewerage],
    },
  ],
  crossHair: (page) => page.mode === modeSewerage && shownScreen()?.name === 'newSewerage',
  actions: (page) => ({
    showSewerage() {
      setTimeout(page.handlePshAggregation, 200)
      const open = page.hasMovedOn() ? replaceScreen : openScreen
      page.toggleMode(modeSewerage, () => open('sewerageList'))
    },
  }),
} satisfies Declaration
