import type BaseLayer from 'ol/layer/Base'
import { markRaw } from 'vue'
import type { Layer } from '../contract'
import type { SpatialReference } from '../geometry'
import { cityGrid } from '../grid'

export interface LayerOptions {
  id?: string
  visible?: boolean
  opacity?: number
  /** Panels hand on that of the view; there is no other. */
  spatialReference?: SpatialReference
}

/** What all layers have in common. `sheet` is what the map draws, and stays inside this folder. */
export abstract class MapLayer implements Layer {
  readonly id: string
  readonly spatialReference = cityGrid.reference
  /** Called by the view when the layer has been added. */
  appear!: () => void
  readonly appeared = new Promise<void>((done) => (this.appear = done))

  constructor(
    readonly sheet: BaseLayer,
    { id = '', visible = true, opacity = 1 }: LayerOptions,
  ) {
    this.id = id
    this.visible = visible
    this.opacity = opacity
  }

  /** Fetches anew what comes from a server. */
  refresh() {}
  /** Fulfilled when all is known of it. */
  async ready() {}

  get visible() {
    return this.sheet.getVisible()
  }
  set visible(visible: boolean) {
    this.sheet.setVisible(Boolean(visible))
  }
  get opacity() {
    return this.sheet.getOpacity()
  }
  set opacity(opacity: number) {
    this.sheet.setOpacity(Number(opacity))
  }
}

// A record on the screen may hold a layer; the map would not know its reactive copy.
markRaw(MapLayer.prototype)
