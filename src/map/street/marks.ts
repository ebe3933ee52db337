import { iconClass } from './iconClass'
import { Overlay, type Pixel, type Surface } from './overlay'
import type { LngLat } from './places'

/** Elements of the page, centred on a point. Texts among them are never read as markup. */
export class HtmlOverlay extends Overlay<HTMLElement> {
  constructor(
    private point: LngLat,
    private readonly offset: Pixel = [0, 0],
  ) {
    super(document.createElement('div'))
    this.element.className = 'streetMark'
  }

  getPosition = () => this.point

  setPosition(point: LngLat) {
    this.point = point
    this.draw()
  }

  setContent(content: Iterable<Node | string>) {
    this.element.replaceChildren(...content)
  }

  /** Lets a finger move it. */
  enableDragging(moved?: (point: LngLat) => void) {
    this.addEventListener('pointerdown', (event) => {
      event.stopPropagation()
      this.element.setPointerCapture((event as PointerEvent).pointerId)
    })
    this.addEventListener('pointermove', (event) => {
      if (!this.surface || !this.element.hasPointerCapture((event as PointerEvent).pointerId)) return
      this.setPosition(this.surface.pointAt(event as PointerEvent))
      moved?.(this.point)
    })
  }

  protected place(surface: Surface) {
    const [x, y] = surface.pointToOverlayPixel(this.point)
    this.element.style.left = `${Math.round(x + this.offset[0])}px`
    this.element.style.top = `${Math.round(y + this.offset[1])}px`
  }
}

export interface Icon {
  url: string
  /** Of the box that a finger can hit. */
  size: Pixel
  /** Of the picture in its middle, where that is smaller. */
  imageSize?: Pixel
}

export class Marker extends HtmlOverlay {
  private icon?: Icon
  private pictureClass?: string

  constructor(point: LngLat, icon: Icon, offset?: Pixel) {
    super(point, offset)
    // Centred by margins: a transform on each of a thousand markers makes every repaint of the pane slow.
    this.element.style.transform = 'none'
    this.setIcon(icon)
  }

  getIcon = () => this.icon!

  setIcon(icon: Icon) {
    if (icon === this.icon) return
    const { url, size, imageSize = size } = icon
    if (this.pictureClass) this.element.classList.remove(this.pictureClass)
    this.icon = icon
    this.pictureClass = iconClass(url, imageSize)
    this.element.classList.add(this.pictureClass)
    Object.assign(this.element.style, {
      width: `${size[0]}px`,
      height: `${size[1]}px`,
      margin: `${-size[1] / 2}px 0 0 ${-size[0] / 2}px`,
    })
  }

  /** Degrees, clockwise. */
  setRotation(angle: number) {
    this.element.style.transform = `rotate(${angle}deg)`
  }
}

export class Label extends HtmlOverlay {
  /** `raise` is how far its top lies above the point, in per cent of its own height. */
  constructor(point: LngLat, text: string, raise = 50) {
    super(point)
    this.element.classList.add('streetLabel')
    this.element.style.transform = `translate(-50%, ${-raise}%)`
    this.setText(text)
  }

  setText(text: string) {
    this.element.textContent = text
  }

  setStyle(style: Partial<CSSStyleDeclaration>) {
    Object.assign(this.element.style, style)
  }
}
