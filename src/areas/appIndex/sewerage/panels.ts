import { nextTick } from 'vue'
import type { HearsTaps } from '@/map/panel'
import { openScreen, replaceScreen } from '@/shell/navigation'
import { modeSewerage } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    /** The household screens are no panel of the table: they put themselves into `page.panels`. */
    routerView?: HearsTaps & { resetFunc?: () => void; mapJumpWithQueryObj?: () => void }
  }
  interface PageActions {
    showSewerage: () => void
  }
}

export default {
  modes: [
    {
      mode: modeSewerage,
      takes: (page) => page.isPsClick,
      taker: (page, tap) => page.panels.routerView?.pointClick(tap),
      end: toIdle,
    },
  ],
  buttons: [
    {
      column: 'module',
      order: 90,
      label: '排水 户',
      icon: 'paishuihu',
      run: (page) => page.showSewerage(),
      shown: inModule('unitJudge'),
      modes: [modeSewerage],
    },
  ],
  actions: (page) => ({
    showSewerage() {
      setTimeout(page.handlePshAggregation, 200)
      const open = page.hasMovedOn() ? replaceScreen : openScreen
      page.toggleMode(modeSewerage, async () => {
        await open('sewerageList')
        await nextTick()
        page.panels.routerView?.resetFunc?.()
      })
    },
  }),
} satisfies Declaration
