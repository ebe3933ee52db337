/*
 * Opens whole maps against a back end that answers with the projects, tree and devices below, then
 * checks which layers lie in the map, in what order, and what listeners are told. `open()` builds
 * a new map each time, but the answers of the back end are shared: the first test sets them and
 * the next three open their maps with them, so the order of the tests matters.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'
import type { LayerNode } from './contract'
import type { OpenMap } from './openMap'

/**
 * Counts on through the whole tree, so no two nodes share an id.
 */
let id = 0
/**
 * Shown at the start unless the description says `display: 0`. `funId` equals the name, which lets
 * the tests find a layer by its name.
 */
const layer = (name: string, description: Partial<LayerNode['layer']>): LayerNode => ({
  id: ++id,
  type: 'Layer',
  name,
  layer: { type: 'server', bizType: 'biz', funId: name, url: '/service', display: 1, ...description },
})
const group = (name: string, ...children: LayerNode[]): LayerNode => ({ id: ++id, type: 'Group', name, children })
const tiles = { type: 'ArcgisTile', bizType: 'map' as const, tileLevel: '2', tileResolution: '300', tileScale: '1' }

/**
 * The children of 底图 are base maps, of which one shows at a time. `torn` names two levels but a
 * single resolution and scale, and is expected to be left out. `notes` has `display: 0`, yet is
 * expected in the map, hidden.
 */
const tree = [
  group(
    '底图',
    layer('paper', { ...tiles, tileZeroX: 0, tileZeroY: 0, tileSizeRows: 256 }),
    layer('air', { ...tiles, tileZeroX: 0, tileZeroY: 0, tileSizeRows: 256 }),
    layer('torn', { ...tiles, tileLevel: '2,3' }),
  ),
  group('network', group('running', layer('rain', {}), layer('sewage', { display: 0, transparency: '0.5' }))),
  layer('units', { display: 0 }),
  layer('notes', { type: 'ArcGISFeatureLayer', display: 0 }),
  group('monitoring', layer('WD', { type: 'HTTP', bizType: 'device', url: '/devices', icon1: 'WD-01' })),
]
/**
 * Coordinates come as text or as numbers. The last device has x 0: it stays in the list of
 * facilities but gets no sign on the map.
 */
const devices = [
  { imei: 'well', x: '5', y: '7', onlineState: 1, state: 0 },
  { imei: 'high', x: 5, y: 7, onlineState: 1, state: 2 },
  { imei: 'silent', x: 5, y: 7, onlineState: 0, state: 1 },
  { imei: 'nowhere', x: 0, y: 7 },
]

let backEnd: Awaited<ReturnType<typeof startBackEnd>>
/**
 * Loaded in `beforeAll`, after the back end has started; the import above brings only a type.
 */
let openMap: (typeof import('./openMap'))['openMap']
const [first, wanted] = [
  { id: 3, centerX: '100', centerY: '200' },
  { id: 15, centerX: '42795', centerY: '30184', zoom: '11' },
]
/**
 * The address decides: projects, devices, or the tree for whatever else is asked.
 */
const answer = (projects: object[]) =>
  backEnd.answers((url) => {
    const data = url.includes('getUserProjects') ? projects : url.includes('/devices') ? devices : tree
    return { body: { success: true, data } }
  })
const open = () => openMap(document.body.appendChild(document.createElement('div')), { projectId: 15 })

