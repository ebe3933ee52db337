import Layer from 'ol/layer/Layer'
import type { FrameState } from 'ol/Map'
import ViewHint from 'ol/ViewHint'
import { covered, reaches, type Box, type Drawn } from './drawn'
import { sightOf, type Sight } from '../view/sight'

/** Edges in pixels of the canvas. */
type Area = readonly [left: number, top: number, right: number, bottom: number]

/** Pixels of the screen that are painted beyond each of its edges, so that the map can be dragged a while. */
const margin = 96
/** So many graphics are soon painted anew. More are not, as long as what is on the canvas can be used. */
const crowd = 500
/** Of more changes than this at once, it is no use to know the places. */
const scattered = 50
/** Milliseconds between two pictures of what beats. */
const tick = 60
/** Milliseconds without a full repaint after which the map counts as resting. */
const rest = 100

/**
 * The canvas of one graphics layer. What is painted stays and moves along when the map is dragged; only what comes
 * into sight is painted, and when a graphic changes, only its place.
 */
export class GraphicsSheet extends Layer {
  private readonly canvas = document.createElement('canvas')
  private readonly pen = this.canvas.getContext('2d')!
  /** The part of the map that is on the canvas. Without it, all has to be painted anew. */
  private painted?: Sight
  /** Places where this is no longer right. */
  private stale: Box[] = []
  private warmUp?: ReturnType<typeof setTimeout>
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

  /** Marks the places of these graphics for repainting. Call it before they change, and after. */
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
    const seen = sightOf(frame)
    const zooms = this.painted && this.painted.scale !== seen.scale
    const moving = frame.viewHints[ViewHint.ANIMATING] || frame.viewHints[ViewHint.INTERACTING]
    // Many graphics are stretched until the zoom rests.
    if (!(zooms && moving && this.isCrowded(seen))) this.bringUpToDate(seen)

    const { scale, left, top } = this.painted!
    const zoom = seen.scale / scale
    const [right, down] = [left * zoom - seen.left, top * zoom - seen.top]
    canvas.style.transform = `matrix(${zoom},0,0,${zoom},${right / seen.ratio},${down / seen.ratio})`
    canvas.style.opacity = String(this.getOpacity())
    return canvas
  }

  private isCrowded(sight: Sight) {
    const view = inMetres([0, 0, sight.width, sight.height], sight)
    const metres = pixel(sight)
    let count = 0
    return this.graphics().some((drawn) => reaches(drawn, view, metres) && ++count > crowd)
  }

  /** Leaves on the canvas what can be used. */
  private bringUpToDate(seen: Sight) {
    const { painted } = this
    const wanted = painted && holds(painted, seen) ? painted : widened(seen)
    const { width, height } = wanted
    const usable =
      painted?.scale === wanted.scale &&
      painted.width === width &&
      painted.height === height &&
      (painted === wanted || this.graphics().length > crowd)

    if (usable) {
      const beating = this.graphics().filter(({ look }) => look.beats)
      const places = [...this.stale, ...beating.map((drawn) => covered(drawn, pixel(wanted)))]
      const areas = [...this.shift(painted, wanted), ...places.map((place) => inPixels(place, wanted))]
      if (areas.length) this.paint(wanted, areas)
    } else {
      if (this.canvas.width !== width || this.canvas.height !== height) Object.assign(this.canvas, { width, height })
      Object.assign(this.canvas.style, { width: `${width / seen.ratio}px`, height: `${height / seen.ratio}px` })
      this.paint(wanted, [[0, 0, width, height]])
      this.warmUpSoon()
    }
    this.painted = wanted
    this.stale = []
  }

  /** The first copy of a freshly painted crowd is slow. It is made while the map rests, and not in the first drag. */
  private warmUpSoon() {
    clearTimeout(this.warmUp)
    if (this.graphics().length <= crowd) return
    this.warmUp = setTimeout(() => this.canvas.width && moveWithin(this.canvas, this.pen, 0, 0), rest)
  }

  /** Moves what is painted to where it belongs in another part of the map. Answers the strips that are left. */
  private shift(from: Sight, to: Sight): Area[] {
    const { width, height } = to
    const [right, down] = [from.left - to.left, from.top - to.top]
    if (right || down) moveWithin(this.canvas, this.pen, right, down)
    const strips: Area[] = []
    if (right) strips.push(right > 0 ? [0, 0, right, height] : [width + right, 0, width, height])
    if (down) strips.push(down > 0 ? [0, 0, width, down] : [0, height + down, width, height])
    return strips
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

const widened = ({ left, top, width, height, scale, ratio }: Sight): Sight => {
  const more = Math.round(margin * ratio)
  return { scale, ratio, left: left - more, top: top - more, width: width + 2 * more, height: height + 2 * more }
}

/** Whether all of the other one can be seen on it. */
const holds = (sight: Sight, other: Sight) =>
  sight.scale === other.scale &&
  sight.left <= other.left &&
  sight.top <= other.top &&
  sight.left + sight.width >= other.left + other.width &&
  sight.top + sight.height >= other.top + other.height

const spare = document.createElement('canvas')

/** By way of a second canvas: painting one onto itself takes browsers ten times as long. */
function moveWithin(canvas: HTMLCanvasElement, pen: CanvasRenderingContext2D, right: number, down: number) {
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
