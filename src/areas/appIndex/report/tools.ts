import type { ApiInstance } from '@/map/api'
import type { MapPage } from '../page/mapPage'
import { modeIdle, modeReportArea } from '../page/modeNumbers'

/** Reports that the data of an area are wrong. */
export interface ReportTools {
  /** Begins to draw the area; called again, it leaves. */
  drawReportArea: () => void
  /** Asks whether to leave, and puts the pen away. Answers false when the user stays. */
  endReportArea: () => Promise<boolean>
}

export function reportTools(page: MapPage): ReportTools {
  /** The same for all reports. */
  let pen: ReturnType<ApiInstance['initDrawPen']> | undefined

  return {
    drawReportArea() {
      if (page.mode === modeReportArea) return void page.reset()
      void page.reset(() => {
        const { apiInstance, baseView, drawLayer } = page
        page.mode = modeReportArea
        if (!pen) page.showToast('双击地图结束画图')
        pen ??= apiInstance.initDrawPen(
          baseView,
          drawLayer,
          (area) => void page.withPanel('reportIssue', (panel) => panel.open(apiInstance.polygonToWKT(area))),
        )
        pen.startDraw()
      })
    },
    async endReportArea() {
      if ((await page.panels.reportIssue?.close()) === false) return false
      pen?.endDraw()
      page.mode = modeIdle
      return true
    },
  }
}
