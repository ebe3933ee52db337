/*
 * Describes the one map project and its tree of layers, which the app asks for in two steps: first
 * the projects, then the layers of one by its id. The tree is built once at load from small
 * helpers that number the nodes and point each layer at a map service, so replies share the same
 * list.
 */
import type { LayerDescription, LayerNode } from '../../src/map/contract'
import { gridLevels, gridOrigin } from '../../src/map/grid'
import { Refusal, type Handlers } from '../handler'

const root = '/arcgis/rest/services'

const project = { id: 15, name: '排水一张图', centerX: 42795, centerY: 30184, zoom: 11 }

/**
 * Ids follow the order of evaluation. Arguments come before the call, so children are numbered
 * before their group: the two base maps get 1 and 2, and 底图 gets 3. Adding or moving a layer
 * renumbers those after it.
 */
let lastId = 0
const group = (name: string, children: LayerNode[]): LayerNode => ({ id: ++lastId, type: 'Group', name, children })
const layer = (name: string, description: LayerDescription): LayerNode => ({
  id: ++lastId, type: 'Layer', name, display: description.display, layer: description,
})

/** How the city's maps are cut into tiles. */
const tiles = {
  type: 'ArcgisTile',
  tileSizeRows: 256,
  tileZeroX: gridOrigin.x,
  tileZeroY: gridOrigin.y,
  tileFormat: 'svg',
  tileLevel: gridLevels.map(({ level }) => level).join(),
  tileResolution: gridLevels.map(({ resolution }) => resolution).join(),
  tileScale: gridLevels.map(({ scale }) => scale).join(),
  tileExtent: '-150000,-150000,240000,220000',
}

const baseMap = (name: string, funId: string) =>
  layer(name, { ...tiles, bizType: 'map', funId, url: `${root}/${funId}/MapServer`, icon1: funId, display: 1 })

/** A picture that the map server draws. It shows from the start unless `display` is 0. */
const picture = (name: string, funId: string, service: string, display = 1) =>
  layer(name, { type: 'ArcgisMapServer', bizType: 'biz', funId, url: `${root}/${service}/MapServer`, display })

const layers: LayerNode[] = [
  group('底图', [baseMap('广州地形图', 'terrain'), baseMap('影像图', 'aerial')]),
  picture('标准库管网', 'pipeLineLayer', 'standard', 0),
  group('管网运行图', [
    picture('运行库-雨水管', 'execution-pipe-line-sort-rain', 'run'),
    picture('运行库-污水管', 'execution-pipe-line-sort-sewage', 'run'),
    picture('运行库-雨污合流管', 'execution-pipe-line-sort-mix', 'run'),
  ]),
]

export const projectServices: Handlers = {
  '/tolmar/project/getUserProjects': () => [project],

  '/tolmar/project/getUserProjectLayers': ({ params }) => {
    // The id may come as text, hence the conversion; other projects are refused.
    if (Number(params.projectId) !== project.id) throw new Refusal('专题不存在')
    return layers
  },
}
