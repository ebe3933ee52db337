/*
 * Keeps graphics in drawing order, each with the drawn form that the layer's sheet paints. Adding,
 * removing or changing a graphic ends in telling the sheet which places are out of date. The sheet
 * reads the graphics back through a callback, so the lists it gets are built on demand and dropped
 * whenever the contents change.
 */
import type { GraphicsLayer as GraphicsLayerContract, Handle } from './contract'
import { drawnOf, type Drawn } from './painting/drawn'
import type { Graphic } from './painting/graphic'
import { GraphicsSheet } from './painting/graphicsSheet'
import { hitsAmong } from './painting/hits'
import { MapLayer, type LayerOptions } from './layers/mapLayer'

export class GraphicsLayer extends MapLayer implements GraphicsLayerContract {
  readonly type = 'graphics'
  declare readonly sheet: GraphicsSheet
  /** In drawing order. */
  private readonly contents = new Map<Graphic, Drawn>()
  /** The same as lists, made when somebody asks. */
  private drawn?: readonly Drawn[]
  private items?: readonly Graphic[]

  constructor(options: LayerOptions = {}) {
    super(new GraphicsSheet(() => this.listed()), options)
  }

  get graphics() {
    const items = (this.items ??= [...this.contents.keys()])
    return { items, length: items.length }
  }

  add(graphic: Graphic) {
    this.addMany([graphic])
  }
  addMany(graphics: readonly Graphic[]) {
    const drawn = graphics.map((graphic) => {
      // Leaving the former layer comes first, because `remove` calls `placeOn()` without a layer
      // and would undo the new place. A graphic that is already here moves to the end of the
      // drawing order.
      graphic.layer?.remove(graphic)
      graphic.placeOn(this, this.redraw)
      return drawnOf(graphic)
    })
    for (const item of drawn) this.contents.set(item.graphic, item)
    this.changed(drawn)
  }
  remove(graphic: Graphic) {
    this.removeMany([graphic])
  }
  removeMany(graphics: readonly Graphic[]) {
    // Graphics that this layer does not hold are passed over, and if none is left nothing is
    // repainted.
    const drawn = graphics.flatMap((graphic) => this.contents.get(graphic) ?? [])
    for (const { graphic } of drawn) {
      graphic.placeOn()
      this.contents.delete(graphic)
    }
    if (drawn.length) this.changed(drawn)
  }
  removeAll() {
    for (const graphic of this.contents.keys()) graphic.placeOn()
    this.contents.clear()
    this.drawn = this.items = undefined
    this.sheet.repaint()
  }

  on(_event: 'layerview-create', listener: () => void): Handle {
    // The promise cannot be unsubscribed from, so the handle only clears a flag that is read once
    // it resolves.
    let listening = true
    void this.appeared.then(() => listening && listener())
    return { remove: () => void (listening = false) }
  }

  /** Under a finger, the topmost first. */
  hits(at: { x: number; y: number }, metresPerPixel: number): Graphic[] {
    return hitsAmong(this.listed(), at, metresPerPixel).map(({ graphic }) => graphic)
  }

  private listed() {
    return (this.drawn ??= [...this.contents.values()])
  }
  /** A graphic has changed in place. */
  private readonly redraw = (graphic: Graphic) => {
    const drawn = this.contents.get(graphic)!
    // The sheet works out the place at once, so the old one has to be told before the same object
    // is overwritten. Keeping that object means the cached list stays valid.
    this.sheet.repaintAt([drawn])
    Object.assign(drawn, drawnOf(graphic))
    this.sheet.repaintAt([drawn])
  }
  private changed(drawn: readonly Drawn[]) {
    this.drawn = this.items = undefined
    this.sheet.repaintAt(drawn)
  }
}
