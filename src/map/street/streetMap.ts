import deployment from '@settings'
import { boundingExtent } from 'ol/extent'
import DragPan from 'ol/interaction/DragPan'
import MouseWheelZoom from 'ol/interaction/MouseWheelZoom'
import PinchZoom from 'ol/interaction/PinchZoom'
import Kinetic from 'ol/Kinetic'
import TileLayer from 'ol/layer/Tile'
import OlMap from 'ol/Map'
import type MapBrowserEvent from 'ol/MapBrowserEvent'
import { fromLonLat, toLonLat } from 'ol/proj'
import XYZ from 'ol/source/XYZ'
import View from 'ol/View'
import { markRaw } from 'vue'
import type { Overlay, Pixel, Surface } from './overlay'
import { lngLat, type LngLat } from './places'
import './streetMap.css'

/** A mouse that drags counts as a finger. `moveend` comes only when the centre has changed. */
export type StreetMapEvent = 'click' | 'dragstart' | 'touchmove' | 'touchend' | 'moveend'

/** Pixels at the top, right, bottom and left. */
export type Margins = [number, number, number, number]

/** Milliseconds. */
const flight = 300
/** A wet thumb slides so many pixels while it taps. */
const wobble = 6

const project = ({ lng, lat }: LngLat) => fromLonLat([lng, lat]) as Pixel
const unproject = (coordinate: number[]) => lngLat(toLonLat(coordinate))

/** Follows every finger from its first touch, so that dragging can be switched on in the middle of a move. */
class SwitchedPan extends DragPan {
  allowed = true

  override handleDragEvent(event: MapBrowserEvent<PointerEvent>) {
    if (this.allowed) super.handleDragEvent(event)
  }
}

/** A public street map in BD-09, with overlays that are elements of the page. */
export class StreetMap implements Surface {
  /** The user picks the place in its middle, and nobody else moves it. */
  isPicker = false
  readonly panes = {
    shapes: document.createElementNS('http://www.w3.org/2000/svg', 'svg'),
    marks: document.createElement('div'),
  }
  private readonly view: View
  private readonly canvas: OlMap
  private readonly pan = new SwitchedPan({ kinetic: new Kinetic(-0.005, 0.05, 100) })
  private readonly overlays = new Set<Overlay>()
  private readonly listeners = new Map<StreetMapEvent, (() => void)[]>()
  /** The place at the pane's corner, and the resolution for which the overlays were drawn. */
  private anchor: { origin: Pixel; resolution: number }
  private restingAt: number[]
  /** A fit that waits until the map has a size. */
  private pendingFit?: () => void

  constructor(container: HTMLElement, { center, zoom }: { center: LngLat; zoom: number }) {
    this.restingAt = project(center)
    this.view = new View({ center: this.restingAt, zoom, minZoom: 9, maxZoom: 19, enableRotation: false })
    this.anchor = { origin: project(center), resolution: this.view.getResolution()! }
    const source = new XYZ({ url: deployment.streetMap.tileUrl, tilePixelRatio: 2, maxZoom: 19, transition: 0 })
    this.canvas = new OlMap({
      target: container,
      view: this.view,
      layers: [new TileLayer({ source })],
      controls: [],
      interactions: [this.pan, new PinchZoom(), new MouseWheelZoom({ useAnchor: false })],
      moveTolerance: wobble,
    })
    container.classList.add('streetMap')
    this.panes.marks.className = 'streetPane'
    this.panes.marks.append(this.panes.shapes)
    this.canvas.getOverlayContainer()!.append(this.panes.marks)

    this.canvas.on('postrender', () => this.movePane())
    this.canvas.on('change:size', () => this.pendingFit?.())
    this.canvas.on('moveend', () => this.comeToRest())
    this.listenToFingers(this.canvas.getViewport()!)
    markRaw(this)
  }

