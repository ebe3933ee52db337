/*
 * Declares the outlet problem module to the map page. Menu entry, button and back arrow all go
 * through `showOutletProblemManage`, which toggles the mode, and `isShowOutletProblemManage`
 * decides whether the panel is there.
 */
import { modeOutletProblemManage } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    outletProblemManage?: { innerStep: () => (() => void) | undefined }
  }
  interface PageActions {
    showOutletProblemManage: () => void
  }
}

export default {
  panels: {
    outletProblemManage: {
      load: () => import('./OutletProblemManage.vue'),
      loadWith: ['outletProblemManage'],
      mode: modeOutletProblemManage,
      when: (page) => page.isShowOutletProblemManage,
    },
  },
  modules: {
    outletProblemManage: { group: 'execution', title: '排口问题管理', open: (page) => page.showOutletProblemManage() },
  },
  modes: [
    {
      mode: modeOutletProblemManage,
      end: toIdle,
      // Without a mounted panel, or with nothing open in it, this gives undefined, and the back
      // arrow goes on to leaving.
      innerStep: (page) => page.panels.outletProblemManage?.innerStep(),
      // The mode is on here, so the action that opened the panel now closes it.
      leave: (page) => page.showOutletProblemManage(),
    },
  ],
  buttons: [
    {
      column: 'module',
      order: 80,
      label: '排口 问题',
      icon: 'hedaopaikouxuncha',
      run: (page) => page.showOutletProblemManage(),
      shown: inModule('outletProblemManage'),
      modes: [modeOutletProblemManage],
    },
  ],
  actions: (page) => ({
    showOutletProblemManage: () =>
      page.toggleMode(
        modeOutletProblemManage,
        () => {
          page.isShowOutletProblemManage = true
          page.mapTitle = '排口问题管理'
        },
        () => (page.isShowOutletProblemManage = false),
      ),
  }),
  // `void` drops the `false` that the assignment yields.
  beforeModule: (page) => void (page.isShowOutletProblemManage = false),
} satisfies Declaration
