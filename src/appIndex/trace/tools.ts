/*
 * Starts the trace on the map page: the panel opens and the mode changes inside the callback given
 * to `page.reset`, provided the panel exists.
 */
import { notOpenYet } from '@/appHome/openEntry'
import type { MapPage } from '../mapPage'
import { modeTrace } from '../modeNumbers'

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
