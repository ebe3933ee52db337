/**
 * Shapes on the city's map. Coordinates are metres of the city's own grid. Records of the back end carry
 * numbers as text; whatever comes in is turned into numbers here.
 */

/** [x, y], or with a height that the map does not use. */
export type Coordinates = number[]
export type Path = Coordinates[]
type Numeric = number | string
type LoosePath = Numeric[][]

/** Panels hand it from layer to shape; the app has one grid, so nothing depends on what stands in it. */
export interface SpatialReference {
  wkid?: number
  wkt?: string
}

const numbers = (path: LoosePath): Path => path.map((vertex) => vertex.map(Number))

interface Box {
  xmin: Numeric
  ymin: Numeric
  xmax: Numeric
  ymax: Numeric
  spatialReference?: SpatialReference
}

export class Extent {
  readonly type = 'extent'
  readonly xmin: number
  readonly ymin: number
  readonly xmax: number
  readonly ymax: number
  readonly spatialReference?: SpatialReference

  constructor({ xmin, ymin, xmax, ymax, spatialReference }: Box) {
    this.xmin = Number(xmin)
    this.ymin = Number(ymin)
    this.xmax = Number(xmax)
    this.ymax = Number(ymax)
    this.spatialReference = spatialReference
  }

  /** The smallest extent that holds all the points. */
  static of(points: Path, spatialReference?: SpatialReference): Extent {
    const box = { xmin: Infinity, ymin: Infinity, xmax: -Infinity, ymax: -Infinity, spatialReference }
    for (const [x = 0, y = 0] of points) {
      box.xmin = Math.min(box.xmin, x)
      box.ymin = Math.min(box.ymin, y)
      box.xmax = Math.max(box.xmax, x)
      box.ymax = Math.max(box.ymax, y)
    }
    return new Extent(box)
  }

  get extent(): Extent {
    return this
  }
  get width() {
    return this.xmax - this.xmin
  }
  get height() {
    return this.ymax - this.ymin
  }
  get center() {
    return new Point((this.xmin + this.xmax) / 2, (this.ymin + this.ymax) / 2, this.spatialReference)
  }
  /** The same middle, so many times as wide and high. */
  expand(factor: number): Extent {
    return this.around(this.center, factor)
  }
  /** The same size around another point. */
  centerAt(point: { x: number; y: number }): Extent {
    return this.around(point, 1)
  }
  contains({ x, y }: { x: number; y: number }) {
    return x >= this.xmin && x <= this.xmax && y >= this.ymin && y <= this.ymax
  }
  private around({ x, y }: { x: number; y: number }, factor: number): Extent {
    const [dx, dy] = [(this.width * factor) / 2, (this.height * factor) / 2]
    const { spatialReference } = this
    return new Extent({ xmin: x - dx, ymin: y - dy, xmax: x + dx, ymax: y + dy, spatialReference })
  }
}

interface PointRecord {
  x: Numeric
  y: Numeric
  spatialReference?: SpatialReference
}

export class Point {
  readonly type = 'point'
  x: number
  y: number
  spatialReference?: SpatialReference

  /** From a record, a pair, or x and y. */
  constructor(point: PointRecord | Numeric[])
  constructor(x: Numeric, y: Numeric, spatialReference?: SpatialReference)
  constructor(first: PointRecord | Numeric[] | Numeric, y?: Numeric, spatialReference?: SpatialReference) {
    const record = Array.isArray(first)
      ? { x: first[0], y: first[1] }
      : typeof first === 'object'
        ? first
        : { x: first, y, spatialReference }
    this.x = Number(record.x)
    this.y = Number(record.y)
    this.spatialReference = 'spatialReference' in record ? record.spatialReference : undefined
  }
  get extent() {
    return Extent.of([[this.x, this.y]], this.spatialReference)
  }
}

export class Polyline {
  readonly type = 'polyline'
  readonly paths: Path[]
  readonly spatialReference?: SpatialReference

  /** From one path or several. */
  constructor({ paths, spatialReference }: { paths: LoosePath | LoosePath[]; spatialReference?: SpatialReference }) {
    this.paths = (Array.isArray(paths[0]?.[0]) ? (paths as LoosePath[]) : [paths as LoosePath]).map(numbers)
    this.spatialReference = spatialReference
  }
  get extent() {
    return Extent.of(this.paths.flat(), this.spatialReference)
  }
}

export class Polygon {
  readonly type = 'polygon'
  readonly rings: Path[]
  readonly spatialReference?: SpatialReference

  constructor({ rings, spatialReference }: { rings: LoosePath | LoosePath[]; spatialReference?: SpatialReference }) {
    this.rings = (Array.isArray(rings[0]?.[0]) ? (rings as LoosePath[]) : [rings as LoosePath]).map(numbers)
    this.spatialReference = spatialReference
  }
  get extent() {
    return Extent.of(this.rings.flat(), this.spatialReference)
  }
  /** Whether the point lies inside: in an odd number of rings, so that holes are outside. */
  contains({ x, y }: { x: number; y: number }): boolean {
    let inside = false
    for (const ring of this.rings) {
      for (let here = 0, before = ring.length - 1; here < ring.length; before = here++) {
        const [x1 = 0, y1 = 0] = ring[here]!
        const [x2 = 0, y2 = 0] = ring[before]!
        if (y1 > y !== y2 > y && x < ((x2 - x1) * (y - y1)) / (y2 - y1) + x1) inside = !inside
      }
    }
    return inside
  }
}

export type Geometry = Point | Polyline | Polygon | Extent

/** A shape, or a plain record with the fields of one. */
export type GeometryRecord =
  Geometry | PointRecord | ConstructorParameters<typeof Polyline>[0] | ConstructorParameters<typeof Polygon>[0] | Box

export function geometryOf(shape: GeometryRecord): Geometry {
  if (shape instanceof Point || shape instanceof Polyline || shape instanceof Polygon || shape instanceof Extent) {
    return shape
  }
  if ('paths' in shape) return new Polyline(shape)
  if ('rings' in shape) return new Polygon(shape)
  return 'xmin' in shape ? new Extent(shape) : new Point(shape)
}
