/*
 * Draws lines, rings and circles on the street map as SVG elements. The geometry stays in
 * longitude and latitude: each time a shape is placed, it is turned into pixels of the pane and
 * written into attributes, while the look is written apart from it by setStroke. A line may own
 * grips at its vertices. The map is handed only the line, so the line passes adding, removing,
 * showing and hiding on to them.
 */
import { HtmlOverlay } from './marks'
import { Overlay, type Surface } from './overlay'
import type { LngLat } from './places'

export interface Stroke {
  color?: string
  /** Pixels. */
  weight?: number
  opacity?: number
  dashed?: boolean
  fill?: string
}

abstract class Shape extends Overlay<SVGElement> {
  constructor(tag: 'polyline' | 'polygon' | 'circle', stroke: Stroke) {
    super(document.createElementNS('http://www.w3.org/2000/svg', tag))
    // SVG fills a shape with black unless told otherwise, so the look starts from no fill.
    this.setStroke({ fill: 'none', ...stroke })
  }

  /** Changes what it is given, and leaves the rest. */
  setStroke({ color, weight, opacity, dashed, fill }: Stroke) {
    // Undefined leaves the dashes alone, while false has to write none to end earlier ones.
    const dashes = dashed === undefined ? undefined : dashed ? '8 6' : 'none'
    this.set({ stroke: color, 'stroke-width': weight, 'stroke-opacity': opacity, 'stroke-dasharray': dashes, fill })
  }

  protected set(attributes: Record<string, string | number | undefined>) {
    for (const [name, value] of Object.entries(attributes)) {
      if (value !== undefined) this.element.setAttribute(name, String(value))
    }
  }
}

export class Polyline extends Shape {
  private grips: HtmlOverlay[] = []

  constructor(
    private readonly path: LngLat[],
    stroke: Stroke,
    tag: 'polyline' | 'polygon' = 'polyline',
  ) {
    super(tag, stroke)
  }

  getPath = (): readonly LngLat[] => this.path

  /** Gives every vertex a grip by which a finger moves it. Call it before the shape is added. */
  enableEditing() {
    this.grips = this.path.map((vertex, index) => {
      const grip = new HtmlOverlay(vertex)
      grip.element.classList.add('streetGrip')
      grip.enableDragging((point) => {
        // Writes into the very array that the constructor was given, so its owner and getPath see
        // the moved vertex.
        this.path[index] = point
        this.draw()
      })
      return grip
    })
  }

  override initialize(surface: Surface) {
    super.initialize(surface)
    for (const grip of this.grips) grip.initialize(surface)
  }

  override dispose() {
    super.dispose()
    for (const grip of this.grips) grip.dispose()
  }

  override setVisible(visible: boolean) {
    super.setVisible(visible)
    for (const grip of this.grips) grip.setVisible(visible)
  }

  protected place(surface: Surface) {
    // Joining puts a comma within each pair: [[10, 20], [30, 40]] becomes "10,20 30,40".
    const pixels = this.path.map((vertex) => surface.pointToOverlayPixel(vertex).map(Math.round))
    this.set({ points: pixels.join(' ') })
    for (const grip of this.grips) grip.draw()
  }
}

export class Polygon extends Polyline {
  constructor(ring: LngLat[], stroke: Stroke) {
    super(ring, stroke, 'polygon')
  }
}

export class Circle extends Shape {
  constructor(
    private center: LngLat,
    private readonly metres: number,
    stroke: Stroke,
  ) {
    super('circle', stroke)
  }

  setPosition(center: LngLat) {
    this.center = center
    this.draw()
  }

  protected place(surface: Surface) {
    const [cx, cy] = surface.pointToOverlayPixel(this.center)
    // 100 metres at 2 metres per pixel give a radius of 50.
    this.set({ cx, cy, r: this.metres / surface.metresPerPixel(this.center) })
  }
}
