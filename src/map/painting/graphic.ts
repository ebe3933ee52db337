import { markRaw } from 'vue'
import type { Attributes, GraphicsLayer, MapSymbol } from '../contract'
import { geometryOf, type Geometry, type GeometryRecord } from '../geometry'

export interface GraphicRecord {
  geometry: GeometryRecord
  symbol: MapSymbol
  attributes?: Attributes | null
  visible?: boolean
}

/** What a layer does when one of its graphics looks different from now on. */
type Redraw = (graphic: Graphic) => void

/**
 * One thing drawn on a graphics layer. Give it another shape, symbol or visibility, and the map shows it;
 * a change inside of a shape or symbol goes unnoticed.
 */
export class Graphic {
  attributes: Attributes
  private place?: { layer: GraphicsLayer; redraw: Redraw }
  private shape: Geometry
  private look: MapSymbol
  private shown: boolean

  constructor({ geometry, symbol, attributes, visible = true }: GraphicRecord) {
    this.shape = geometryOf(geometry)
    this.look = symbol
    this.attributes = attributes ?? {}
    this.shown = visible
  }

  get geometry(): Geometry {
    return this.shape
  }
  set geometry(geometry: GeometryRecord) {
    this.shape = geometryOf(geometry)
    this.place?.redraw(this)
  }

  get symbol(): Readonly<MapSymbol> {
    return this.look
  }
  set symbol(symbol: MapSymbol) {
    this.look = symbol
    this.place?.redraw(this)
  }

  get visible() {
    return this.shown
  }
  set visible(visible: boolean) {
    if (visible === this.shown) return
    this.shown = visible
    this.place?.redraw(this)
  }

  get layer() {
    return this.place?.layer
  }
  /** For the layer that takes the graphic up, or gives it back. */
  placeOn(layer?: GraphicsLayer, redraw: Redraw = () => {}) {
    this.place = layer && { layer, redraw }
  }
}

// A record on the screen may hold a graphic; the map would not know its copy.
markRaw(Graphic.prototype)
