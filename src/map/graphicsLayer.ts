import type { GraphicsLayer as GraphicsLayerContract, Handle } from './contract'
import { drawnOf, type Drawn } from './drawn'
import type { Graphic } from './graphic'
import { GraphicsSheet } from './graphicsSheet'
import { hitsAmong } from './hits'
import { MapLayer, type LayerOptions } from './mapLayer'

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
    graphic.layer?.remove(graphic)
    graphic.placeOn(this, () => this.change(graphic))
    this.put(drawnOf(graphic))
  }
  addMany(graphics: Graphic[]) {
    for (const graphic of graphics) this.add(graphic)
  }
  remove(graphic: Graphic) {
    const drawn = this.contents.get(graphic)
    if (!drawn) return
    graphic.placeOn()
    this.contents.delete(graphic)
    this.changed(drawn)
  }
  removeMany(graphics: Graphic[]) {
    // The list may be the layer's own.
    for (const graphic of [...graphics]) this.remove(graphic)
  }
  removeAll() {
    for (const graphic of this.contents.keys()) graphic.placeOn()
    this.contents.clear()
    this.drawn = this.items = undefined
    this.sheet.repaint()
  }

  on(_event: 'layerview-create', listener: () => void): Handle {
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
  private put(drawn: Drawn) {
    this.contents.set(drawn.graphic, drawn)
    this.changed(drawn)
  }
  /** A graphic has changed in place. */
  private change(graphic: Graphic) {
    this.sheet.repaintAt(this.contents.get(graphic)!)
    this.put(drawnOf(graphic))
  }
  private changed(drawn: Drawn) {
    this.drawn = this.items = undefined
    this.sheet.repaintAt(drawn)
  }
}
