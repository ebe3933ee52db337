import { alert } from '@/shell/dialogs'
import type { Attributes, Colour, MapView, MarkerSymbol, PictureSymbol } from '../contract'
import { createPictureMarkSymbol, createSymbol, createTextSymbol } from '../drawing'
import { Graphic } from '../painting/graphic'
import { GraphicsLayer } from '../graphicsLayer'

export interface ClusterPoint {
  x: number | string
  y: number | string
  attributes?: Attributes
}

interface Cluster {
  /** The mean of its points. */
  x: number
  y: number
  attributes: {
    clusterCount: number
    clusterId: number
    /** xmin, ymin, xmax, ymax of its points. */
    extent: number[]
    /** 1 for the largest, 3 for the smallest; points alone have none. */
    grade?: number
  }
  graphics: Graphic[]
}

export interface ClusterOptions {
  id?: string
  view: MapView
  singleSym?: PictureSymbol
}

const circleSymbol: MarkerSymbol = { color: [64, 158, 254, 0.85], outline: { color: '#fff', width: 2 } }

const limited = (size: number, min: number, max: number) => Math.min(max, Math.max(min, size))

/**
 * Shows points that lie close together on the screen as one circle with their number. It watches nothing: whoever owns
 * it calls `changeExtentEvent` when the map has moved, and `onClick` when a circle was tapped.
 */
export class ClusterLayer extends GraphicsLayer {
  data: ClusterPoint[] = []
  /** Pixels within which points belong together. */
  distance = 100
  labelColor: Colour = '#FFF'
  labelOffset = 0
  showSingles = true
  /** A cluster with more points is not spread. */
  maxSingles = 1000
  /** For a point alone, and for points of a spread cluster. */
  singleSym?: PictureSymbol
  graphicSym?: PictureSymbol
  private readonly view: MapView
  private clusters: Cluster[] = []
  private singles: Graphic[] = []

  constructor({ id = 'clusters', view, singleSym }: ClusterOptions) {
    super({ id })
    this.view = view
    this.singleSym = singleSym
  }

  excuseClusterEvent() {
    this.changeExtentEvent()
  }
  /** Other points replace those that it has. */
  changeExtentEvent(points: ClusterPoint[] = []) {
    if (points.length) this.data = points
    this.clear()
    for (const point of this.data) this.join(point)
    this.rate()
    for (const cluster of this.clusters) this.show(cluster)
  }

  /** A graphic, or another point for the clusters. */
  override add(item: Graphic | ClusterPoint) {
    if (item instanceof Graphic) return super.add(item)
    this.data.push(item)
    const cluster = this.join(item)
    this.removeMany(cluster.graphics)
    this.show(cluster)
  }

  /** Takes all away but the data. */
  clear() {
    this.removeAll()
    this.clusters = []
    this.singles = []
  }
  clearSingles(graphics = this.singles) {
    this.removeMany(graphics)
    this.singles = []
  }

  /** Spreads the tapped cluster, and answers with its points. */
  onClick({ attributes: { clusterId } }: Pick<Graphic, 'attributes'>): ClusterPoint[] | undefined {
    const points = this.data.filter(({ attributes }) => attributes?.clusterId === clusterId)
    if (points.length > this.maxSingles) {
      void alert({ message: `对不起，当前集群长度大于${this.maxSingles}个，请放大到更大级别再进行查询当个集群！` })
      return undefined
    }
    this.clear()
    const layer = this.showSingles ? this : undefined
    this.singles = points.map(({ x, y, attributes }) =>
      createPictureMarkSymbol(layer, x, y, this.graphicSym, attributes),
    )
    return points
  }

  /** Puts a point into the first cluster near it, or into one of its own. */
  private join(point: ClusterPoint): Cluster {
    const [x, y] = [Number(point.x), Number(point.y)]
    const at = this.view.toScreen({ x, y })
    const cluster =
      this.clusters.find((other) => {
        const middle = this.view.toScreen(other)
        return Math.hypot(middle.x - at.x, middle.y - at.y) <= this.distance
      }) ?? this.found(x, y)
    const { attributes } = cluster
    const count = attributes.clusterCount++
    cluster.x = (x + cluster.x * count) / (count + 1)
    cluster.y = (y + cluster.y * count) / (count + 1)
    const [xmin = x, ymin = y, xmax = x, ymax = y] = attributes.extent
    attributes.extent = [Math.min(xmin, x), Math.min(ymin, y), Math.max(xmax, x), Math.max(ymax, y)]
    point.attributes = { ...point.attributes, clusterId: attributes.clusterId }
    return cluster
  }
  private found(x: number, y: number): Cluster {
    const attributes = { clusterCount: 0, clusterId: this.clusters.length + 1, extent: [] }
    const cluster = { x, y, attributes, graphics: [] }
    this.clusters.push(cluster)
    return cluster
  }

  private rate() {
    const counts = this.clusters.map(({ attributes }) => attributes.clusterCount)
    const [max, min] = [Math.max(...counts), Math.min(...counts)]
    const third = (max - min) / 3
    for (const { attributes } of this.clusters) {
      const { clusterCount: count } = attributes
      if (count > 1) attributes.grade = count > max - third ? 1 : count > min + third ? 2 : 3
    }
  }

  private show(cluster: Cluster) {
    const { x, y, attributes } = cluster
    const { clusterCount: count } = attributes
    if (count === 1) {
      cluster.graphics = [createPictureMarkSymbol(this, x, y, this.singleSym, attributes)]
      return
    }
    const circle = createSymbol(this, x, y, { ...circleSymbol, size: limited(count, 15, 60) }, attributes)
    const text = { text: String(count), color: this.labelColor, yoffset: this.labelOffset }
    cluster.graphics = [circle, createTextSymbol(this, x, y, text, attributes)]
  }
}

/** Points alone show the given picture. The layer is not on the map yet. */
export function createClusterLayer(id: string, singleSym: PictureSymbol, view: MapView): ClusterLayer {
  const layer = new ClusterLayer({ id, view, singleSym })
  layer.labelColor = '#000'
  return layer
}
