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

const blinking = new WeakMap<MapPage, () => void>()

/** Shows a problem point with its pipes, blinking, or takes the present one away. */
export function showProblem(page: MapPage, { draw, ...problem }: ProblemPoint & { draw: boolean }) {
  const { sparkleLayer, layerSparkle, apiInstance } = page
  blinking.get(page)?.()
  sparkleLayer.removeAll()
  layerSparkle.removeAll()
  layerSparkle.visible = true
  if (!draw) return

  if (betweenPipes.includes(problem.type ?? '')) {
    for (const [at, wkt] of (problem.lstReturnWkt ?? []).entries()) {
      apiInstance.wktToPolyline(wkt, layerSparkle, { color: at ? [139, 0, 139] : [255, 0, 0], width: 3 })
    }
    const timer = setInterval(() => (layerSparkle.visible = !layerSparkle.visible), 1000)
    blinking.set(page, () => clearInterval(timer))
  }

  const [x, y] = placeOf(problem).map(Number)
  if (!x || !y) return
  // A little above the middle: the problem's details lie over the lower part.
  page.setMapCenter(x, y - 4, 14)
  const symbol = { url: picture('icon/label/flicker'), width: '80px', height: '80px' }
  apiInstance.createPictureMarkSymbol(sparkleLayer, x, y, { type: 'picture-marker', ...symbol })
}
