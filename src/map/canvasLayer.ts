import Sheet from 'ol/layer/Layer'
import type { FrameState } from 'ol/Map'
import type { MapView } from './contract'
import { MapLayer, type LayerOptions } from './layers/mapLayer'
import { sightOf, type Sight } from './view/sight'

/** Paints what lies within sight, on an empty canvas. What moves goes by the time, in milliseconds. */
export interface Painting {
  paint: (pen: CanvasRenderingContext2D, sight: Sight, time: number) => void
  moves?: boolean
}

/** Milliseconds between two pictures of what moves. */
const tick = 33

/** A canvas that covers the map and is painted together with it. There is one per layer, whatever is shown on it. */
class CanvasSheet extends Sheet {
  readonly canvas = document.createElement('canvas')
  private readonly pen = this.canvas.getContext('2d')!
  private painting?: Painting
  /** The part of the map that is on the canvas. */
  private sight?: Sight
  private lastPaint = 0
  private moving = false

  constructor() {
    super({})
    Object.assign(this.canvas.style, { position: 'absolute', left: '0', top: '0', pointerEvents: 'none' })
  }

  show(painting?: Painting) {
    this.painting = painting
    this.sight = undefined
    this.changed()
  }
  take(painting: Painting) {
    if (this.painting === painting) this.show()
  }

  override render(frame: FrameState | null): HTMLElement | null {
    if (!frame || !this.painting) return null
    const { canvas, sight: before } = this
    const sight = sightOf(frame)
    const { width, height, ratio } = sight
    canvas.style.opacity = String(this.getOpacity())
    if (Object.entries(sight).some(([name, value]) => before?.[name as keyof Sight] !== value)) {
      Object.assign(canvas, { width, height })
      Object.assign(canvas.style, { width: `${width / ratio}px`, height: `${height / ratio}px` })
      this.sight = sight
      this.paint(performance.now())
    }
    if (this.painting.moves && !this.moving) {
      this.moving = true
      requestAnimationFrame(this.move)
    }
    return canvas
  }

  private paint(time: number) {
    this.lastPaint = time
    this.pen.clearRect(0, 0, this.canvas.width, this.canvas.height)
    this.painting!.paint(this.pen, this.sight!, time)
  }

  /** Rests while nobody sees it: the map takes the canvas of a hidden layer off the page. */
  private readonly move = (time: number) => {
    this.moving = Boolean(this.painting?.moves && this.sight && this.canvas.isConnected)
    if (!this.moving) return
    if (time - this.lastPaint >= tick) this.paint(time)
    requestAnimationFrame(this.move)
  }
}

const sheets = new WeakMap<HTMLCanvasElement, CanvasSheet>()

/** A layer for drawings that are too large, or too lively, for graphics. */
export class CanvasLayer extends MapLayer {
  declare readonly sheet: CanvasSheet

  constructor(options: LayerOptions = {}) {
    super(new CanvasSheet(), options)
    sheets.set(this.sheet.canvas, this.sheet)
  }
  async getCanvas(): Promise<HTMLCanvasElement> {
    return this.sheet.canvas
  }
}

/** The canvas layer of that id, added to the view's map when there is none. */
export function getCanvasLayer(id: string, index: number | undefined, { map }: Pick<MapView, 'map'>): CanvasLayer {
  const present = map.findLayerById(id)
  if (present) return present as CanvasLayer
  const layer = new CanvasLayer({ id })
  map.add(layer, index)
  return layer
}

/** Shows a painting on the canvas of a layer, in place of the one before. The answer takes it away. */
export function hangUp(canvas: HTMLCanvasElement, painting: Painting): () => void {
  sheets.get(canvas)?.show(painting)
  return () => sheets.get(canvas)?.take(painting)
}
