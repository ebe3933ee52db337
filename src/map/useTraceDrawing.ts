/*
 * Draws a pipe trace as lines on one canvas layer and moving arrows on another. Each draw first
 * clears the one before, waits for both canvases, then keeps in `takeAway` what will undo it.
 */
import type { PipeTraceResult } from '@/net/pipeTypes'
import { CanvasLayer } from './canvasLayer'
import { CanvasFlowArrows, CanvasTraceLines, type TraceRecord } from './traceDrawing'
import { useLayer, type LayerPlace } from './useLayer'
import { useMapHost } from './useMap'

export type DrawnTrace = Pick<PipeTraceResult, 'pipeLineResult'> & { showRecords?: TraceRecord[] | null }

/** One trace at a time, as lines with moving arrows, on the layers `${name}LineCanvas` and `${name}ArrowCanvas`. */
export function useTraceDrawing(name: string, place?: LayerPlace) {
  const host = useMapHost()
  const layers = ['Line', 'Arrow'].map((part) => useLayer(new CanvasLayer({ id: `${name}${part}Canvas` }), place))
  let wanted: DrawnTrace | undefined
  let takeAway = () => {}

  function clear() {
    takeAway()
    takeAway = () => {}
    wanted = undefined
  }

  async function draw(trace: DrawnTrace) {
    clear()
    const own = (wanted = { ...trace })
    const [forLines, forArrows] = await Promise.all(layers.map((layer) => layer.getCanvas()))
    // While the canvases were awaited, a later `draw` or `clear` may have replaced `wanted`. The
    // copy made above differs for each call, so even the same trace drawn twice is put on the map
    // once.
    if (wanted !== own || !host.map) return
    const lines = new CanvasTraceLines(host.map.baseView, forLines!, { data: trace.showRecords })
    const arrows = new CanvasFlowArrows(host.map.baseView, forArrows!, { data: trace.pipeLineResult, stepSize: 80 })
    takeAway = () => {
      lines.removeCanvasLine()
      arrows.removeCanvasArrow()
    }
  }

  return { draw, clear }
}
