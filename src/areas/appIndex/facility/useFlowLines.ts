import { watch } from 'vue'
import type { Colour, Graphic, LineSymbol } from '@/map/contract'
import { useGraphicsLayer } from '@/map/useLayer'
import { useMap } from '@/map/useMap'
import { useMapPage } from '../page/mapPage'

export interface FlowLine {
  wkt: string
  symbol: LineSymbol
  arrow: Colour
}

/** How a line looks that the user has picked. */
export const pickedLine = (wkt: string, width: number): FlowLine => ({
  wkt,
  symbol: { color: [243, 25, 15], width },
  arrow: [16, 91, 163],
})

/** Keeps these lines on the map, each with an arrow the way it flows. */
export function useFlowLines(ids: [lines: string, arrows: string], lines: () => FlowLine[]) {
  const { apiInstance, baseView } = useMapPage()
  const when = () => lines().length > 0
  const lineLayer = useGraphicsLayer(ids[0], { when })
  const arrowLayer = useGraphicsLayer(ids[1], { when })

  function draw() {
    const [drawn, arrows]: [Graphic[], Graphic[]] = [[], []]
    for (const { wkt, symbol, arrow } of lines()) {
      const line = apiInstance.wktToPolyline(wkt, null, symbol)
      if (!line) continue
      drawn.push(line)
      apiInstance.drawArrowPolyline(baseView, line.geometry, { add: (head) => arrows.push(head) }, 15, 50, arrow)
    }
    lineLayer.removeAll()
    arrowLayer.removeAll()
    lineLayer.addMany(drawn)
    arrowLayer.addMany(arrows)
  }
  watch(lines, draw)
  // Arrows are measured in pixels of the screen.
  useMap(() => baseView.watch('zoom', draw), when)
}

export const selectionLayers: [string, string] = ['select-pipe-line-area', 'select-pipe-line-arrow-area']
