import OlMap from 'ol/Map'
import OlView from 'ol/View'
import { defaults as usualInteractions } from 'ol/interaction/defaults'
import { markRaw, nextTick } from 'vue'
import { callSafely } from './callSafely'
import type { CityMap } from './cityMap'
import type {
  Box,
  Coordinates,
  GoToOptions,
  GoToTarget,
  Handle,
  HitResult,
  Layer,
  MapView as MapViewContract,
  Pen,
  Place,
  ScreenPoint,
  TapEvent,
  Turn,
  ViewEvent,
  Watched,
} from '../contract'
import { Extent, geometryOf, Point, type Geometry } from '../geometry'
import type { Graphic } from '../painting/graphic'
import { GraphicsLayer } from '../graphicsLayer'
import { cityGrid, type Grid, type Level } from '../grid'
import { MapLayer } from '../layers/mapLayer'
import { projectionOf } from './projection'
import { sharpness } from './sight'
import { uncoveredBox } from './uncovered'
import { tapOf, ViewTaps } from './viewTaps'

export interface MapViewOptions {
  container: HTMLElement
  map: CityMap
  center?: { x: number; y: number }
  zoom?: number
  grid?: Grid
}

/**
 * A shift of the centre by so many metres does not mean another place: panels ask in this way for fresh pictures
 * after an edit.
 */
const nudge = 0.15
/** Closer than at this level a shape is not shown by itself: there is no base map any more to find it by. */
const closest = 14
/** Milliseconds. */
const flight = 300
/** A wet thumb slides so many pixels while it taps. */
const wobble = 8
/** A point this near to an edge, in pixels, has its marker cut off. */
const markerRoom = 24

export class MapView implements MapViewContract {
  readonly map: CityMap
  readonly container: HTMLElement
  readonly spatialReference
  readonly constraints = { rotationEnabled: false }
  readonly popup = { close() {} }
  readonly rotation = 0
  updating = true
  private readonly levels: readonly Level[]
  private readonly canvas: OlMap
  private readonly eye: OlView
  /** The last size that could be seen: a hidden map has none. */
  private size = { width: 0, height: 0 }
  /** Where a flight ends. */
  private goal?: { center: Point; zoom: number }
  /** What those who watch know. */
  private told: { extent: Extent; zoom: number }
  /** Counts the movements that were asked for. */
  private moves = 0
  private readonly taps: ViewTaps
  private readonly watchers = new Set<{ property: Watched; listener: (value: unknown) => void }>()

  constructor({ container, map, center = { x: 0, y: 0 }, zoom = 0, grid = cityGrid }: MapViewOptions) {
    this.map = map
    this.container = container
    this.spatialReference = grid.reference
    this.levels = grid.levels
    this.eye = new OlView({
      projection: projectionOf(grid),
      resolutions: grid.levels.map(({ resolution }) => resolution),
      constrainResolution: true,
      enableRotation: false,
      center: [Number(center.x), Number(center.y)],
      resolution: this.levelAt(zoom).resolution,
    })
    this.canvas = new OlMap({
      target: container,
      layers: map.sheets,
      view: this.eye,
      controls: [],
      interactions: usualInteractions({ altShiftDragRotate: false, pinchRotate: false, doubleClickZoom: false }),
      pixelRatio: sharpness(),
      moveTolerance: wobble,
    })
    container.style.touchAction = 'none'
    this.measure()
    this.told = { extent: this.extent, zoom: this.zoom }
    this.canvas.on('change:size', () => this.measure())
    this.canvas.on('postrender', ({ frameState }) => {
      if (frameState && !frameState.viewHints.some(Boolean)) this.tellMove()
    })
    this.canvas.on('loadstart', () => this.tellUpdating(true))
    // `loadend` would be left out when all has come before the first `loadstart` was due.
    this.canvas.on('rendercomplete', () => this.updating && this.tellUpdating(false))
    // A touch stops the map on its way, and a mere tap would leave it between two levels.
    this.canvas.on('click', (happened) => this.zoomAround(tapOf(happened), this.nearestBelow()))
    this.taps = new ViewTaps(this.canvas, container, (tap) =>
      this.zoomAround(tap, this.levelAt(this.nearestBelow().level + 1)),
    )
    this.welcomeLayers()
    map.allLayers.on('change', () => this.welcomeLayers())
  }

  get center(): Point {
    return this.goal?.center ?? this.sight().middle
  }
  set center(center: { x: number; y: number }) {
    void this.moveTo(center)
  }
  get zoom(): number {
    if (this.goal) return this.goal.zoom
    const { resolution } = this.sight()
    const away = ({ resolution: other }: Level) => Math.abs(Math.log(other / resolution))
    return this.levels.reduce((best, level) => (away(level) < away(best) ? level : best)).level
  }
  set zoom(zoom: number | string) {
    void this.moveTo(this.center, zoom)
  }
  get scale() {
    return this.levelAt(this.zoom).scale
  }
  get width() {
    return this.size.width
  }
  get height() {
    return this.size.height
  }
  get extent() {
    const { resolution } = this.levelAt(this.zoom)
    const [x, y] = [(this.width * resolution) / 2, (this.height * resolution) / 2]
    const { spatialReference } = this
    return new Extent({ xmin: -x, ymin: -y, xmax: x, ymax: y, spatialReference }).centerAt(this.center)
  }

