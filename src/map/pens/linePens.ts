import { picture } from '@/shell/pictures'
import type { GraphicsLayer, LineSymbol, MapView, PictureSymbol } from '../contract'
import { coordConvert } from '@/location/coordConvert'
import { crossing } from '../shapes/crossing'
import { addSearchBtn, createPictureMarkSymbol, createPolyline, createTextSymbol } from '../drawing'
import type { Coordinates, Path } from '../geometry'
import type { Graphic } from '../painting/graphic'
import { takePen } from './pen'

export interface LineEvent {
  type: 'vertex-add' | 'cursor-update' | 'draw-complete'
  /** With the place of the mouse behind them, as long as it aims. */
  vertices: Path
}

/** Ends the drawing; what was drawn of an unfinished line goes. */
export interface DrawAction {
  destroy: () => void
}

/** A line drawn by taps, which a double tap completes. `drawn` may refuse a vertex by answering `false`. */
function drawLine(view: MapView, drawn: (event: LineEvent) => boolean | void, givenUp: () => void): DrawAction {
  const vertices: Path = []
  const pen = takePen(view, {
    corner({ x, y }) {
      if (drawn({ type: 'vertex-add', vertices: [...vertices, [x, y]] }) !== false) vertices.push([x, y])
    },
    aim({ x, y }) {
      if (vertices.length) drawn({ type: 'cursor-update', vertices: [...vertices, [x, y]] })
    },
    close() {
      if (vertices.length < 2) return
      pen.layDown()
      drawn({ type: 'draw-complete', vertices })
    },
    givenUp,
  })
  return { destroy: pen.giveUp }
}

const refusedSymbol: LineSymbol = { color: 'yellow', width: 3.5, style: 'short-dot' }

/** A pen for lines that must not cross themselves: the tap that would make them is not taken. */
export function initDrawLinePen(view: MapView, layer: GraphicsLayer, symbol: LineSymbol): DrawAction {
  const wipe = () => layer.removeAll()
  return drawLine(
    view,
    ({ vertices }) => {
      wipe()
      createPolyline(layer, vertices, symbol)
      const [from, to] = vertices.slice(-2)
      const crosses = vertices
        .slice(1, -1)
        .some((end, index) => from && to && crossing(vertices[index]!, end, from, to))
      if (crosses) createPolyline(layer, [from!, to!], refusedSymbol)
      return !crosses
    },
    wipe,
  )
}

export function lengthText(path: Path): string {
  const metres = path.slice(1).reduce((sum, [x = 0, y = 0], index) => {
    const [lastX = 0, lastY = 0] = path[index]!
    return sum + coordConvert.calcLocalDistance(lastX, lastY, x, y)
  }, 0)
  if (metres >= 1000) return `${(metres / 1000).toFixed(2)}千米`
  return metres ? `${metres.toFixed(2)}米` : '起点'
}

const lineSymbol: LineSymbol = { color: [64, 158, 254], width: 2, cap: 'round', join: 'round' }
const vertexSymbol: PictureSymbol = { url: picture('circle'), width: 15, height: 15 }

/** Pixels that a length needs. */
const widthOf = (text: string) => (text === '起点' ? 34 : 12 * (text.length - 1))

/** The length so far, to the right of a vertex. */
function createLabel(layer: GraphicsLayer, [x = 0, y = 0]: Coordinates, text: string): Graphic[] {
  const width = widthOf(text)
  const xoffset = width / 2 + 10
  const ground = { url: picture('lableBG'), width, height: 25, xoffset }
  return [
    createPictureMarkSymbol(layer, x, y, ground),
    createTextSymbol(layer, x, y, { text, color: [51, 51, 51], xoffset, font: { size: 12, family: 'sans-serif' } }),
  ]
}

/**
 * A pen for a line that tells its length. With a layer for labels, every vertex keeps the length up to it, and the end
 * gets a button with the given picture, which has the `facilityType` "receive-line". Without one, the complete line comes
 * with its only label.
 */
export function enableCreateLine(
  view: MapView,
  layer: GraphicsLayer,
  labels: GraphicsLayer | null | undefined,
  buttonPicture: string,
  drawn?: (event: LineEvent, length: string, graphics: Graphic[]) => void,
): DrawAction {
  return drawLine(
    view,
    (event) => {
      const { type, vertices } = event
      const end = vertices.at(-1)!
      const text = lengthText(vertices)
      layer.removeAll()
      const line = createPolyline(layer, vertices, lineSymbol)
      let label: Graphic[] = []
      if (!labels || type === 'cursor-update') label = createLabel(layer, end, text)
      else if (type === 'vertex-add') {
        createPictureMarkSymbol(labels, end[0]!, end[1]!, vertexSymbol)
        createLabel(labels, end, text)
      } else {
        addSearchBtn({ x: end[0]!, y: end[1]! }, labels, buttonPicture, 'receive-line', widthOf(text) + 30)
      }
      drawn?.(event, text, type === 'draw-complete' && !labels ? [line, ...label] : [])
    },
    () => {
      layer.removeAll()
      labels?.removeAll()
    },
  )
}
