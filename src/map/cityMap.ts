/*
 * Keeps the ordered list of a map's layers and mirrors their sheets, in the same order, in one
 * OpenLayers group. Adding, removing and moving each work out a new list and hand it to `arrange`,
 * which stores it, refills the group and then calls the listeners. A list equal to the present one
 * ends there, and nobody is told.
 */
import LayerGroup from 'ol/layer/Group'
import { markRaw } from 'vue'
import type { CityMap as CityMapContract, Layer } from './contract'
import { MapLayer } from './mapLayer'

export class CityMap implements CityMapContract {
  /** All that the map draws. */
  readonly sheets = new LayerGroup()
  private layers: MapLayer[] = []
  private readonly listeners = new Set<() => void>()

  readonly allLayers = (() => {
    // eslint-disable-next-line @typescript-eslint/no-this-alias -- the list's getters have a `this` of their own
    const map = this
    return {
      get items(): readonly MapLayer[] {
        return map.layers
      },
      get length() {
        return map.layers.length
      },
      on(_event: 'change', listener: () => void) {
        map.listeners.add(listener)
        return { remove: () => void map.listeners.delete(listener) }
      },
    }
  })()

  add(layer: Layer, index?: number) {
    this.place([layer], index)
  }
  addMany(layers: Layer[]) {
    this.place(layers)
  }
  remove(layer: Layer) {
    this.removeMany([layer])
  }
  removeMany(layers: Layer[]) {
    this.arrange(this.layers.filter((layer) => !layers.includes(layer)))
  }
  reorder(layer: Layer, index: number) {
    if (this.layers.includes(layer as MapLayer)) this.place([layer], index)
  }
  findLayerById(id: string) {
    return this.layers.find((layer) => layer.id === id)
  }

  private place(layers: Layer[], index = 0) {
    // Layers already present are taken out before the index counts: moving b to 2 in [a, b, c]
    // leaves [a, c] and gives [a, c, b].
    const others = this.layers.filter((layer) => !layers.includes(layer))
    const position = Number(index) || others.length
    this.arrange(others.toSpliced(position, 0, ...(layers as MapLayer[])))
  }

  private arrange(layers: MapLayer[]) {
    if (layers.length === this.layers.length && layers.every((layer, index) => layer === this.layers[index])) return
    this.layers = layers
    const sheets = this.sheets.getLayers()
    sheets.clear()
    sheets.extend(layers.map(({ sheet }) => sheet))
    // Goes over a copy, because a listener may add or remove listeners while it runs.
    for (const listener of [...this.listeners]) listener()
  }
}

// Instances inherit Vue's skip mark from the prototype, so no reactive proxy wraps a map and
// upsets its comparisons by identity.
markRaw(CityMap.prototype)
