/*
 * Keeps visibility and opacity nowhere but in the OpenLayers layer: constructor and callers alike
 * go through the accessors, which read and write `sheet`.
 */
import type BaseLayer from 'ol/layer/Base'
import { markRaw } from 'vue'
import type { Layer } from './contract'
import { gridReference } from './grid'

export interface LayerOptions {
  id?: string
  visible?: boolean
  opacity?: number
}

/** What all layers have in common. Inside this folder, `sheet` is what the map draws. */
export abstract class MapLayer implements Layer {
  readonly id: string
  readonly spatialReference = gridReference

  constructor(
    readonly sheet: BaseLayer,
    { id = '', visible = true, opacity = 1 }: LayerOptions,
  ) {
    this.id = id
    this.visible = visible
    this.opacity = opacity
  }

  get visible() {
    return this.sheet.getVisible()
  }
  set visible(visible: boolean) {
    this.sheet.setVisible(visible)
  }
  get opacity() {
    return this.sheet.getOpacity()
  }
  set opacity(opacity: number) {
    this.sheet.setOpacity(Number(opacity))
  }
}

// Instances inherit the mark, so Vue does not wrap a layer in a reactive proxy, even inside
// reactive state.
markRaw(MapLayer.prototype)
