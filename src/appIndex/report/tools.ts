import { notOpenYet } from '@/appHome/openEntry'
import type { MapPage } from '../mapPage'

/** Reports that the data of an area are wrong. */
export interface ReportTools {
  /** Begins to draw the area; called again, it leaves. */
  drawReportArea: () => void
  /** Asks whether to leave, and puts the pen away. Answers false when the user stays. */
  endReportArea: () => Promise<boolean>
}

export const reportTools = (_page: MapPage): ReportTools => ({
  drawReportArea: notOpenYet,
  endReportArea: async () => true,
})
