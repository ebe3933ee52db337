/*
 * Starts a trace from a panel that is already present, or answers with `notOpenYet`; mode and
 * panel change only in the callback given to `page.reset`.
 */
import { notOpenYet } from '@/session/openEntry'
import type { MapPage } from '../page/mapPage'
import { modeTrace } from '../page/modeNumbers'

/** Follows the water. */
export interface TraceTools {
  /** The tool "追溯". */
  pipeTrace: () => void
}

export const traceTools = (page: MapPage): TraceTools => ({
  pipeTrace() {
    const { pipeTrace } = page.panels
    if (!pipeTrace) return notOpenYet()
    void page.reset(() => {
      pipeTrace.open()
      page.mode = modeTrace
    })
  },
})