  private listenToFingers(viewport: HTMLElement) {
    let dragged = false
    viewport.addEventListener('pointerdown', () => (dragged = false), { capture: true })
    // Listeners come before interactions, so they may switch dragging on for this very move.
    this.canvas.on('pointerdrag', () => {
      if (!dragged) this.emit('dragstart')
      dragged = true
      this.emit('touchmove')
    })
    this.canvas.addEventListener('pointerup', () => this.emit('touchend'))
    viewport.addEventListener(
      'click',
      (event) => {
        // A mouse that has dragged the map by a marker ends with a click on it.
        if (dragged && event.detail) event.stopPropagation()
        else if (!(event.target as Element).closest('.listening')) this.emit('click')
      },
      { capture: true },
    )
  }

  /** Panning moves the pane as a whole. Only a zoom places the overlays anew. */
  private movePane() {
    const [width = 0, height = 0] = this.canvas.getSize() ?? []
    const [x, y] = this.view.getCenter() as Pixel
    const resolution = this.view.getResolution()!
    if (resolution !== this.anchor.resolution) {
      this.anchor = { origin: [x, y], resolution }
      for (const overlay of this.overlays) overlay.draw()
    }
    const [left, top] = this.anchor.origin
    const shift = [width / 2 + (left - x) / resolution, height / 2 + (y - top) / resolution].map(Math.round)
    this.panes.marks.style.transform = `translate(${shift[0]}px, ${shift[1]}px)`
  }

  private comeToRest() {
    const [x, y] = this.view.getCenter() as Pixel
    const moved = Math.hypot(x - this.restingAt[0]!, y - this.restingAt[1]!) > 0.01
    this.restingAt = [x, y]
    if (moved) this.emit('moveend')
  }

  private emit(name: StreetMapEvent) {
    for (const listener of this.listeners.get(name) ?? []) listener()
  }

  addEventListener(name: StreetMapEvent, listener: () => void) {
    this.listeners.set(name, [...(this.listeners.get(name) ?? []), listener])
  }

  /** False while its screen is kept out of sight. */
  private hasSize() {
    const [width = 0, height = 0] = this.canvas.getSize() ?? []
    return width > 0 && height > 0
  }

  getCenter = () => unproject(this.view.getCenter()!)
  setCenter = (point: LngLat) => this.view.setCenter(project(point))
  getZoom = () => this.view.getZoom()!
  setZoom = (zoom: number) => this.view.setZoom(zoom)

  panTo(point: LngLat) {
    if (!Number.isFinite(point.lng + point.lat)) return
    this.view.cancelAnimations()
    this.view.animate({ center: project(point), duration: this.hasSize() ? flight : 0 })
  }

  /** Shows all of the points. */
  setViewport(points: readonly LngLat[], padding: Margins = [40, 40, 40, 40]) {
    this.pendingFit = this.hasSize() ? undefined : () => this.setViewport(points, padding)
    if (this.pendingFit || !points.length) return
    this.view.cancelAnimations()
    this.view.fit(boundingExtent(points.map(project)), { size: this.canvas.getSize(), padding, maxZoom: 18 })
  }

  enableDragging = () => void (this.pan.allowed = true)
  disableDragging = () => void (this.pan.allowed = false)

  pointToOverlayPixel(point: LngLat): Pixel {
    const [x, y] = project(point)
    const { origin, resolution } = this.anchor
    return [(x - origin[0]) / resolution, (origin[1] - y) / resolution]
  }

  pointAt = (event: MouseEvent) => unproject(this.canvas.getEventCoordinate(event))
  metresPerPixel = ({ lat }: LngLat) => this.anchor.resolution * Math.cos((lat * Math.PI) / 180)

  /** A copy: overlays may be removed while it is gone through. */
  getOverlays = () => [...this.overlays]
  hasOverlay = (overlay: Overlay) => this.overlays.has(overlay)

  addOverlay(overlay: Overlay) {
    this.overlays.add(overlay)
    overlay.initialize(this)
  }

  removeOverlay(overlay: Overlay | undefined) {
    if (overlay && this.overlays.delete(overlay)) overlay.dispose()
  }

  clearOverlays() {
    for (const overlay of this.overlays) this.removeOverlay(overlay)
  }

  destroy() {
    this.clearOverlays()
    this.listeners.clear()
    this.view.cancelAnimations()
    this.canvas.dispose()
  }
}
