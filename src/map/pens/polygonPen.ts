import type { FillSymbol, GraphicsLayer, MapView, MarkerSymbol } from '../contract'
import { simpleRing } from '../shapes/crossing'
import { createPolygon } from '../drawing'
import { Polygon, type Path, type Point } from '../geometry'
import { Graphic } from '../painting/graphic'
import { takePen, type PenInHand } from './pen'

/** How areas look while they are drawn and after, and what is being drawn at the moment. */
export const drawConfig = {
  drawingSymbol: { color: [255, 73, 35, 0.15], outline: { color: '#ff102a', width: 1 } } as FillSymbol,
  finishedSymbol: {
    color: [35, 255, 80, 0.45],
    outline: { color: '#ff102a', width: 2, style: 'dash-dot' },
  } as FillSymbol,
  activePolygon: undefined as Polygon | undefined,
  isDrawActive: false,
}

/** Marks each corner, so that the first tap shows too although it makes no line yet. */
const cornerSymbol: MarkerSymbol = {
  type: 'simple-marker',
  size: 10,
  color: '#ff102a',
  outline: { color: '#fff', width: 2 },
}

/**
 * A pen for areas: every tap is a corner, a double tap closes. `done` gets the area, without crossings in its outline.
 * What was drawn last stays on the layer until the next start or `endDraw`, which answers with the last area.
 */
export function initDrawPen(view: MapView, layer: GraphicsLayer, done: (polygon: Polygon) => void) {
  let pen: PenInHand | undefined
  let area: Graphic | undefined
  let marks: Graphic[] = []
  let finished: Polygon | undefined

  function show(ring: Path): Polygon {
    const polygon = new Polygon({ rings: [ring], spatialReference: view.spatialReference })
    if (area) area.geometry = polygon
    else area = createPolygon(layer, polygon.rings, drawConfig.drawingSymbol)
    return polygon
  }
  function wipe() {
    layer.removeMany([...marks, ...(area ? [area] : [])])
    marks = []
    area = undefined
  }
  function stop() {
    drawConfig.isDrawActive = false
    drawConfig.activePolygon = undefined
  }

  return {
    startDraw() {
      pen?.giveUp()
      wipe()
      view.popup.close()
      const corners: Path = []
      const through = ({ x, y }: Point) => [...corners, [x, y], corners[0] ?? [x, y]]
      pen = takePen(view, {
        corner(at) {
          drawConfig.activePolygon = show(through(at))
          corners.push([at.x, at.y])
          const mark = new Graphic({ geometry: at, symbol: cornerSymbol })
          marks.push(mark)
          layer.add(mark)
        },
        aim(at) {
          if (corners.length) show(through(at))
        },
        close() {
          const ring = simpleRing(corners)
          if (!ring) {
            console.log('Cannot finish polygon. It must be a triangle at minimum. Resume drawing...')
            return
          }
          pen?.layDown()
          stop()
          wipe()
          finished = show(ring)
          area!.symbol = { ...drawConfig.finishedSymbol, type: 'simple-fill' }
          done(finished)
        },
        givenUp() {
          stop()
          wipe()
        },
      })
      drawConfig.isDrawActive = true
    },
    endDraw(): Polygon | undefined {
      pen?.giveUp()
      wipe()
      view.popup.close()
      return finished
    },
  }
}
