import type { PictureSymbol } from '@/map/contract'
import { useBlink } from '@/map/useBlink'
import type { ProblemPoint } from '@/net/problemPointService'
import { picture } from '@/shell/pictures'
import type { MapPage } from './mapPage'

/** Faults that lie between pipes: the pipes are shown with them. */
const betweenPipes = ['大管接小管', '逆坡', '雨污混接', '污合混接', '雨合混接']

/** Where a fault of a type is dealt with. */
function placeOf({ type = '', ...at }: ProblemPoint) {
  if (type === '大管接小管' || type === '逆坡') return [at.centerX, at.centerY]
  if (type === '断头') return [at.ex, at.ey]
  if (type === '管线错位') return [at.finalX, at.finalY]
  return [at.sx, at.sy]
}

const mark = (size: number): PictureSymbol => ({
  type: 'picture-marker',
  url: picture('icon/label/flicker'),
  width: size,
  height: size,
})

/** Shows one problem point at a time, pulsing, with its pipes blinking; with `draw` false it takes it away. */
export function problemMarks(page: MapPage) {
  const { blink, stop } = useBlink()

  return ({ draw, ...problem }: ProblemPoint & { draw: boolean }) => {
    const { sparkleLayer, layerSparkle, apiInstance } = page
    stop()
    sparkleLayer.removeAll()
    layerSparkle.removeAll()
    if (!draw) return

    if (betweenPipes.includes(problem.type ?? '')) {
      for (const [at, wkt] of (problem.lstReturnWkt ?? []).entries()) {
        apiInstance.wktToPolyline(wkt, layerSparkle, { color: at ? [139, 0, 139] : [255, 0, 0], width: 3 })
      }
    }
    const [x, y] = placeOf(problem).map(Number)
    if (!x || !y) return
    page.showPlace({ x, y }, 14)
    const point = apiInstance.createPictureMarkSymbol(sparkleLayer, x, y, mark(80))
    blink(layerSparkle, (on) => (point.symbol = mark(on ? 80 : 56)))
  }
}
