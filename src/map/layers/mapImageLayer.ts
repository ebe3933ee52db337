/*
 * Shows a map service as one picture that the server draws for what is seen. The picture sheet
 * calls `draw` with a frame, which reads the sublayer tree for the ids and conditions to send.
 * `when` fetches the description of the service and joins it to that tree. Setting something on a
 * sublayer leads through `changed` to the sheet, which then asks for a new picture.
 */
import type { MapImageLayer as MapImageLayerContract, Sublayer } from '../contract'
import { loadPicture } from './loadPicture'
import { MapLayer, type LayerOptions } from './mapLayer'
import { PictureSheet, type PictureFrame } from './pictureSheet'
import { tokenFor } from '../server/serverToken'
import {
  layerDefs,
  shownIds,
  sublayer,
  sublayerTree,
  withChildren,
  type ServerLayer,
  type SublayerRecord,
} from './sublayer'

export interface MapImageOptions extends LayerOptions {
  url: string
  /** Without them, the picture holds what the server shows by itself. */
  sublayers?: SublayerRecord[]
  imageFormat?: string
}

/** Pixels per metre of a screen, by which the server counts scales. */
const density = 96 / 0.0254

/** A scale that a server names is rounded. */
const slack = 1.001

export class MapImageLayer extends MapLayer implements MapImageLayerContract {
  readonly type = 'map-image'
  /**
   * Narrows the type and no more; a real field here could overwrite the sheet that the base
   * constructor has stored.
   */
  declare readonly sheet: PictureSheet
  /** Of the service. */
  readonly url: string
  dpi = 96
  private readonly imageFormat: string
  private readonly token?: string
  private tree: Sublayer[]
  private loading?: Promise<MapImageLayer>
  private range = { minScale: 0, maxScale: 0 }

  constructor({ url, sublayers = [], imageFormat = 'png32', ...options }: MapImageOptions) {
    super(new PictureSheet((frame, signal) => this.draw(frame, signal)), options)
    this.url = url.split(/[?&]/)[0]!
    // A project may name the service together with the token for it.
    this.token = url.split('token=')[1]
    this.imageFormat = imageFormat
    this.tree = sublayers.map((record) => sublayer(record, this.changed))
  }

  get sublayers() {
    return { items: this.tree }
  }
  get allSublayers() {
    return { items: withChildren(this.tree) }
  }

  get minScale() {
    return this.range.minScale
  }
  set minScale(scale: number) {
    this.range.minScale = scale
    // 5000 / 3779.53 is 1.3229 metres a pixel, widened to 1.3242 so that the layer still shows at
    // the rounded scale itself. Zero means no limit, hence `Infinity`.
    this.sheet.setMaxResolution(scale ? (scale / density) * slack : Infinity)
  }
  get maxScale() {
    return this.range.maxScale
  }
  set maxScale(scale: number) {
    this.range.maxScale = scale
    this.sheet.setMinResolution(scale / density / slack)
  }

  /** Asks the server which layers there are. After a failure the next call asks again. */
  when() {
    this.loading ??= this.describe().catch((error: unknown) => {
      this.loading = undefined
      throw error
    })
    return this.loading
  }
  load() {
    return this.when()
  }
  override async ready() {
    await this.when()
  }

  override refresh() {
    this.sheet.refresh()
  }
  /**
   * An arrow, because sublayers call it without the layer. Fields are set right after `super`, so
   * it is there when the constructor builds the tree.
   */
  private readonly changed = () => this.refresh()

  private async describe(): Promise<MapImageLayer> {
    const token = this.token ?? (await tokenFor(this.url))
    const answer = await fetch(`${this.url}?${new URLSearchParams({ f: 'json', ...(token && { token }) })}`)
    const { layers, error } = (await answer.json()) as { layers?: ServerLayer[]; error?: { message: string } }
    // An error may come as ordinary JSON, which `fetch` does not reject; throwing makes `when`
    // fail and forget this attempt.
    if (!layers) throw new Error(error?.message ?? '图层信息加载失败')
    this.tree = sublayerTree(layers, this.tree, this.changed)
    return this
  }

  private async draw({ xmin, ymin, xmax, ymax, resolution, ratio }: PictureFrame, signal: AbortSignal) {
    const shown = shownIds(this.tree, resolution * density)
    // With all sublayers hidden or out of scale, a query without `layers` would bring the server's
    // own choice. An empty tree does ask for that.
    if (this.tree.length && !shown.length) return undefined
    const conditions = layerDefs(this.tree)
    // Size and dpi grow together, which keeps the scale: 700 m at 0.5 m a pixel and ratio 2 give
    // 2800 pixels at 192 dpi, still about 1:1890.
    const query = new URLSearchParams({
      bbox: [xmin, ymin, xmax, ymax].join(),
      size: [xmax - xmin, ymax - ymin].map((length) => Math.round((length / resolution) * ratio)).join(),
      dpi: String(this.dpi * ratio),
      format: this.imageFormat,
      transparent: 'true',
      f: 'image',
      // Every picture is to show the latest edits.
      _ts: String(Date.now()),
    })
    if (shown.length) query.set('layers', `show:${shown.join()}`)
    if (Object.keys(conditions).length) query.set('layerDefs', JSON.stringify(conditions))
    return loadPicture(`${this.url}/export?${query}`, { token: this.token, signal })
  }
}
