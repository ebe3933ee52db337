import type { LngLat } from './places'

export type Pixel = [x: number, y: number]

/** What an overlay needs of the map that it stands on. */
export interface Surface {
  /** In the pane, which moves with the map: a pixel changes only with the zoom. */
  pointToOverlayPixel(point: LngLat): Pixel
  /** The point below a finger. */
  pointAt(event: MouseEvent): LngLat
  metresPerPixel(point: LngLat): number
  panes: { shapes: SVGElement; marks: HTMLElement }
}

/** Something that stands on the street map, as an element of the page. */
export abstract class Overlay<E extends HTMLElement | SVGElement = HTMLElement | SVGElement> {
  /** Tags by which its owner finds it again. They are set before it is added, and show as data attributes. */
  type?: string
  uid?: string
  protected surface?: Surface
  private visible = true
  private readonly handlers = new Map<string, EventListener>()

  constructor(readonly element: E) {}

  /** Called by the map. */
  initialize(surface: Surface) {
    this.surface = surface
    if (this.type) this.element.dataset.type = this.type
    if (this.uid) this.element.dataset.uid = this.uid
    if (this.visible) this.enter()
  }

  /** Called by the map. */
  dispose() {
    this.element.remove()
    this.surface = undefined
  }

  /** Puts the element where its point is now. */
  draw() {
    if (this.surface && this.visible) this.place(this.surface)
  }

  protected abstract place(surface: Surface): void

  // What is hidden is not in the page: a thousand names that nobody looks at cost nothing.
  private enter() {
    const panes = this.surface?.panes
    this.draw()
    ;(this.element instanceof SVGElement ? panes?.shapes : panes?.marks)?.append(this.element)
  }

  isVisible = () => this.visible

  setVisible(visible: boolean) {
    if (visible === this.visible) return
    this.visible = visible
    if (visible) this.enter()
    else this.element.remove()
  }

  show = () => this.setVisible(true)
  hide = () => this.setVisible(false)

  /** One handler for each name: a later one takes the place of the earlier. Taps then no longer reach the map. */
  addEventListener(name: string, handler: EventListener) {
    const earlier = this.handlers.get(name)
    if (earlier) this.element.removeEventListener(name, earlier)
    this.handlers.set(name, handler)
    this.element.addEventListener(name, handler)
    this.element.classList.add('listening')
  }
}
