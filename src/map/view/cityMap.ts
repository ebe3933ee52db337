import LayerGroup from 'ol/layer/Group'
import { markRaw } from 'vue'
import type { CityMap as CityMapContract, Handle, Layer } from '../contract'
import { MapLayer } from '../layers/mapLayer'

/** The first is drawn at the bottom. */
class LayerList {
  items: readonly MapLayer[] = []
  private readonly listeners = new Set<() => void>()

  get length() {
    return this.items.length
  }
  on(_event: 'change', listener: () => void): Handle {
    this.listeners.add(listener)
    return { remove: () => void this.listeners.delete(listener) }
  }
  /** Listeners are not called when the list is unchanged. */
  set(items: readonly MapLayer[]) {
    if (items.length === this.length && items.every((layer, index) => layer === this.items[index])) return
    this.items = items
    for (const listener of [...this.listeners]) listener()
  }
}

export class CityMap implements CityMapContract {
  readonly allLayers = new LayerList()
  /** All that the map draws. */
  readonly sheets = new LayerGroup()

  constructor() {
    this.allLayers.on('change', () => {
      const sheets = this.sheets.getLayers()
      sheets.clear()
      sheets.extend(this.allLayers.items.map(({ sheet }) => sheet))
    })
  }

  add(layer: Layer, index?: number) {
    // Panels say 0 when they do not mind, and mean the top.
    this.place([layer], Number(index) || this.allLayers.length)
  }
  addMany(layers: Layer[]) {
    this.place(layers, this.allLayers.length)
  }
  remove(layer: Layer) {
    this.removeMany([layer])
  }
  removeMany(layers: Layer[]) {
    this.allLayers.set(this.others(layers))
  }
  reorder(layer: Layer, index: number) {
    if (this.allLayers.items.includes(layer as MapLayer)) this.place([layer], index)
  }
  findLayerById(id: string) {
    return this.allLayers.items.find((layer) => layer.id === id)
  }

  private others(layers: Layer[]) {
    return this.allLayers.items.filter((layer) => !layers.includes(layer))
  }
  private place(layers: Layer[], index: number) {
    const others = this.others(layers)
    this.allLayers.set([...others.slice(0, index), ...(layers as MapLayer[]), ...others.slice(index)])
  }
}

// The page may keep it in a record; a reactive copy would not know its own layers.
markRaw(CityMap.prototype)
