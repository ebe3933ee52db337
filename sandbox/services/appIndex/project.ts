/*
 * Describes the one map project of the sandbox and its tree of layers. The tree is built once,
 * when the module loads: small helpers fill in what layers of a kind have in common, and `layers`
 * lists the results, some of them in groups. The services hand out the project and then, for its
 * id, the tree, which external users get without the working chart.
 */
import settings from '../../../settings/sandbox'
import type { LayerDescription, LayerNode } from '../../../src/map/contract'
import { gridLevels, gridOrigin, type Level } from '../../../src/map/grid'
import { Refusal, takes, type Handlers } from '../../handler'

const project = { id: 15, name: '排水一张图', centerX: 42795, centerY: 30184, zoom: 11 }

/**
 * Ids count up in the order the helpers run, and arguments run before the call around them. So the
 * two base maps get 1 and 2, their group 3 and the picture after it 4. A node put in between
 * shifts all later ids.
 */
let lastId = 0
const group = (name: string, ...children: LayerNode[]): LayerNode => ({ id: ++lastId, type: 'Group', name, children })
const layer = (name: string, description: LayerDescription): LayerNode => ({
  id: ++lastId,
  type: 'Layer',
  name,
  layer: description,
})

/** Where the map server keeps a picture. */
const at = (service: string) => `${settings.mapServer.serverString}/${service}/MapServer`

/** How tiles are cut. */
const tiles = (levels: readonly Level[]) => ({
  type: 'ArcgisTile',
  tileSizeRows: 256,
  tileZeroX: gridOrigin.x,
  tileZeroY: gridOrigin.y,
  tileFormat: 'svg',
  tileLevel: levels.map(({ level }) => level).join(),
  tileResolution: levels.map(({ resolution }) => resolution).join(),
  tileScale: levels.map(({ scale }) => scale).join(),
  tileExtent: '-150000,-150000,240000,220000',
})

/**
 * One name serves as `funId`, as icon and as the path on the map server. Both base maps start
 * switched on and carry each grid level, unlike the cache of the standard network, which has only
 * those below 7.
 */
const baseMap = (name: string, service: string) =>
  layer(name, { ...tiles(gridLevels), bizType: 'map', funId: service, url: at(service), icon1: service, display: 1 })

/** A picture that the map server draws. With `display` 0 it waits until somebody ticks it. */
const picture = (name: string, funId: string, service: string, display: 0 | 1 = 0) =>
  layer(name, { type: 'ArcgisMapServer', bizType: 'biz', funId, url: at(service), display })

/** Stations that the app draws itself, each with the picture of its state. */
const devices = (name: string, funId: string) =>
  layer(name, {
    type: 'HTTP',
    bizType: 'device',
    funId,
    display: 1,
    url: '/facility/getFacilityByType',
    icon1: `${funId}-01`,
  })

/** The app finds layers by `funId`, and some nodes by their name. */
const layers: LayerNode[] = [
  group('底图', baseMap('广州地形图', 'terrain'), baseMap('影像图', 'aerial')),
  picture('标准库管网', 'pipeLineLayer', 'standard'),
  layer('标准库缓存', {
    ...tiles(gridLevels.filter(({ level }) => level < 7)),
    bizType: 'biz',
    funId: 'pipeLineLayerCache',
    url: at('standardCache'),
    display: 0,
  }),
  group(
    '管网运行图',
    picture('运行库-雨水管', 'execution-pipe-line-sort-rain', 'run', 1),
    picture('运行库-污水管', 'execution-pipe-line-sort-sewage', 'run', 1),
    picture('运行库-雨污合流管', 'execution-pipe-line-sort-mix', 'run', 1),
  ),
  group(
    '接收管线',
    picture('已接收管线', 'received-pipe-line', 'received', 1),
    picture('额外接收管线', 'extra-received-pipe-line', 'extraReceived', 1),
  ),
  group(
    '运行监测',
    devices('液位计', 'WD'),
    devices('雨量计', 'RF'),
    devices('压力表', 'Pressure'),
    devices('易涝点', 'WG'),
  ),
  picture('排水单元', 'drainage-unit', 'drainageUnits'),
  picture('片区', 'stander_partition', 'subZones'),
  picture('接户井', 'connection-well', 'connectionWells'),
  picture('排水户', 'sewerage', 'sewageUsers'),
  picture('工地监管', 'site-supervision', 'sites'),
  picture('井盖维修聚合', 'wellcover_repair_aggregation', 'coverRepairs'),
  picture('地陷管网', 'earth-risk-pipe', 'earthRisk'),
  picture('问题点', 'problemAnalysisi', 'problems'),
  picture('迁改管线', 'pipelineModify', 'ulvo/modify_state'),
  picture('泵站', 'pumpStationLayerApp', 'pumpStations', 1),
  picture('净水厂', 'sewageFactoryLayerApp', 'plants', 1),
  picture('管理单元', 'manualdistrict', 'branches'),
  // The notes come as a picture of their own, narrowed to the user's branch.
  layer('运行图标注', { type: 'ArcGISFeatureLayer', bizType: 'biz', funId: 'markLayer', display: 0 }),
]

export const projectServices: Handlers = {
  '/tolmar/project/getUserProjects': takes.get(() => [project]),

  // The working chart is the company's own.
  '/tolmar/project/getUserProjectLayers': takes.get(({ user, params }) => {
    // The id may come as text, hence the conversion. A missing one becomes NaN and is refused too.
    if (Number(params.projectId) !== project.id) throw new Refusal('专题不存在')
    // Finds the group by its name at the top level of the tree, so renaming or nesting it would
    // show it to external users. The filter makes a new list and leaves `layers` whole for the
    // others.
    return user.external ? layers.filter(({ name }) => name !== '管网运行图') : layers
  }),
}
