import Layer from 'ol/layer/Layer'
import type { FrameState } from 'ol/Map'
import ViewHint from 'ol/ViewHint'
import { covered, reaches, type Box, type Drawn } from './drawn'
import { sightOf, type Sight } from './sight'

/** Edges in pixels of the canvas. */
type Area = readonly [left: number, top: number, right: number, bottom: number]

/** While the zoom changes, so many graphics are painted anew in every frame; more are stretched until it rests. */
const crowd = 500
/** Of more changes than this at once, it is no use to know the places. */
const scattered = 50
/** Milliseconds between two pictures of what beats. */
const tick = 60

/**
 * The canvas of one graphics layer. What is painted stays: when the map is dragged, it is moved, and only the strips
 * that come into sight are painted; when a graphic changes, only its place is.
 */
export class GraphicsSheet extends Layer {
  private readonly canvas = document.createElement('canvas')
  private readonly pen = this.canvas.getContext('2d')!
  /** The part of the map that is on the canvas. Without it, all has to be painted anew. */
  private painted?: Sight
  /** Places where this is no longer right. */
  private stale: Box[] = []
  private beat?: ReturnType<typeof setTimeout>

  /** Asks for the graphics in drawing order. */
  constructor(private readonly graphics: () => readonly Drawn[]) {
    super({})
    this.canvas.width = this.canvas.height = 0
    Object.assign(this.canvas.style, { position: 'absolute', left: '0', top: '0', transformOrigin: '0 0' })
  }

  repaint = () => {
    this.painted = undefined
    this.changed()
  }

  /** The places of these graphics. To be told before they change, and after. */
  repaintAt(graphics: readonly Drawn[]) {
    if (this.stale.length + graphics.length > scattered) this.painted = undefined
    const { painted } = this
    if (painted) this.stale.push(...graphics.map((drawn) => covered(drawn, pixel(painted))))
    this.changed()
  }

  override render(frame: FrameState | null): HTMLElement | null {
    const { canvas } = this
    if (!frame || !this.graphics().length) {
      this.painted = undefined
      canvas.width = canvas.height = 0
      return null
    }
    const sight = sightOf(frame)
    const { scale, left, top, width, height, ratio } = sight
    canvas.style.opacity = String(this.getOpacity())

    const sameSize = canvas.width === width && canvas.height === height
    const before = sameSize ? this.painted : undefined
    const zooms = frame.viewHints[ViewHint.ANIMATING] || frame.viewHints[ViewHint.INTERACTING]
    if (before?.scale === scale) this.move(before, sight)
    else if (before && zooms && this.isCrowded(sight)) {
      const zoom = scale / before.scale
      const [right, down] = [before.left * zoom - left, before.top * zoom - top]
      canvas.style.transform = `matrix(${zoom},0,0,${zoom},${right / ratio},${down / ratio})`
      return canvas
    } else {
      if (!sameSize) Object.assign(canvas, { width, height })
      Object.assign(canvas.style, { width: `${width / ratio}px`, height: `${height / ratio}px` })
      this.paint(sight, [[0, 0, width, height]])
    }
    canvas.style.transform = ''
    this.painted = sight
    this.stale = []
    return canvas
  }

  private isCrowded(sight: Sight) {
    const view = inMetres([0, 0, sight.width, sight.height], sight)
    const metres = pixel(sight)
    let count = 0
    return this.graphics().some((drawn) => reaches(drawn, view, metres) && ++count > crowd)
  }

  /** From the part of the map that is painted to one beside it. */
  private move(before: Sight, sight: Sight) {
    const { width, height } = sight
    const [right, down] = [before.left - sight.left, before.top - sight.top]
    const beating = this.graphics().filter(({ look }) => look.beats)
    const areas = [...this.stale, ...beating.map((drawn) => covered(drawn, pixel(sight)))].map((box) => inPixels(box, sight))
    if (right || down) shift(this.canvas, this.pen, right, down)
    if (right) areas.push(right > 0 ? [0, 0, right, height] : [width + right, 0, width, height])
    if (down) areas.push(down > 0 ? [0, 0, width, down] : [0, height + down, width, height])
    if (areas.length) this.paint(sight, areas)
  }

  /** Paints these areas anew, and nothing beside them. */
  private paint(sight: Sight, areas: Area[]) {
    const { pen } = this
    pen.save()
    pen.beginPath()
    for (const [left, top, right, bottom] of areas) {
      pen.rect(left, top, right - left, bottom - top)
      pen.clearRect(left, top, right - left, bottom - top)
    }
    pen.clip()
    const places = areas.map((area) => inMetres(area, sight))
    const metres = pixel(sight)
    let beats = false
    for (const drawn of this.graphics()) {
      if (!drawn.graphic.visible || !places.some((place) => reaches(drawn, place, metres))) continue
      drawn.look.paint(pen, drawn.shape, sight, this.repaint)
      beats ||= Boolean(drawn.look.beats)
    }
    pen.restore()
    clearTimeout(this.beat)
    if (beats) this.beat = setTimeout(() => this.changed(), tick)
  }
}

const spare = document.createElement('canvas')

/** By way of a second canvas: painting one onto itself takes browsers ten times as long. */
function shift(canvas: HTMLCanvasElement, pen: CanvasRenderingContext2D, right: number, down: number) {
  const { width, height } = canvas
  if (spare.width !== width || spare.height !== height) Object.assign(spare, { width, height })
  const copy = spare.getContext('2d')!
  copy.globalCompositeOperation = pen.globalCompositeOperation = 'copy'
  copy.drawImage(canvas, right, down)
  pen.drawImage(spare, 0, 0)
  pen.globalCompositeOperation = 'source-over'
}

/** Metres of one pixel of the screen. */
const pixel = ({ scale, ratio }: Sight) => ratio / scale

const inMetres = ([left, top, right, bottom]: Area, sight: Sight): Box => ({
  xmin: (left + sight.left) / sight.scale,
  ymin: -(bottom + sight.top) / sight.scale,
  xmax: (right + sight.left) / sight.scale,
  ymax: -(top + sight.top) / sight.scale,
})

/** Whole pixels, with one more around them for soft edges. */
const inPixels = ({ xmin, ymin, xmax, ymax }: Box, { scale, left, top }: Sight): Area => [
  Math.floor(xmin * scale) - left - 1,
  Math.floor(-ymax * scale) - top - 1,
  Math.ceil(xmax * scale) - left + 1,
  Math.ceil(-ymin * scale) - top + 1,
]
