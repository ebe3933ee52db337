import { notOpenYet } from '@/session/openEntry'
import type { MapPage } from '../page/mapPage'
import { modeOperateLog } from '../page/modeNumbers'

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
