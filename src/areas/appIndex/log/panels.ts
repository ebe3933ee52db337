/*
 * Declares the log and the problem detail as panels with lazily imported components, and the
 * action that opens the log. The action sets the mode first and then asks for the panel; when the
 * mode ends, the panel is reset before the page goes idle.
 */
import type { HandedRecord } from '../page/visits'
import { modeOperateLog } from '../page/modeNumbers'
import { toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    facilityLog?: { openLog: () => void; reset: () => void }
    problemDetail?: { open: (record: HandedRecord) => void; close: () => void }
  }
  interface PageActions {
    /** Lists what the user has changed and nobody has approved yet. */
    getOperateLog: () => void
  }
}

export default {
  panels: {
    facilityLog: { mode: modeOperateLog, load: () => import('./FacilityLog.vue') },
    problemDetail: { load: () => import('./ProblemDetail.vue') },
  },
  modes: [
    {
      mode: modeOperateLog,
      end(page) {
        // The mode may end while the panel is not there, and then only the page goes idle.
        page.panels.facilityLog?.reset()
        toIdle(page)
      },
    },
  ],
  actions: (page) => ({
    getOperateLog: () =>
      void page.reset(() => {
        page.mode = modeOperateLog
        void page.withPanel('facilityLog', (panel) => panel.openLog())
      }),
  }),
} satisfies Declaration
