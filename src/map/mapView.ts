/*
 * Wraps an OpenLayers map and view in the interface of `./contract`. Callers speak in zoom levels
 * of the grid and in `Point` and `Extent`; the accessors translate these to OpenLayers' own zoom,
 * counted from 0, and to plain arrays. No position is stored here: reads ask `eye` or `canvas`,
 * which users move as well. Watchers are told once a movement has ended, with values from
 * `valueOf_`.
 */
import OlMap from 'ol/Map'
import type MapBrowserEvent from 'ol/MapBrowserEvent'
import View from 'ol/View'
import { defaults as usualInteractions } from 'ol/interaction/defaults'
import Projection from 'ol/proj/Projection'
import 'ol/ol.css'
import { markRaw } from 'vue'
import type {
  GoToTarget,
  Handle,
  HitResult,
  Layer,
  MapView as MapViewContract,
  ScreenPoint,
  TapEvent,
  Watched,
} from './contract'
import type { CityMap } from './cityMap'
import { Extent, Point, type Geometry } from './geometry'
import type { Graphic } from './graphic'
import { graphicOf } from './graphicsLayer'
import { gridLevels, gridReference } from './grid'

export interface MapViewOptions {
  container: HTMLElement
  map: CityMap
  center?: { x: number; y: number }
  zoom?: number
}

/**
 * OpenLayers counts zoom from the first resolution. If this were 2, level 11 would be 9 there.
 */
const lowest = gridLevels[0]!.level
const projection = new Projection({ code: 'city-grid', units: 'm' })
/** A finger hits what lies this many pixels beside it. */
const fingerTolerance = 8

/**
 * `singleclick` comes only after a short wait without a second click, so a double click is not
 * heard as a click too.
 */
const browserEvents = { click: 'singleclick', 'double-click': 'dblclick', 'pointer-move': 'pointermove' } as const

export class MapView implements MapViewContract {
  readonly map: CityMap
  readonly spatialReference = gridReference
  readonly constraints = { rotationEnabled: false }
  readonly popup = { close() {} }
  readonly rotation = 0
  private readonly canvas: OlMap
  private readonly eye: View
  private readonly watchers = new Map<Watched, Set<(value: unknown) => void>>()

  constructor({ container, map, center = { x: 0, y: 0 }, zoom = lowest }: MapViewOptions) {
    this.map = map
    // The index of a resolution plus `lowest` has to be its level, so `gridLevels` must rise
    // without gaps.
    this.eye = new View({
      projection,
      resolutions: gridLevels.map(({ resolution }) => resolution),
      constrainResolution: true,
      enableRotation: false,
      center: [Number(center.x), Number(center.y)],
      zoom: Number(zoom) - lowest,
    })
    this.canvas = new OlMap({
      target: container,
      layers: map.sheets,
      view: this.eye,
      controls: [],
      interactions: usualInteractions({ altShiftDragRotate: false, pinchRotate: false }),
    })
    this.canvas.on('moveend', () => {
      for (const [property, listeners] of this.watchers) {
        // Goes through a copy, so a listener may remove itself or add another during the round.
        for (const listener of [...listeners]) listener(this.valueOf_(property))
      }
    })
  }

  get center(): Point {
    return new Point(this.eye.getCenter() ?? [0, 0])
  }
  set center(center: { x: number; y: number }) {
    this.eye.setCenter([Number(center.x), Number(center.y)])
  }
  get zoom() {
    // During a zoom the value lies between two levels; it is rounded because `scale` looks for an
    // exact level.
    return Math.round(this.eye.getZoom() ?? 0) + lowest
  }
  set zoom(zoom: number) {
    this.eye.setZoom(Math.round(Number(zoom)) - lowest)
  }
  get scale() {
    return gridLevels.find(({ level }) => level === this.zoom)!.scale
  }
  get extent() {
    const [xmin = 0, ymin = 0, xmax = 0, ymax = 0] = this.eye.calculateExtent(this.canvas.getSize())
    return new Extent({ xmin, ymin, xmax, ymax })
  }
  get width() {
    return this.canvas.getSize()?.[0] ?? 0
  }
  get height() {
    return this.canvas.getSize()?.[1] ?? 0
  }

  watch(property: Watched, listener: (value: unknown) => void): Handle {
    // A set holds the same function once, so after two calls with one function either handle ends
    // both.
    const listeners = this.watchers.get(property) ?? new Set()
    this.watchers.set(property, listeners.add(listener))
    return { remove: () => void listeners.delete(listener) }
  }

  on(event: 'click' | 'double-click' | 'pointer-move', listener: (event: TapEvent) => void): Handle {
    const hear = (happened: MapBrowserEvent) => {
      const [x = 0, y = 0] = happened.pixel
      listener({ x, y, mapPoint: new Point(happened.coordinate), stopPropagation: () => happened.stopPropagation() })
    }
    const name = browserEvents[event]
    this.canvas.on(name, hear)
    return { remove: () => this.canvas.un(name, hear) }
  }

  async hitTest({ x, y }: ScreenPoint): Promise<HitResult> {
    const results: { graphic: Graphic }[] = []
    this.canvas.forEachFeatureAtPixel(
      [x, y],
      (feature) => {
        // The callback returns nothing, since a truthy value would end the search at that feature.
        const graphic = graphicOf(feature)
        if (graphic) results.push({ graphic })
      },
      { hitTolerance: fingerTolerance },
    )
    return { results }
  }

  async goTo(target: GoToTarget): Promise<void> {
    const { target: place, zoom } = 'target' in target ? target : { target, zoom: undefined }
    // A shape, a graphic or a list of them becomes a list of shapes. A pair of numbers passes
    // through here too, but the next line makes one point of it.
    const shapes = [place].flat().map((part) => (typeof part === 'object' && 'geometry' in part ? part.geometry : part))
    const points = Array.isArray(place) && typeof place[0] === 'number' ? [new Point(place as number[])] : (shapes as Geometry[])
    const extent = Extent.of(points.flatMap(({ extent: { xmin, ymin, xmax, ymax } }) => [[xmin, ymin], [xmax, ymax]]))
    // A single point has no size to fit into the view, so it only moves the centre and keeps the
    // zoom.
    if (extent.width || extent.height) this.eye.fit([extent.xmin, extent.ymin, extent.xmax, extent.ymax])
    else this.center = extent.center
    // Comes after the fit, so that a requested zoom wins over the fitted one.
    if (zoom !== undefined) this.zoom = zoom
  }

  toScreen({ x, y }: { x: number; y: number }): ScreenPoint {
    // Before the map is first drawn there is no pixel, and the answer is 0, 0.
    const [left = 0, top = 0] = this.canvas.getPixelFromCoordinate([Number(x), Number(y)]) ?? []
    return { x: left, y: top }
  }
  toMap({ x, y }: ScreenPoint): Point {
    return new Point(this.canvas.getCoordinateFromPixel([x, y]) ?? [0, 0])
  }

  async whenLayerView(_layer: Layer) {}

  private valueOf_(property: Watched) {
    return property === 'extent.center' ? this.center : property === 'updating' ? false : this[property]
  }
}

markRaw(MapView.prototype)
