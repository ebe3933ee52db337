/*
 * Draws a concern point on the map, with the trace and areas found upstream and the places where
 * samples were taken. Each kind of drawing has its own layer, so one can be redrawn without
 * touching the others. Polygons go through `area` and numbered marks through `sign`; both skip
 * input they cannot place. The caller clears everything before it turns to another point, because
 * units and the concern point are only ever added to.
 */
import type { Colour, GraphicsLayer } from '@/map/contract'
import { verticesOf } from '@/map/wkt'
import { useGraphicsLayer } from '@/map/useLayer'
import { useTraceDrawing } from '@/map/useTraceDrawing'
import type { GridPoint, PipeTraceResult } from '@/net/pipeTypes'
import { notify } from '@/shell/dialogs'
import { useMapPage } from '../page/mapPage'
import { ownCode, type SamplePlace } from './records'

const white = [255, 255, 255]
const amber = [255, 179, 0]

/** What a concern point looks like on the map: its trace, the area and units upstream, and where samples were taken. */
export function useConcernDrawing(when: () => boolean) {
  const page = useMapPage()
  const units = useGraphicsLayer('concern-unit', { when })
  // This comes on top of the alpha 0.5 that `area` puts into the colour; the highlight has that
  // alpha alone.
  units.opacity = 0.5
  const highlight = useGraphicsLayer('highlightGraLayer', { when })
  const trace = useTraceDrawing('unit', { when })
  const samples = useGraphicsLayer('analysis-graLayer', { when })
  const point = useGraphicsLayer('concern-manage', { when })

  function area(layer: GraphicsLayer, wkt: string | undefined, colour: number[]) {
    const ring = verticesOf(wkt)
    const color = [...colour, 0.5]
    if (ring.length) return page.apiInstance.createPolygon(layer, ring, { color, outline: { color, width: 1 } })
  }

  function sign(layer: GraphicsLayer, { x, y }: GridPoint, text: string, ground: Colour, ink: Colour) {
    // A missing coordinate makes the sum NaN, so nothing is drawn. Numeric text such as '113.2'
    // passes, while null would count as 0.
    if (!Number.isFinite(Number(x) + Number(y))) return
    page.apiInstance.createSymbol(layer, x, y, { color: ground, size: 20, outline: { color: ink, width: 1 } })
    const font = { size: 14, weight: 'bold' }
    page.apiInstance.createTextSymbol(layer, x, y, { text, color: ink, yoffset: -5, font })
  }

  return {
    /** Answers nothing when the text holds no area. */
    drawUnitPolygon: (wkt?: string) => area(units, wkt, [0, 175, 197]),
    // Cleared first, so one area at most is highlighted, and an empty text just removes the last
    // one.
    highlightPolygon(wkt?: string) {
      highlight.removeAll()
      return area(highlight, wkt, [67, 0, 197])
    },
    drawConcernPoint: (at: GridPoint) => sign(point, at, ownCode, [255, 35, 0], white),
    drawAllAnalysisPoint(places: SamplePlace[]) {
      samples.removeAll()
      for (const place of places) sign(samples, place, place.codeNo, white, amber)
    },
    drawCanvasLayer(result?: PipeTraceResult) {
      if (result?.showRecords) void trace.draw(result)
      else notify({ title: '提示', message: '暂无追溯路径', icon: 'warning' })
    },
    clearAllCanvas() {
      trace.clear()
      for (const layer of [units, highlight, samples, point]) layer.removeAll()
    },
  }
}
