import { notOpenYet } from '@/appHome/openEntry'
import type { MapPage } from '../mapPage'
import { modeOperateLog } from '../modeNumbers'

/** What the user has changed and nobody has approved yet. */
export interface LogTools {
  getOperateLog: () => void
}

export const logTools = (page: MapPage): LogTools => ({
  getOperateLog() {
    const { facilityLog } = page.panels
    if (!facilityLog) return notOpenYet()
    void page.reset(() => {
      page.mode = modeOperateLog
      facilityLog.openLog()
    })
  },
})