beforeAll(async () => {
  backEnd = await startBackEnd()
  ;({ openMap } = await import('./openMap'))
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterAll(() => backEnd.stop())

const shown = ({ currentMap }: OpenMap) =>
  currentMap.allLayers.items.filter(({ visible }) => visible).map((one) => one.id)

test('a map begins where its project says, with the layers that are to show, and one base map', async () => {
  answer([first, wanted])
  const map = await open()
  expect(map.baseView).toMatchObject({ center: { x: 42795, y: 30184 }, zoom: 11 })
  expect(map.currentMap.allLayers.items.map((one) => one.id)).toEqual([
    'paper',
    'air',
    'rain',
    'notes',
    'facility-graphicLayer-WD',
  ])
  expect(shown(map)).toEqual(['paper', 'rain', 'facility-graphicLayer-WD'])
  expect(map.initedLayer.customerLayers).toMatchObject({
    rain: { isAdd: true, group: { name: 'running', group: { name: 'network', group: undefined } } },
    sewage: { isAdd: false, layer: { opacity: 0.5 } },
  })

  const changed = vi.fn()
  map.mapEntity.on('base-map-change', changed)
  const [, air, ...others] = map.zelkMapType.mapTypeList
  // The map page keeps it as text.
  map.mapEntity.changeBaseMap(String(air!.id))
  expect(shown(map)).toEqual(['air', 'rain', 'facility-graphicLayer-WD'])
  expect(changed).toHaveBeenCalledExactlyOnceWith(air!.id)
  // The third one's description is faulty.
  expect(others).toEqual([])
})

test('a layer that is ticked later lies where the project has it, below what panels have drawn', async () => {
  const { mapEntity, layerControl } = await open()
  const ids = () => mapEntity.getAllLayers().map((one) => one.id)
  mapEntity.addGraphicLayer('drawn')
  const told: unknown[] = []
  mapEntity.on('map:show-layer', (funId) => told.push(funId))
  mapEntity.on('map:hide-layer-detail', (detail) => told.push(detail))

  const { layerTree } = layerControl
  expect(mapEntity.getLayerById('sewage')).toBeUndefined()
  // `rain` has been ticked from the start, so ticking the folder around it tells only of `sewage`.
  layerTree.setChecked('network', true)
  expect(ids()).toEqual(['paper', 'air', 'rain', 'sewage', 'notes', 'facility-graphicLayer-WD', 'drawn'])
  // Unticking hides the layer but leaves it in the map.
  layerTree.setChecked('sewage', false)
  expect(mapEntity.getLayerById('sewage')!.visible).toBe(false)
  expect(told).toEqual(['sewage', { name: 'sewage', funId: 'sewage' }])
  // Their folder is no longer ticked.
  expect(layerTree.getCheckedNodes().map(({ name }) => name)).toEqual(['rain', 'monitoring', 'WD'])

  // The two base maps lie at 0 and 1, so index 2 is the lowest place above them.
  mapEntity.showLayerById('units', 2)
  expect(ids()[2]).toBe('units')
  expect(layerTree.getNode('units')!.checked).toBe(true)
})

test('monitoring devices show their state, and are known once their list has come', async () => {
  const { mapEntity, apiInstance } = await open()
  expect(mapEntity.getFacilityLayer()).toBeUndefined()
  await apiInstance.getFacilityPoints()
  const signs = () =>
    mapEntity
      .getFacilityLayer()!
      .graphics.items.map(({ attributes, symbol }) => [attributes.id, 'url' in symbol && symbol.url])
  // State 0 gives 01 and state 2 gives 03. `silent` has `onlineState` 0 and gets 04, although its
  // state is 1.
  const expected = [
    ['well', 'img/mapLegend/facility/WD-01.svg'],
    ['high', 'img/mapLegend/facility/WD-03.svg'],
    ['silent', 'img/mapLegend/facility/WD-04.svg'],
  ]
  expect(signs()).toEqual(expected)
  expect(mapEntity.getFacilityConfigByType('WD')!.facilities).toHaveLength(4)
  await mapEntity.refreshFacilityLayer()
  expect(signs()).toEqual(expected)
})

test('devices are asked for anew when somebody comes back to them, and stay when no answer comes', async () => {
  const { mapEntity, apiInstance } = await open()
  await apiInstance.getFacilityPoints()
  const sign = () => (mapEntity.getFacilityLayer()!.graphics.items[0]!.symbol as { url: string }).url
  const clock = vi.spyOn(Date, 'now')
  const later = (reply: object) => {
    // `Date.now()` gives the real time at first and the mocked one afterwards, so the second call
    // lies two minutes after the first.
    clock.mockReturnValue(Date.now() + 120_000)
    backEnd.answers({ body: reply })
    return apiInstance.getFacilityPoints()
  }
  await later({ success: true, data: [{ ...devices[0], state: 2 }] })
  expect(sign()).toContain('WD-03')
  await later({ success: false, msg: '服务维护中' })
  expect(sign()).toContain('WD-03')
  clock.mockRestore()
})

test('a user without the project sees the first that there is; without any, the map is refused in words', async () => {
  // Project 15 is asked for but only 3 is there. It names no zoom, and 2 is expected.
  answer([first])
  const { baseView } = await open()
  expect(baseView).toMatchObject({ center: { x: 100, y: 200 }, zoom: 2 })
  // An empty list of projects is refused with a message that names the id; a refusal by the
  // server, below, keeps the server's own words.
  answer([])
  await expect(open()).rejects.toThrow('专题[id: 15 ]配置错误，请审核配置内容')
  backEnd.answers({ body: { success: false, msg: '专题不存在' } })
  await expect(open()).rejects.toThrow('专题不存在')
})
