import type { Extent, Path } from '../../src/map/geometry'

/** A piece of the map and the picture that it is drawn into, in pixels as people see them. */
export class Frame {
  constructor(
    readonly extent: Extent,
    readonly width: number,
    readonly height: number,
  ) {}

  /** Metres per pixel. */
  get resolution() {
    return this.extent.width / this.width
  }
  /** Whole pixels: shorter to send, quicker to read, and finer than anybody sees. */
  x(x: number) {
    return Math.round(((x - this.extent.xmin) / this.extent.width) * this.width)
  }
  y(y: number) {
    return Math.round(((this.extent.ymax - y) / this.extent.height) * this.height)
  }

  /** Whether some of the shape may lie in the picture, or so near that its symbol reaches into it. */
  shows(path: Path, margin = 20): boolean {
    const { xmin, ymin, xmax, ymax } = this.extent
    const more = margin * this.resolution
    let [left, right, below, above] = [true, true, true, true]
    for (const [x = 0, y = 0] of path) {
      left &&= x < xmin - more
      right &&= x > xmax + more
      below &&= y < ymin - more
      above &&= y > ymax + more
    }
    return !(left || right || below || above)
  }

  /** Whether a name that stands there may reach into the picture. */
  isNear({ x, y }: { x: number; y: number }): boolean {
    return this.shows([[x, y]], 120)
  }

  /** Path data of those parts of a long line that come near the picture. */
  stretches(path: Path, margin: number): string {
    let drawn = false
    return path
      .slice(1)
      .map((end, index) => {
        const piece = [path[index]!, end]
        const before = drawn
        drawn = this.shows(piece, margin)
        if (!drawn) return ''
        return before ? `L${this.x(end[0]!)} ${this.y(end[1]!)}` : this.line(piece)
      })
      .join('')
  }

  /** Path data of a line, or of an area when it is closed. */
  line(path: Path, closed = false): string {
    const vertices = path.map(([x = 0, y = 0]) => `${this.x(x)} ${this.y(y)}`)
    return `M${vertices.join('L')}${closed ? 'z' : ''}`
  }
}