  watch(property: Watched, listener: (value: unknown) => void): Handle {
    const watcher = { property, listener }
    this.watchers.add(watcher)
    return { remove: () => void this.watchers.delete(watcher) }
  }

  on(event: ViewEvent, listener: (event: TapEvent) => void, turn?: Turn): Handle {
    return this.taps.on(event, listener, turn)
  }
  giveTapsTo(pen: Pen): Handle {
    return this.taps.giveTo(pen)
  }

  async hitTest(point: ScreenPoint): Promise<HitResult> {
    return this.hits(point)
  }
  /** The same at once. */
  hits(point: ScreenPoint): HitResult {
    const layers = [...this.map.allLayers.items].reverse()
    const shown = layers.filter((layer): layer is GraphicsLayer => layer instanceof GraphicsLayer && layer.visible)
    const at = this.toMap(point)
    return {
      results: shown.flatMap((layer) => layer.hits(at, this.sight().resolution)).map((graphic) => ({ graphic })),
    }
  }

  goTo(target: GoToTarget): Promise<void> {
    const { target: place, zoom, around }: GoToOptions = 'target' in target ? target : { target }
    return this.frame(extentOf(place), zoom, true, around)
  }
  async centerOn({ x, y }: Coordinates, zoom?: number) {
    if (Number(x) && Number(y)) await this.frame(new Point(Number(x), Number(y)).extent, zoom, false)
  }
  async keepInSight({ x, y }: Coordinates) {
    await nextTick()
    const { left, top, right, bottom } = this.uncovered()
    const at = this.toScreen({ x: Number(x), y: Number(y) })
    const clearance = Math.min(at.x - left, right - at.x, at.y - top, bottom - at.y)
    if (clearance < markerRoom) await this.goTo([Number(x), Number(y)])
  }

  toScreen({ x, y }: { x: number | string; y: number | string }): ScreenPoint {
    const { middle, resolution } = this.sight()
    return {
      x: (Number(x) - middle.x) / resolution + this.width / 2,
      y: (middle.y - Number(y)) / resolution + this.height / 2,
    }
  }
  toMap({ x, y }: ScreenPoint): Point {
    const { middle, resolution } = this.sight()
    const [right, up] = [x - this.width / 2, this.height / 2 - y]
    return new Point(middle.x + right * resolution, middle.y + up * resolution, this.spatialReference)
  }

  async whenLayerView(layer: Layer) {
    if (layer instanceof MapLayer) await Promise.all([layer.appeared, layer.ready()])
  }

  /** Gives back what the map holds. It cannot be shown again. */
  destroy() {
    this.watchers.clear()
    this.canvas.setTarget(undefined)
    this.canvas.dispose()
  }

  private levelAt(zoom: number | string): Level {
    const [first, last] = [this.levels[0]!, this.levels.at(-1)!]
    const number = Math.min(last.level, Math.max(first.level, Math.round(Number(zoom)) || 0))
    return this.levels.find(({ level }) => level === number)!
  }
  /** The closest that shows all of it; the present one for a point. */
  private levelFor({ width, height }: Extent, { left, top, right, bottom }: Box): number {
    if (!width && !height) return this.zoom
    const fits = ({ level, resolution }: Level) =>
      level <= closest && width <= (right - left) * resolution && height <= (bottom - top) * resolution
    return (this.levels.filter(fits).at(-1) ?? this.levels[0]!).level
  }

  uncovered(): Box {
    // A panel may have just taken its room, which the map would notice only before the next frame.
    if (this.container.offsetHeight) this.canvas.updateSize()
    return uncoveredBox(this.container, this.width, this.height)
  }

  /** Between the tools at the sides of the map or below them, wherever all of the shape shows larger. */
  private roomFor(extent: Extent): Box {
    const between = this.uncovered()
    const below = uncoveredBox(this.container, this.width, this.height, true)
    // Without room there, what lies over the sides would be ignored.
    const isRoom = below.top > between.top && below.bottom === between.bottom
    return isRoom && this.levelFor(extent, below) > this.levelFor(extent, between) ? below : between
  }

