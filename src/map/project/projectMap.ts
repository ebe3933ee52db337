import { CityMap } from '../view/cityMap'
import type { InitedLayer, Layer, LayerDescription, LayerNode } from '../contract'
import { createFacilityPoints, facilityConfig, facilityRegistry, getFacilityByTypeName } from './facilities'
import { GraphicsLayer } from '../graphicsLayer'
import { MapImageLayer } from '../layers/mapImageLayer'
import type { ProjectConfig } from './projectConfig'
import { publicMap } from '../layers/publicMaps'
import { tileLayer } from '../layers/tileLayer'

/** As the project describes it; nothing when the description is faulty. */
function layerOf(description: LayerDescription): Layer | undefined {
  const { funId: id, type, url = '', transparency, display } = description
  const options = { id, opacity: Math.min(1, Number(transparency ?? 1)), visible: display !== 0 }
  if (type === 'ArcGISFeatureLayer') return new GraphicsLayer(options)
  if (type === 'TomcatTile' || type === 'ArcgisTile') return tileLayer(description, options)
  return new MapImageLayer({ ...options, url })
}

/** A base map may consist of a picture and, above it, the names. */
function baseMapOf(description: LayerDescription): Layer[] {
  if (['TDT', 'GD', 'BD'].includes(description.type)) return publicMap(description)
  return [layerOf(description)].filter((layer) => layer !== undefined)
}

/** Milliseconds. Devices measure every few minutes. */
const stillFresh = 60_000

/** The layers of a project, on a map of their own. */
export class ProjectMap {
  readonly map = new CityMap()
  readonly initedLayer: InitedLayer = { baseMaps: {} }
  /** All but the base maps, by `funId`. The first is drawn at the bottom. */
  private readonly layers = new Map<string, Layer>()
  private readonly devices
  private readonly arrived = new Set<string>()
  private turns = 0
  private loading?: { since: number; done: Promise<void> }

  constructor(project: ProjectConfig) {
    const { baseMaps } = this.initedLayer
    for (const { id, layer: description } of project.getBaseMapConfig()) {
      const layers = baseMapOf(description!)
      if (!layers.length) continue
      // One shows at a time.
      for (const layer of layers) layer.visible = !Object.keys(baseMaps).length
      baseMaps[id] = layers
      this.map.addMany(layers)
    }

    const customerLayers: InitedLayer['customerLayers'] = {}
    for (const config of project.getCustomLayerConfig()) {
      const { funId, type, display } = config.layer!
      const layer = layerOf(config.layer!)
      if (!layer) continue
      const isAdd = display !== 0 || type === 'ArcGISFeatureLayer'
      customerLayers[funId] = { layer, config, group: config.group, isAdd }
      this.layers.set(funId, layer)
      if (isAdd) this.map.add(layer)
    }
    if (this.layers.size) this.initedLayer.customerLayers = customerLayers

    this.devices = project.getFacilityConfig().map((node) => {
      const id = `facility-graphicLayer-${node.layer!.funId}`
      const layer = new GraphicsLayer({ id, visible: node.layer!.display !== 0 })
      this.layers.set(node.layer!.funId, layer)
      this.map.add(layer)
      return { node, layer }
    })
  }

  /** By the id that it has on the map, or by which the project calls it. */
  find(id: string): Layer | undefined {
    return this.map.findLayerById(id) ?? this.layers.get(id)
  }

  show(id: string, index?: number) {
    const layer = this.find(id)
    if (!layer) return
    if (!this.map.allLayers.items.some((other) => other === layer)) this.map.add(layer, index ?? this.placeOf(layer))
    layer.visible = true
  }

  hide(id: string) {
    const layer = this.find(id)
    if (layer) layer.visible = false
  }

  showBaseMap(id: LayerNode['id']) {
    for (const [other, layers] of Object.entries(this.initedLayer.baseMaps)) {
      for (const layer of layers) layer.visible = other === String(id)
    }
  }

  /** Over what comes before it in the project, and below what panels have drawn since. */
  private placeOf(layer: Layer): number {
    const order = [...this.layers.values()]
    const present: readonly Layer[] = this.map.allLayers.items
    const below = order
      .slice(0, order.indexOf(layer))
      .filter((other) => present.includes(other))
      .at(-1)
    return below ? present.indexOf(below) + 1 : Object.keys(this.initedLayer.baseMaps).length
  }

  /** The monitoring devices with their present states: who comes back later in the day wants to see the new alarms. */
  recentFacilities(): Promise<void> {
    if (!this.loading || Date.now() - this.loading.since > stillFresh) {
      this.loading = { since: Date.now(), done: this.loadFacilities() }
    }
    return this.loading.done
  }

  /** Fetches all monitoring devices, and draws each type as its list comes. */
  async loadFacilities() {
    const turn = ++this.turns
    await Promise.all(
      this.devices.map(async ({ node, layer }) => {
        const config = facilityConfig(node)
        const facilities = await getFacilityByTypeName(config.facilityTypeName, node.layer!.url)
        // They have been asked for again meanwhile.
        if (turn !== this.turns) return
        if (!facilities) this.loading = undefined
        // Older states are better than no devices.
        if (!facilities && this.arrived.has(config.facilityTypeName)) return
        layer.removeAll()
        createFacilityPoints(layer, config, facilities ?? [])
        facilityRegistry.addFacility(config, facilities ?? [])
        this.arrived.add(config.facilityTypeName)
      }),
    )
  }

  /** Nothing as long as the list of this type has not come. */
  facilityLayer(type: string): GraphicsLayer | undefined {
    return this.arrived.has(type) ? this.devices.find(({ node }) => node.layer!.funId === type)?.layer : undefined
  }
}
