interface Point {
  x: number
  y: number
}

/** Where the pen was, and how broad its line is there. */
interface Dot extends Point {
  breadth: number
}

/** Of a sheet, in px from its upper left corner. */
interface Part extends Point {
  width: number
  height: number
}

/** A mere tick would be blown up to a bar wherever the picture is shown. */
const smallest = { width: 180, height: 72 }
const margin = 12

const halfway = (one: Point, other: Point): Point => ({ x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 })

/**
 * What somebody writes on a sheet, in px from its middle. So it keeps its place when the phone is turned,
 * and becomes smaller only where the turned sheet has no room for it.
 */
export class Ink {
  private strokes: Dot[][] = []
  /** A signature written earlier, which lies beneath. */
  private earlier?: { picture: CanvasImageSource; width: number; height: number }
  private sheet = { width: 0, height: 0 }
  private scale = 1

  get empty() {
    return !this.strokes.length && !this.earlier
  }

  clear() {
    this.strokes = []
    this.earlier = undefined
    this.scale = 1
  }

  /** The sheet has got another size. */
  fit(width: number, height: number) {
    const dots = this.strokes.flat()
    const { width: wide = 0, height: high = 0 } = this.earlier ?? {}
    const across = Math.max(wide / 2, ...dots.map(({ x }) => Math.abs(x)))
    const down = Math.max(high / 2, ...dots.map(({ y }) => Math.abs(y)))
    this.sheet = { width, height }
    this.scale = Math.min(1, width / 2 / across, height / 2 / down)
  }

  /** Lays a picture into the middle of the sheet, as large as it was written or as it fits. */
  lay(picture: CanvasImageSource, { width, height }: { width: number; height: number }) {
    const scale = Math.min(1, this.sheet.width / width, this.sheet.height / height)
    this.earlier = { picture, width: width * scale, height: height * scale }
  }

  /** The pen goes on to a point of the sheet, or comes down there. */
  write({ x, y }: Point, comesDown = false) {
    if (comesDown) this.strokes.push([])
    const stroke = this.strokes.at(-1)!
    const { width, height } = this.sheet
    const dot = { x: (x - width / 2) / this.scale, y: (y - height / 2) / this.scale }
    const last = stroke.at(-1)
    // A quick pen leaves a thinner line.
    const wanted = last ? Math.max(1.6, 4.4 - Math.hypot(dot.x - last.x, dot.y - last.y) / 8) : 3.4
    stroke.push({ ...dot, breadth: last ? last.breadth * 0.7 + wanted * 0.3 : wanted })
  }

  /** The part of the sheet that is written on, with so much room under what is new. */
  written(roomBelow = 0): Part {
    const across = this.strokes.flat().map(({ x }) => x * this.scale)
    const down = this.strokes.flat().map(({ y }) => y * this.scale)
    let [left, right] = [Math.min(...across) - margin, Math.max(...across) + margin]
    let [top, bottom] = [Math.min(...down) - margin, Math.max(...down) + margin + roomBelow]
    if (this.earlier) {
      const [x, y] = [(this.earlier.width * this.scale) / 2, (this.earlier.height * this.scale) / 2]
      ;[left, right, top, bottom] = [Math.min(left, -x), Math.max(right, x), Math.min(top, -y), Math.max(bottom, y)]
    }
    const width = Math.max(right - left, smallest.width)
    const height = Math.max(bottom - top, smallest.height)
    return {
      x: (left + right - width + this.sheet.width) / 2,
      y: (top + bottom - height + this.sheet.height) / 2,
      width,
      height,
    }
  }

  /** Draws it all. */
  paint(context: CanvasRenderingContext2D) {
    this.prepare(context)
    if (this.earlier) {
      const { picture, width, height } = this.earlier
      context.drawImage(picture, -width / 2, -height / 2, width, height)
    }
    for (const stroke of this.strokes) stroke.forEach((_, at) => this.line(context, stroke, at))
  }

  /** Draws what was written last, so that the line keeps up with the finger. */
  paintLast(context: CanvasRenderingContext2D) {
    const stroke = this.strokes.at(-1)!
    this.prepare(context)
    this.line(context, stroke, stroke.length - 1)
  }

  /** The context counts in its own dots, of which a dense screen has several in a px. */
  private prepare(context: CanvasRenderingContext2D) {
    const density = context.canvas.width / this.sheet.width
    const scale = density * this.scale
    context.setTransform(scale, 0, 0, scale, context.canvas.width / 2, context.canvas.height / 2)
    Object.assign(context, { strokeStyle: '#14293a', lineCap: 'round' })
  }

  /** The piece that leads to one of the dots, or rather halfway there: so the pieces join without corners. */
  private line(context: CanvasRenderingContext2D, stroke: Dot[], at: number) {
    const to = stroke[at]!
    const corner = stroke[at - 1] ?? to
    const from = halfway(stroke[at - 2] ?? corner, corner)
    const end = halfway(corner, to)
    context.lineWidth = to.breadth
    context.beginPath()
    context.moveTo(from.x, from.y)
    context.quadraticCurveTo(corner.x, corner.y, end.x, end.y)
    context.stroke()
  }
}