  /** Moves at once, and corrects the goal if a panel that opens in the same step changes the room. */
  private async frame(extent: Extent, zoom: number | undefined, flying: boolean, around = 1) {
    const levelIn = (box: Box) => {
      const whole = { left: 0, top: 0, right: this.width, bottom: this.height }
      return Math.min(this.levelFor(extent, box), this.levelFor(extent.expand(around), whole))
    }
    const moveInto = (box: Box) => {
      const { level, resolution } = this.levelAt(zoom ?? levelIn(box))
      const x = extent.center.x - ((box.left + box.right - this.width) / 2) * resolution
      const y = extent.center.y + ((box.top + box.bottom - this.height) / 2) * resolution
      return this.moveTo({ x, y }, level, flying)
    }
    const before = this.roomFor(extent)
    const arrival = moveInto(before)
    const { moves } = this
    await nextTick()
    const after = this.roomFor(extent)
    const hasChanged = JSON.stringify(after) !== JSON.stringify(before)
    await (hasChanged && moves === this.moves ? moveInto(after) : arrival)
  }

  /** What is seen at this moment, also on the way to somewhere else. */
  private sight() {
    const [x = 0, y = 0] = this.eye.getCenter() ?? []
    return { middle: new Point(x, y, this.spatialReference), resolution: this.eye.getResolution()! }
  }

  /** Fulfilled when the map is there, or has been moved elsewhere on its way. */
  private moveTo(to: { x: number | string; y: number | string }, zoom: number | string = this.zoom, flying = false) {
    const center = new Point(Number(to.x), Number(to.y), this.spatialReference)
    // Not every record has a place.
    if (Number.isNaN(center.x + center.y)) return Promise.resolve()
    this.moves++
    const level = this.levelAt(zoom)
    const shift = Math.hypot(center.x - this.center.x, center.y - this.center.y)
    if (level.level === this.zoom && shift * this.eye.getProjection().getMetersPerUnit()! <= nudge) {
      if (shift) this.refetch()
      return Promise.resolve()
    }
    this.eye.cancelAnimations()
    // The map hears of the end a moment later; until then it would still answer for where it was flying to.
    this.goal = undefined
    const place = { center: [center.x, center.y], resolution: level.resolution }
    if (!flying || !this.canvas.getSize()?.every(Boolean)) {
      this.eye.setCenter(place.center)
      this.eye.setResolution(place.resolution)
      return Promise.resolve()
    }
    const goal = { center, zoom: level.level }
    this.goal = goal
    return new Promise<void>((done) =>
      this.eye.animate({ ...place, duration: flight }, () => {
        if (this.goal === goal) this.goal = undefined
        done()
      }),
    )
  }

  /** The server's data has changed: its pictures are fetched anew. Panels reload what they show of the extent. */
  private refetch() {
    for (const layer of this.map.allLayers.items) if (layer.visible) layer.refresh()
    this.tell('extent', this.extent)
  }

  private measure() {
    const [width = 0, height = 0] = this.canvas.getSize() ?? []
    if (width && height) this.size = { width, height }
  }

  private tell(property: Watched, value: unknown) {
    for (const { property: watched, listener } of [...this.watchers]) {
      if (watched === property) callSafely(listener, value)
    }
  }
  /** A map that was hidden and comes back has not moved, though it is drawn anew. */
  private tellMove() {
    const { extent, zoom, told } = this
    this.told = { extent, zoom }
    if (zoom !== told.zoom) this.tell('zoom', zoom)
    const { center } = extent
    if (center.x !== told.extent.center.x || center.y !== told.extent.center.y) {
      this.tell('center', center)
      this.tell('extent.center', center)
    }
    if (extent.xmin !== told.extent.xmin || extent.ymin !== told.extent.ymin || zoom !== told.zoom) {
      this.tell('extent', extent)
    }
  }
  private tellUpdating(updating: boolean) {
    this.updating = updating
    this.tell('updating', updating)
  }

  private welcomeLayers() {
    for (const layer of this.map.allLayers.items) layer.appear()
  }

  /** The present level, or between two of them the one that is nearer to the ground. */
  private nearestBelow(): Level {
    const { resolution } = this.sight()
    return this.levels.find((level) => level.resolution <= resolution * 1.001) ?? this.levels.at(-1)!
  }

  /** What lies under the finger stays there. */
  private zoomAround({ x, y, mapPoint }: TapEvent, { resolution }: Level) {
    if (resolution === this.eye.getResolution()) return
    const [right, up] = [x - this.width / 2, this.height / 2 - y]
    const center = [mapPoint.x - right * resolution, mapPoint.y - up * resolution]
    this.eye.cancelAnimations()
    // `animate` would first jump from between two levels to one of them.
    this.eye.animateInternal({ center, resolution, duration: flight })
  }
}

/** Around everything that is to be seen. */
function extentOf(place: Place): Extent {
  if (!Array.isArray(place)) return geometryOf('geometry' in place ? place.geometry : place).extent
  if (typeof place[0] !== 'object') return new Point(place as number[]).extent
  const boxes = (place as (Graphic | Geometry)[]).map(extentOf)
  return Extent.of(
    boxes.flatMap(({ xmin, ymin, xmax, ymax }) => [
      [xmin, ymin],
      [xmax, ymax],
    ]),
  )
}

// A record on the screen may hold the view; its reactive copy would be slow and know other layers.
markRaw(MapView.prototype)
