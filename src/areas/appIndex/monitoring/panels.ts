/*
 * Ties the monitoring module to its station list and its check-in panel. Opening the module draws
 * the stations and announces over the event bus whether check-ins are shown; the button inside it
 * starts the mode in which the list comes up. `showMonitor` links the two: the action sets it, the
 * list's `when` reads it, and the end of the mode clears it.
 */
import { eventBus } from '@/shell/eventBus'
import { userStore } from '@/session/userStore'
import { showStations } from './stations'
import { modeOnlineMonitor } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    onlineMonitor?: {
      collectionListVisible: boolean
      /** Brings the list up, which lies low while other tools are at work. */
      showList: () => void
      openFacilityDetail: (facility: unknown) => void
      /** Draws level gauges as pins, or as points. */
      resetFacilityIcon: (large: boolean) => void
    }
    checkPoint?: { initData: () => void }
  }
  interface PageActions {
    showOnlineMonitor: () => void
  }
}

export default {
  panels: {
    onlineMonitor: { load: () => import('./MonitorDrawer.vue'), loadWith: ['zxjc'], when: (page) => page.showMonitor },
    checkPoint: { load: () => import('./CheckPoint.vue'), loadWith: ['zxjc'] },
  },
  modules: {
    zxjc: {
      group: 'monitoring',
      title: '监测检测',
      layer: '运行监测',
      open(page) {
        // Not awaited, so the check-in part does not wait for the stations' lists.
        void showStations(page)
        // Either role is enough.
        const checksIn = ['checkpoint-worker', 'checkpoint-leader'].some(userStore.hasPermission)
        eventBus.emit('showCheckPoint', checksIn)
        if (checksIn) page.panels.checkPoint?.initData()
      },
    },
  },
  modes: [
    {
      mode: modeOnlineMonitor,
      end(page) {
        toIdle(page)
        page.showMonitor = false
      },
    },
  ],
  buttons: [
    {
      column: 'map',
      order: 110,
      label: '设备',
      icon: 'zaixianjiance',
      run: (page) => page.showOnlineMonitor(),
      shown: inModule('zxjc'),
      modes: [modeOnlineMonitor],
    },
  ],
  actions: (page) => ({
    showOnlineMonitor: () =>
      void page.reset(() => {
        page.mode = modeOnlineMonitor
        // Set before the panel is asked for, since the list's `when` depends on it.
        page.showMonitor = true
        page.mapTitle = '监测检测'
        void page.withPanel('onlineMonitor', (panel) => panel.showList())
      }),
  }),
  // For `zxjc` itself nothing is sent here, as its `open` announces the value that fits the user's
  // roles.
  beforeModule: (_page, id) => void (id !== 'zxjc' && eventBus.emit('showCheckPoint', false)),
} satisfies Declaration
