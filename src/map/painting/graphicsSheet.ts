import Layer from 'ol/layer/Layer'
import type { FrameState } from 'ol/Map'
import ViewHint from 'ol/ViewHint'
import { goalOf, sightOf, type Sight } from '../view/sight'
import { covered, reaches, type Box, type Drawn } from './drawn'
import { inMetres, pixel } from './patch'
import { Patchwork } from './patchwork'

/** Up to this many graphics are repainted in every frame of a zoom. More are stretched, and painted for its end. */
const crowd = 500
/** Above this many changes, repainting everything is cheaper. */
const scattered = 50
/** Milliseconds between two pictures of what beats. */
const tick = 60
/** Milliseconds in one frame for painting everything anew. A crowd takes several. */
const slice = 40
/** The same while the map moves. */
const sliceInFlight = 16

/**
 * Paints one graphics layer. What is painted stays and moves along when the map is dragged; only what comes into sight
 * is painted, and when a graphic changes, only its place.
 */
export class GraphicsSheet extends Layer {
  private shown?: Patchwork
  /** Takes the place of what is shown as soon as it fills the screen. */
  private next?: Patchwork
  /** Nothing of what is painted is right any more. */
  private isOutdated = false
  /** Places that are no longer right. */
  private stale: Box[] = []
  /** Set while something animated is on the map. */
  private beat?: ReturnType<typeof setTimeout>
  private isBeatDue = false

  /** Asks for the graphics in drawing order. */
  constructor(private readonly graphics: () => readonly Drawn[]) {
    super({})
  }

  repaint = () => {
    this.isOutdated = true
    this.changed()
  }

  /** Marks the places of these graphics for repainting. Call it before they change, and after. */
  repaintAt(graphics: readonly Drawn[]) {
    const painted = this.next ?? this.shown
    if (this.stale.length + graphics.length > scattered) this.isOutdated = true
    else if (painted) this.stale.push(...graphics.map((drawn) => covered(drawn, pixel(painted.origin))))
    this.changed()
  }

  override render(frame: FrameState | null): HTMLElement | null {
    if (!frame || !this.graphics().length) {
      this.show()
      return null
    }
    const seen = sightOf(frame)
    const zooms = this.shown && this.shown.origin.scale !== seen.scale
    const moving = Boolean(frame.viewHints[ViewHint.ANIMATING] || frame.viewHints[ViewHint.INTERACTING])
    if (zooms && moving && this.isCrowded(seen)) this.prepare(goalOf(frame))
    else this.bringUpToDate(seen)

    if (!this.shown) return null
    this.shown.move(seen)
    this.shown.box.style.opacity = String(this.getOpacity())
    return this.shown.box
  }

  private isCrowded(sight: Sight) {
    const view = inMetres([0, 0, sight.width, sight.height], sight)
    let count = 0
    return this.graphics().some((drawn) => reaches(drawn, view, pixel(sight)) && ++count > crowd)
  }

  private show(patchwork?: Patchwork) {
    this.shown?.release()
    if (this.next !== patchwork) this.next?.release()
    this.shown = patchwork
    this.next = undefined
  }

  /** What fits to what is seen, or will be. */
  private paintingFor(sight: Sight) {
    let painted = this.next ?? this.shown
    if (this.isOutdated || !painted?.fits(sight)) {
      this.next?.release()
      painted = this.next = new Patchwork(sight, this.repaint)
      this.stale = []
      this.isOutdated = false
    }
    painted.forgetFar(sight)
    this.repaintChanges(painted)
    return painted
  }

  /** Most of it is painted when the flight ends. */
  private prepare(goal?: Sight) {
    if (goal) this.paintingFor(goal).fill(this.graphics(), goal, performance.now() + sliceInFlight)
  }

  private bringUpToDate(seen: Sight) {
    const graphics = this.graphics()
    const isFirst = !this.next && !this.shown
    const painted = this.paintingFor(seen)
    // The page that opens with these graphics comes first.
    if (isFirst) return this.changed()
    const wasFull = painted.covers(seen)
    // What is dragged into sight has to be there at once. All that is new replaces the old when it fills the screen.
    if (!wasFull) painted.fill(graphics, seen, painted === this.shown ? Infinity : performance.now() + slice)
    if (painted === this.next && painted.covers(seen)) this.show(painted)
    if (!wasFull || (graphics.length > crowd && painted.paintAhead(graphics, seen))) this.changed()
    if (painted.beats) this.beatAgain(painted)
  }

  private repaintChanges(painted: Patchwork) {
    const beating = this.isBeatDue ? this.graphics().filter(({ look }) => look.beats) : []
    const places = [...this.stale, ...beating.map((drawn) => covered(drawn, pixel(painted.origin)))]
    this.stale = []
    this.isBeatDue = false
    if (places.length) painted.repaint(this.graphics(), places)
  }

  private beatAgain(painted: Patchwork) {
    painted.beats = false
    this.beat ??= setTimeout(() => {
      this.beat = undefined
      this.isBeatDue = true
      this.changed()
    }, tick)
  }
}
