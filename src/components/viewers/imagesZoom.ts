export interface Point {
  x: number
  y: number
}

/** How a picture is shown: moved from its first place, and so many times its first size. */
export interface Placement extends Point {
  scale: number
}

/** Beyond an edge the picture follows the finger by a third of its way. */
const buffMove = 3

const along = (rule: (axis: keyof Point) => number): Point => ({ x: rule('x'), y: rule('y') })
const middle = ([first, second]: Point[]) => along((axis) => (first![axis] + second![axis]) / 2)
const distance = ([first, second]: Point[]) => Math.hypot(first!.x - second!.x, first!.y - second!.y)

/**
 * One picture under the fingers, as numbers in px. It begins in the middle of its frame. One finger drags
 * it, two enlarge it about the point between them; let go, it comes to rest without a gap at an edge that
 * it could fill.
 */
export class ImagesZoom {
  /** Where the picture rests, or is held. */
  placement: Placement = { x: 0, y: 0, scale: 1 }
  /** How far a finger has drawn it past the edge at its side; negative to the left. */
  pull = 0
  /** What the present gesture began with. */
  private start = { fingers: [] as Point[], placement: this.placement }
  /** After two fingers the one that stays drags nothing, until it has been lifted too. */
  private pinched = false

  constructor(
    private readonly frame: Point,
    private readonly picture: Point,
  ) {}

  /** Told of every finger that comes, with all that are there. */
  touch(fingers: Point[]) {
    this.pinched = fingers.length > 1
    this.pull = 0
    this.start = { fingers, placement: this.placement }
  }

  move(fingers: Point[]) {
    if (fingers.length > 1) this.enlarge(fingers)
    else if (!this.pinched) this.drag(fingers[0]!)
  }

  /** Told of every finger that goes, with those that stay. */
  release(fingers: Point[]) {
    // Two fingers that only rested on it have not meant to enlarge it.
    if (this.placement.scale < 1.05) this.placement = { x: 0, y: 0, scale: 1 }
    this.placement = { ...this.within(this.placement), scale: this.placement.scale }
    this.pull = 0
    this.start = { fingers, placement: this.placement }
  }

  private drag(finger: Point) {
    const { fingers, placement } = this.start
    const wanted = along((axis) => placement[axis] + finger[axis] - fingers[0]![axis])
    const edge = this.within(wanted)
    const beyond = along((axis) => wanted[axis] - edge[axis])
    const held = along((axis) => edge[axis] + beyond[axis] / buffMove)
    this.placement = { ...held, scale: placement.scale }
    this.pull = beyond.x
  }

  private enlarge(fingers: Point[]) {
    const { fingers: before, placement } = this.start
    // Two fingers that came as one have no distance to compare with.
    const spread = distance(fingers) / Math.max(1, distance(before))
    const scale = Math.max(1, placement.scale * spread)
    const [from, to] = [middle(before), middle(fingers)]
    const moved = along((axis) => {
      const inPicture = from[axis] + this.first(axis) - placement[axis]
      return to[axis] + this.first(axis) - (inPicture * scale) / placement.scale
    })
    this.placement = { ...moved, scale }
  }

  /** The offset at which the picture begins where its frame does. */
  private first(axis: keyof Point) {
    return (this.picture[axis] - this.frame[axis]) / 2
  }

  /** The nearest offset at which the picture may rest: in the middle as long as it fits, else from edge to edge. */
  private within(offset: Point): Point {
    return along((axis) => {
      const size = this.picture[axis] * this.placement.scale
      const overflow = size - this.frame[axis]
      if (overflow <= 0) return (this.picture[axis] - size) / 2
      return Math.min(this.first(axis), Math.max(this.first(axis) - overflow, offset[axis]))
    })
  }
}
