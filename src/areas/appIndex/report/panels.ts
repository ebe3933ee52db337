import { modeReportArea } from '../page/modeNumbers'
import { keepTaps, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    /** The form of a data problem. */
    reportIssue?: {
      open: (areaWkt: string) => void
      /** Asks first. Fulfilled with false when the user stays. */
      close: () => Promise<boolean>
    }
  }
}

export default {
  panels: { reportIssue: { load: () => import('./RightPanel.vue') } },
  modes: [{ mode: modeReportArea, tap: keepTaps, end: (page) => page.endReportArea() }],
} satisfies Declaration
