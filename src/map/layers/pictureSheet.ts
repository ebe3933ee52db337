import Layer from 'ol/layer/Layer'
import type { FrameState } from 'ol/Map'
import ViewHint from 'ol/ViewHint'
import Source from 'ol/source/Source'

/** What a server is asked to draw. */
export interface PictureFrame {
  xmin: number
  ymin: number
  xmax: number
  ymax: number
  /** Metres of a pixel of the screen. */
  resolution: number
  /** Pixels of the picture for one of the screen. */
  ratio: number
}

type Fetch = (frame: PictureFrame, signal: AbortSignal) => Promise<HTMLImageElement | undefined>

/** The picture is so much wider and higher than the map, to have something to show when it is dragged. */
const surplus = 1.4
/** Map servers draw no larger ones, in pixels. */
const largest = 4096
/** Milliseconds until a picture that failed to come is asked for again. */
const patience = 5000

function frameFor({ viewState: { center, resolution }, size, pixelRatio }: FrameState): PictureFrame {
  const [x = 0, y = 0] = center
  const [width = 0, height = 0] = size.map((length) => Math.ceil((length * surplus) / 2) * 2)
  const [dx, dy] = [(width / 2) * resolution, (height / 2) * resolution]
  const ratio = Math.min(pixelRatio, largest / Math.max(width, height))
  return { xmin: x - dx, ymin: y - dy, xmax: x + dx, ymax: y + dy, resolution, ratio }
}

function holds(picture: PictureFrame, { extent, viewState }: FrameState) {
  const [xmin = 0, ymin = 0, xmax = 0, ymax = 0] = extent ?? []
  return (
    picture.resolution === viewState.resolution &&
    picture.xmin <= xmin &&
    picture.ymin <= ymin &&
    picture.xmax >= xmax &&
    picture.ymax >= ymax
  )
}

/**
 * One picture of what is seen of the map, drawn by a server. When the map has come to rest elsewhere, a new one is
 * fetched; until it is there, the old one moves along.
 */
export class PictureSheet extends Layer {
  private readonly box = document.createElement('div')
  private shown?: { frame: PictureFrame; image: HTMLImageElement }
  private wanted?: PictureFrame
  private asking = new AbortController()
  /** Number of the last frame that it was part of. */
  private lastFrame = -1

  constructor(private readonly fetch: Fetch) {
    super({ source: new Source({}) })
    Object.assign(this.box.style, { position: 'absolute', inset: '0', overflow: 'hidden', pointerEvents: 'none' })
  }

  /** The picture is out of date. It stays until the new one is there. */
  refresh() {
    this.wanted = undefined
    this.changed()
  }

  override render(frame: FrameState | null): HTMLElement | null {
    if (!frame) return null
    const { viewHints, viewState, size, index } = frame
    // Edits made while the layer was hidden did not refresh it.
    if (index !== this.lastFrame + 1) this.wanted = undefined
    this.lastFrame = index
    const rests = !viewHints[ViewHint.ANIMATING] && !viewHints[ViewHint.INTERACTING]
    if (rests && !(this.wanted && holds(this.wanted, frame))) void this.ask(frameFor(frame))

    this.box.style.opacity = String(this.getOpacity())
    if (this.shown) {
      const { frame: picture, image } = this.shown
      const {
        resolution,
        center: [x = 0, y = 0],
      } = viewState
      const left = (picture.xmin - x) / resolution + size[0]! / 2
      const top = (y - picture.ymax) / resolution + size[1]! / 2
      image.style.transform = `translate(${left}px,${top}px) scale(${picture.resolution / resolution})`
    }
    return this.box
  }

  private async ask(frame: PictureFrame) {
    this.asking.abort()
    this.asking = new AbortController()
    this.wanted = frame
    const source = this.getSource()!
    source.loading = true
    try {
      const image = await this.fetch(frame, this.asking.signal)
      if (this.wanted !== frame) return
      this.show(frame, image)
      source.loading = false
      this.changed()
    } catch {
      // It counts as being on its way.
      setTimeout(() => this.wanted === frame && this.refresh(), patience)
    }
  }

  private show(frame: PictureFrame, image?: HTMLImageElement) {
    this.shown = image && { frame, image }
    this.box.replaceChildren(...(image ? [image] : []))
    if (!image) return
    const [width, height] = [frame.xmax - frame.xmin, frame.ymax - frame.ymin].map(
      (length) => length / frame.resolution,
    )
    Object.assign(image.style, {
      position: 'absolute',
      maxWidth: 'none',
      width: `${width}px`,
      height: `${height}px`,
      transformOrigin: '0 0',
      willChange: 'transform',
    })
  }
}
