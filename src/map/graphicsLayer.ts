import Feature from 'ol/Feature'
import VectorLayer from 'ol/layer/Vector'
import VectorSource from 'ol/source/Vector'
import type { GraphicsLayer as GraphicsLayerContract, Handle } from './contract'
import { drawnShape } from './drawnShape'
import type { Graphic } from './graphic'
import { MapLayer, type LayerOptions } from './mapLayer'
import { symbolStyle } from './symbolStyle'

/** Under this name a drawn feature leads back to its graphic. */
export const graphicOf = (feature: { get: (name: string) => unknown }) => feature.get('graphic') as Graphic

export class GraphicsLayer extends MapLayer implements GraphicsLayerContract {
  readonly type = 'graphics'
  private readonly features = new Map<Graphic, Feature>()
  private readonly source = new VectorSource()

  constructor(options: LayerOptions = {}) {
    const sheet = new VectorLayer({ updateWhileAnimating: false, updateWhileInteracting: false })
    super(sheet, options)
    sheet.setSource(this.source)
  }

  get graphics() {
    const items = [...this.features.keys()]
    return { items, length: items.length }
  }

  add(graphic: Graphic) {
    this.addMany([graphic])
  }
  addMany(graphics: Graphic[]) {
    for (const graphic of graphics) {
      graphic.layer?.remove(graphic)
      const feature = new Feature({ graphic })
      this.features.set(graphic, feature)
      graphic.placeOn(this, () => this.draw(graphic))
      this.draw(graphic)
    }
  }
  remove(graphic: Graphic) {
    const feature = this.features.get(graphic)
    if (!feature) return
    if (this.source.hasFeature(feature)) this.source.removeFeature(feature)
    this.features.delete(graphic)
    graphic.placeOn()
  }
  removeMany(graphics: Graphic[]) {
    for (const graphic of [...graphics]) this.remove(graphic)
  }
  removeAll() {
    for (const graphic of this.features.keys()) graphic.placeOn()
    this.features.clear()
    this.source.clear(true)
  }

  on(_event: 'layerview-create', listener: () => void): Handle {
    const timer = setTimeout(listener)
    return { remove: () => clearTimeout(timer) }
  }

  private draw(graphic: Graphic) {
    const feature = this.features.get(graphic)!
    const drawn = this.source.hasFeature(feature)
    if (!graphic.visible) {
      if (drawn) this.source.removeFeature(feature)
      return
    }
    feature.setStyle(symbolStyle(graphic.symbol))
    feature.setGeometry(drawnShape(graphic.geometry))
    if (!drawn) this.source.addFeature(feature)
  }
}
