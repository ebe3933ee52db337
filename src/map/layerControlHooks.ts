import type { CityMap, Layer, LayerTreeNode, MapEntity, MapImageLayer, Sublayer } from './contract'
import { mapUtils } from './mapUtils'
import { withChildren } from './layers/sublayer'

/** The folder of the pipe network. Its layers are the same picture, which has a sublayer for each type of pipe. */
const mainPipes = '管网运行图'

/** What is drawn of a type. Among the rest are labels that would cover the pipes. */
const drawn = ['管网', '管点', '排水管道', '概化管道', '排水沟渠']

/** "运行库-雨水管" stands for the type 雨水管. */
const typeOf = (name: string) => name.split('-')[1] ?? ''

const isPicture = (layer: Layer | undefined): layer is MapImageLayer => (layer as MapImageLayer)?.type === 'map-image'

/** Has a picture drawn at every zoom. */
async function removeMapImageLayerScale(layer: Layer | undefined) {
  if (!isPicture(layer)) return
  await layer.when()
  for (const one of [layer, ...layer.allSublayers.items]) Object.assign(one, { minScale: 0, maxScale: 0 })
}

function showAll(sublayers: readonly Sublayer[] = [], visible: boolean) {
  for (const one of withChildren(sublayers)) one.visible = visible
}

/** Shows of a type's sublayers what is drawn, and hides the rest. */
export function showDrawn(sublayers: readonly Sublayer[] = [], folder = '') {
  for (const one of sublayers) {
    const { title, sublayers: inside } = one
    one.visible = folder === '管点' || /^\d+$/.test(title) || drawn.some((word) => title.includes(word))
    const isFolder = folder !== '管点' && !title.includes('排水管道') && !title.includes('排水沟渠')
    if (one.visible && isFolder) showDrawn(inside, title)
    else showAll(inside, one.visible)
  }
}

const leaves = (node: LayerTreeNode): LayerTreeNode[] =>
  node.childNodes.length ? node.childNodes.flatMap(leaves) : [node]

const installed = new WeakSet<CityMap>()

/**
 * Draws the pipe network as one picture with the types that are ticked, however many of its layers are, and pictures of
 * the map server at every zoom. For the map page, once its map is there; a second call does nothing and answers false.
 */
export function layerControlInit(currentMap: CityMap, mapEntity: MapEntity): boolean {
  if (installed.has(currentMap)) return false
  installed.add(currentMap)
  const { layerTree } = mapEntity.getSubComponent('layerControl')

  function getMainPipeData() {
    const root = layerTree.getNode(mainPipes)
    const ticked = root ? leaves(root).filter(({ checked }) => checked) : []
    return {
      types: ticked.map(({ data }) => typeOf(data.name)),
      layers: ticked.map(({ data }) => mapEntity.getLayerById(data.layer!.funId)).filter(isPicture),
    }
  }

  // Where the server does not tell its layers, the whole picture is better than none.
  const lift = (layer: Layer | undefined) =>
    removeMapImageLayerScale(layer).catch((error: unknown) => console.error('[失败]查询图层信息', error))

  async function showMainPipes() {
    const { layers } = getMainPipeData()
    for (const layer of layers) layer.visible = false
    const [first] = layers
    if (!first) return
    await lift(first)
    // Ticks may have changed meanwhile.
    const { types, layers: now } = getMainPipeData()
    if (now[0] !== first) return
    for (const top of first.sublayers.items) {
      top.visible = types.some((type) => type.includes(top.title))
      if (top.visible) showDrawn(top.sublayers)
      else showAll(top.sublayers, false)
    }
    first.visible = true
  }

  // A tick on the folder changes each of its layers.
  const dealMainPipeType = mapUtils.throttle(() => void showMainPipes(), 100)

  mapEntity.on('map:show-layer-detail', ({ funId }) => {
    if (funId) void lift(mapEntity.getLayerById(funId))
    dealMainPipeType()
  })
  mapEntity.on('map:hide-layer-detail', dealMainPipeType)
  dealMainPipeType()
  for (const layer of currentMap.allLayers.items) if (layer.visible) void lift(layer)
  return true
}
