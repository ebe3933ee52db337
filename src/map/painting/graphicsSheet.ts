import Layer from 'ol/layer/Layer'
import type { FrameState } from 'ol/Map'
import ViewHint from 'ol/ViewHint'
import { boxReach, moveBox, movingBox } from '../view/movingBox'
import { sightOf, type Sight } from '../view/sight'
import { covered, reaches, type Box, type Drawn } from './drawn'
import { inMetres, Patch } from './patch'

/** Pixels of the screen along a side of a patch. */
const patchSide = 128
/** Pixels of the screen beyond each of its edges in which a crowd is painted ahead of a drag. */
const margin = 96
/** Up to this many graphics are repainted in every frame of a zoom. More are stretched until it rests. */
const crowd = 500
/** Above this many changes, repainting everything is cheaper. */
const scattered = 50
/** Milliseconds between two pictures of what beats. */
const tick = 60

/**
 * Paints one graphics layer, in square patches. What is painted stays and moves along when the map is dragged; only
 * what comes into sight is painted, and when a graphic changes, only its place.
 */
export class GraphicsSheet extends Layer {
  private readonly box = movingBox()
  private readonly patches = new Map<string, Patch>()
  /** The scale of the patches, and where the box's corner lies. Without it, all has to be painted anew. */
  private origin?: Sight
  /** Places where the patches are no longer right. */
  private stale: Box[] = []
  /** Set while something animated is on a patch. */
  private beat?: ReturnType<typeof setTimeout>
  private isBeatDue = false

  /** Asks for the graphics in drawing order. */
  constructor(private readonly graphics: () => readonly Drawn[]) {
    super({})
    this.box.className = 'graphicsSheet'
  }

  repaint = () => {
    this.origin = undefined
    this.changed()
  }

  /** Marks the places of these graphics for repainting. Call it before they change, and after. */
  repaintAt(graphics: readonly Drawn[]) {
    if (this.stale.length + graphics.length > scattered) this.origin = undefined
    const { origin } = this
    if (origin) this.stale.push(...graphics.map((drawn) => covered(drawn, pixel(origin))))
    this.changed()
  }

  override render(frame: FrameState | null): HTMLElement | null {
    if (!frame || !this.graphics().length) {
      this.startOver()
      return null
    }
    const seen = sightOf(frame)
    const zooms = this.origin && this.origin.scale !== seen.scale
    const moving = Boolean(frame.viewHints[ViewHint.ANIMATING] || frame.viewHints[ViewHint.INTERACTING])
    if (!(zooms && moving && this.isCrowded(seen))) this.bringUpToDate(seen)

    const { scale, left, top } = this.origin!
    const zoom = seen.scale / scale
    moveBox(this.box, (left * zoom - seen.left) / seen.ratio, (top * zoom - seen.top) / seen.ratio, zoom)
    this.box.style.opacity = String(this.getOpacity())
    return this.box
  }

  private isCrowded(sight: Sight) {
    const view = inMetres([0, 0, sight.width, sight.height], sight)
    const metres = pixel(sight)
    let count = 0
    return this.graphics().some((drawn) => reaches(drawn, view, metres) && ++count > crowd)
  }

  private startOver(origin?: Sight) {
    for (const patch of this.patches.values()) patch.release()
    this.patches.clear()
    this.stale = []
    this.origin = origin
  }

  private bringUpToDate(seen: Sight) {
    const { origin, patches } = this
    const isUsable =
      origin?.scale === seen.scale && Math.hypot(origin.left - seen.left, origin.top - seen.top) < boxReach
    if (!isUsable) this.startOver(seen)

    // Kept farther out than they are painted, so that a thumb that goes to and fro paints nothing twice.
    const kept = squaresOf(seen, 2 * margin)
    for (const [key, patch] of patches) {
      if (kept.has(key)) continue
      patch.release()
      patches.delete(key)
    }
    this.repaintChanges(seen)

    const count = patches.size
    for (const square of squaresOf(seen, 0)) if (!patches.has(square[0])) this.addPatch(...square)
    if (this.graphics().length <= crowd) return
    // One patch in a frame, so that a drag never has to paint a whole row at once.
    const ahead = [...squaresOf(seen, margin)].find(([key]) => !patches.has(key))
    if (!ahead) return
    if (patches.size === count) this.addPatch(...ahead)
    this.changed()
  }

  private repaintChanges(seen: Sight) {
    const beating = this.isBeatDue ? this.graphics().filter(({ look }) => look.beats) : []
    const places = [...this.stale, ...beating.map((drawn) => covered(drawn, pixel(seen)))]
    this.stale = []
    this.isBeatDue = false
    if (places.length) for (const patch of this.patches.values()) this.paint(patch, places)
  }

  private addPatch(key: string, square: Sight) {
    const patch = new Patch(square, this.box, this.origin!)
    this.patches.set(key, patch)
    this.paint(patch)
  }

  private paint(patch: Patch, places?: Box[]) {
    if (!patch.paint(this.graphics(), this.repaint, places)) return
    this.beat ??= setTimeout(() => {
      this.beat = undefined
      this.isBeatDue = true
      this.changed()
    }, tick)
  }
}

/** The squares that cover what is seen and so many pixels of the screen around it, by column and row. */
function squaresOf({ left, top, width, height, scale, ratio }: Sight, around: number) {
  const [side, more] = [Math.round(patchSide * ratio), around * ratio]
  const squares = new Map<string, Sight>()
  for (let row = Math.floor((top - more) / side); row * side < top + height + more; row++) {
    for (let column = Math.floor((left - more) / side); column * side < left + width + more; column++) {
      squares.set(`${column},${row}`, { scale, ratio, left: column * side, top: row * side, width: side, height: side })
    }
  }
  return squares
}

/** Metres of one pixel of the screen. */
const pixel = ({ scale, ratio }: Sight) => ratio / scale
