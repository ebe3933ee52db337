/*
 * Declares the panel of concern points to the map page. The button toggles the mode through
 * `showConcernManage`, which starts at the list. From then on `page.concernManage.pageType` steers
 * both the step back and the crosshair.
 */
import type { StepsBack } from '@/map/panel'
import { modeConcernManage } from '../page/modeNumbers'
import { closing, inModule, keepTaps, pageTypeOf, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    concernManage?: StepsBack
  }
  interface PageActions {
    showConcernManage: () => void
  }
}

export default {
  panels: {
    concernManage: {
      load: () => import('./ConcernManage.vue'),
      mode: modeConcernManage,
      bind: (page) => ({
        x: page.centerX,
        y: page.centerY,
        ...pageTypeOf(page.concernManage),
        onClose: closing(page, modeConcernManage),
      }),
    },
  },
  modes: [
    {
      mode: modeConcernManage,
      // Points are marked under the crosshair, so a tap means nothing.
      tap: keepTaps,
      // The list is the outermost page, so there is no inner step. Elsewhere the panel's `goBack`
      // is handed over without being called.
      innerStep: (page) => (page.concernManage.pageType === 'list' ? undefined : page.panels.concernManage?.goBack),
      end: toIdle,
    },
  ],
  buttons: [
    {
      column: 'map',
      order: 120,
      label: '关注',
      icon: 'guanzhu',
      run: (page) => page.showConcernManage(),
      // `inModule` returns a test, hence the second call with `page`. The button is hidden in both
      // modules named.
      shown: (page) =>
        page.isInternalUser && page.promission.concernManage.view && !inModule('unitJudge', 'structuralDefects')(page),
      modes: [modeConcernManage],
    },
  ],
  actions: (page) => ({
    showConcernManage: () => page.toggleMode(modeConcernManage, () => (page.concernManage.pageType = 'list')),
  }),
  // Nothing is placed in the list or while viewing, so the crosshair is left to the remaining
  // pages.
  crossHair: (page) => page.mode === modeConcernManage && !['list', 'view'].includes(page.concernManage.pageType),
} satisfies Declaration
