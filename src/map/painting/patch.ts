import type { Sight } from '../view/sight'
import { reaches, type Box, type Drawn } from './drawn'

/** Edges in pixels of the canvas. */
type Area = readonly [left: number, top: number, right: number, bottom: number]

/** Canvases that no patch uses. Fresh memory is what makes a new one slow. */
const spares: HTMLCanvasElement[] = []
const maxSpares = 24

/** One square of a graphics layer. It has a canvas only while there is something to paint on it. */
export class Patch {
  private canvas?: HTMLCanvasElement

  /** `origin` is the pixel of the whole map that lies in the upper left corner of `parent`. */
  constructor(
    readonly sight: Sight,
    private readonly parent: HTMLElement,
    private readonly origin: { left: number; top: number },
  ) {}

  /** Paints these places anew, or all of the square. Answers whether something animated was painted. */
  paint(graphics: readonly Drawn[], again: () => void, places?: Box[]): boolean {
    const { sight } = this
    const whole: Area = [0, 0, sight.width, sight.height]
    const areas = places?.map((place) => inPixels(place, sight)).filter((area) => overlap(area, whole)) ?? [whole]
    if (!areas.length) return false
    const boxes = areas.map((area) => inMetres(area, sight))
    const found = graphics.filter(
      (drawn) => boxes.some((box) => reaches(drawn, box, pixel(sight))) && drawn.graphic.visible,
    )
    if (!found.length && !this.canvas) return false

    const pen = (this.canvas ??= this.takeCanvas()).getContext('2d')!
    pen.save()
    pen.beginPath()
    for (const [left, top, right, bottom] of areas) {
      pen.rect(left, top, right - left, bottom - top)
      pen.clearRect(left, top, right - left, bottom - top)
    }
    if (places) pen.clip()
    for (const { look, shape } of found) look.paint(pen, shape, sight, again)
    pen.restore()
    return found.some(({ look }) => look.beats)
  }

  release() {
    if (!this.canvas) return
    this.canvas.remove()
    if (spares.length < maxSpares) spares.push(this.canvas)
    else this.canvas.width = 0
    this.canvas = undefined
  }

  private takeCanvas() {
    const { left, top, width, height, ratio } = this.sight
    const canvas = spares.pop() ?? document.createElement('canvas')
    if (canvas.width === width && canvas.height === height) canvas.getContext('2d')!.clearRect(0, 0, width, height)
    else Object.assign(canvas, { width, height })
    Object.assign(canvas.style, {
      position: 'absolute',
      left: `${(left - this.origin.left) / ratio}px`,
      top: `${(top - this.origin.top) / ratio}px`,
      width: `${width / ratio}px`,
      height: `${height / ratio}px`,
    })
    return this.parent.appendChild(canvas)
  }
}

/** Metres of one pixel of the screen. */
export const pixel = ({ scale, ratio }: Sight) => ratio / scale

const overlap = (one: Area, other: Area) =>
  one[0] < other[2] && one[2] > other[0] && one[1] < other[3] && one[3] > other[1]

export const inMetres = ([left, top, right, bottom]: Area, sight: Sight): Box => ({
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
