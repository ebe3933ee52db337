import { boxReach, moveBox, movingBox } from '../view/movingBox'
import type { Sight } from '../view/sight'
import { reaches, type Box, type Drawn } from './drawn'
import { inMetres, Patch, pixel } from './patch'

/** Pixels of the screen along a side of a patch, about. */
const patchSide = 128
/** Pixels of the screen beyond each of its edges in which a crowd is painted ahead of a drag. */
const margin = 96

/** Whole pixels of every screen: so many patches of this length cover what is seen, and hardly more. */
const sideFor = (length: number) => 8 * Math.ceil(length / Math.max(1, Math.round(length / patchSide)) / 8)

/** Graphics painted at one scale, in patches that stay and move along when the map is dragged. */
export class Patchwork {
  readonly box = movingBox()
  /** Set when something animated has been painted. */
  beats = false
  private readonly patches = new Map<string, Patch>()
  private readonly width: number
  private readonly height: number

  /** The upper left corner of `origin` is that of the box. `again` is called when a missing picture has come. */
  constructor(
    readonly origin: Sight,
    private readonly again: () => void,
  ) {
    const { width, height, ratio } = origin
    this.box.className = 'graphicsSheet'
    this.width = Math.round(sideFor(width / ratio) * ratio)
    this.height = Math.round(sideFor(height / ratio) * ratio)
  }

  fits({ scale, left, top }: Sight) {
    return scale === this.origin.scale && Math.hypot(this.origin.left - left, this.origin.top - top) < boxReach
  }

  move(seen: Sight) {
    const { scale, left, top } = this.origin
    const zoom = seen.scale / scale
    moveBox(this.box, (left * zoom - seen.left) / seen.ratio, (top * zoom - seen.top) / seen.ratio, zoom)
  }

  /** Whether all that is in sight has been painted. */
  covers(seen: Sight) {
    return !this.missing(seen, 0).length
  }

  /** Paints what is missing in sight, and leaves the rest for later when `deadline` has passed. */
  fill(graphics: readonly Drawn[], seen: Sight, deadline: number) {
    const view = inMetres([-this.width, -this.height, seen.width + this.width, seen.height + this.height], seen)
    const near = graphics.filter((drawn) => reaches(drawn, view, pixel(seen)))
    for (const [key, square] of this.missing(seen, 0)) {
      this.add(key, square, near)
      if (performance.now() > deadline) return
    }
  }

  /** Paints one patch outside of the screen, so that a drag never has to paint a whole row. False when none is missing. */
  paintAhead(graphics: readonly Drawn[], seen: Sight) {
    const [next] = this.missing(seen, margin)
    if (next) this.add(...next, graphics)
    return Boolean(next)
  }

  repaint(graphics: readonly Drawn[], places: Box[]) {
    for (const patch of this.patches.values()) this.paint(patch, graphics, places)
  }

  /** Keeps patches farther out than they are painted, so that a thumb that goes to and fro paints nothing twice. */
  forgetFar(seen: Sight) {
    const kept = this.squares(seen, 2 * margin)
    for (const [key, patch] of this.patches) {
      if (kept.has(key)) continue
      patch.release()
      this.patches.delete(key)
    }
  }

  release() {
    for (const patch of this.patches.values()) patch.release()
  }

  private add(key: string, square: Sight, graphics: readonly Drawn[]) {
    const patch = new Patch(square, this.box, this.origin)
    this.patches.set(key, patch)
    this.paint(patch, graphics)
  }

  private paint(patch: Patch, graphics: readonly Drawn[], places?: Box[]) {
    if (patch.paint(graphics, this.again, places)) this.beats = true
  }

  private missing(seen: Sight, around: number) {
    return [...this.squares(seen, around)].filter(([key]) => !this.patches.has(key))
  }

  /** What covers the screen and so many pixels around it, by column and row. */
  private squares({ left, top, width, height }: Sight, around: number) {
    const { origin, width: columnWidth, height: rowHeight } = this
    const more = around * origin.ratio
    const [x, y] = [left - origin.left, top - origin.top]
    const squares = new Map<string, Sight>()
    for (let row = Math.floor((y - more) / rowHeight); row * rowHeight < y + height + more; row++) {
      for (let column = Math.floor((x - more) / columnWidth); column * columnWidth < x + width + more; column++) {
        squares.set(`${column},${row}`, {
          ...origin,
          left: origin.left + column * columnWidth,
          top: origin.top + row * rowHeight,
          width: columnWidth,
          height: rowHeight,
        })
      }
    }
    return squares
  }
}
