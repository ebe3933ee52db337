/*
 * Checks the map server by sending requests to mapAnswer and reading the SVG or JSON that comes
 * back; the layers of the project are fetched through the general answer function. Small helpers
 * build the addresses, and the pictures are judged by traces in their markup, such as colours or
 * closed paths. Tests that move a feature or order a refusal change shared state, which is reset
 * before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import type { LayerDescription, LayerNode } from '../../src/map/contract'
import { accounts } from '../accounts'
import { answer } from '../answer'
import { moveFeature } from '../city/edits'
import { featuresOf } from '../city/network'
import { startSession } from '../sessions'
import { resetSandbox } from '../state'
import { orderTrouble } from '../trouble'
import { mapAnswer } from './answer'
import { tileExtent } from './tiling'

beforeEach(resetSandbox)

/**
 * Layer addresses of the project start with this root. Cutting root.length + 1 characters also
 * drops the slash that ask puts back.
 */
const root = '/arcgis/rest/services'
const ask = async (path: string, params = {}, prefix = root) =>
  String((await mapAnswer(`${prefix}/${path}`, params)).body)
const read = async (path: string, params = {}) => JSON.parse(await ask(path, params))
/**
 * The default view is 200 metres on 400 pixels, half a metre per pixel: near enough for flow
 * arrows, too far for pipe sizes and well names. Given parameters replace the defaults.
 */
const export_ = (service: string, params = {}) =>
  ask(`${service}/MapServer/export`, { bbox: '42695,30084,42895,30284', size: '400,400', ...params })

test("the project's centre lies in its tile", () => {
  const tile = tileExtent(12, 130458, 74126)!
  expect(tile.contains({ x: 42795, y: 30184 })).toBe(true)
  expect(tile.width).toBeCloseTo(76.437, 3)
})

test('every layer of the project leads to a picture, a tile or a list of stations', async () => {
  const token = startSession(accounts.value[0]!)
  // The general answer wraps its result in data, while read gets the map server's JSON bare.
  const service = async (path: string, params = {}) =>
    JSON.parse(String((await answer({ path, params, files: [], token })).body)).data
  const [{ id: projectId }] = await service('/tolmar/project/getUserProjects')
  // A node with a layer counts as a leaf; one without is a folder whose children are searched in
  // turn.
  const layersIn = (nodes: LayerNode[]): LayerDescription[] =>
    nodes.flatMap(({ layer, children = [] }) => layer ?? layersIn(children))
  const layers = layersIn(await service('/tolmar/project/getUserProjectLayers', { projectId }))
  expect(layers.filter(({ bizType }) => bizType === 'map')).toHaveLength(2)
  // Each type is fetched in its own way: stations by funId, tiles as one sample picture, the
  // others by their description. A layer of another type without an address is passed over.
  for (const { type, funId, url } of layers) {
    if (type === 'HTTP') {
      expect(await service(`/basic${url}`, { facilityTypeName: funId })).not.toHaveLength(0)
    } else if (type === 'ArcgisTile') {
      expect(await ask(`${url!.slice(root.length + 1)}/tile/5/1019/579`)).toMatch(/^<svg/)
    } else if (url) {
      expect((await read(url.slice(root.length + 1))).layers.length).toBeGreaterThan(0)
    }
  }
})

test('a picture shows the sublayers that were asked for, under any of the addresses', async () => {
  const { layers } = await read('run/MapServer')
  const sewage = layers.find(({ name }: { name: string }) => name === '污水管')
  // The set drops repeats, so its length counts the kinds of water drawn and not the marks.
  const colours = (picture: string) => [...new Set(picture.match(/#(0a6ee0|c8430a|6d1f91)/g))]
  expect(colours(await export_('run'))).toHaveLength(3)
  expect(colours(await export_('run', { layers: `show:${sewage.id}` }))).toEqual(['#c8430a'])
  // An empty list after "show:" means no sublayer at all, unlike a missing parameter, which shows
  // all three colours above.
  expect(await export_('run', { layers: 'show:' })).not.toContain('<path')
  // Names in capitals have to work like those in small letters.
  const capital = { BBOX: '42695,30084,42895,30284', SIZE: '400,400', LAYERS: `show:${sewage.id}` }
  for (const prefix of ['/arcgis180/rest/services', '/arcgis180/arcgis/rest/services']) {
    expect(colours(await ask('run/MapServer/export', capital, prefix))).toEqual(['#c8430a'])
  }
})

test.each([
  [{}, 3],
  [{ 1: "COMPANY like '中区%'" }, 2],
  [{ 1: '-1' }, 0],
])('narrowed by %j, a folder shows %i notes', async (conditions, count) => {
  // The folder 0 is shown while the conditions are keyed by sublayer 1, so they must also apply to
  // a sublayer that is drawn through its folder.
  const params = { layers: 'show:0', layerDefs: JSON.stringify(conditions), bbox: '40000,29000,44000,31000' }
  const picture = await export_('vrek/chart_remark', params)
  // match gives null where nothing is found, hence the empty list for the case that expects 0.
  expect(picture.match(/注/g) ?? []).toHaveLength(count)
})

test("masks leave the user's part of the city free", async () => {
  const whole = { bbox: '30000,10000,60000,60000' }
  // Each closed path ends in z. Any other z in the markup would count too, even one in an
  // attribute such as font-size, so this suits pictures without text.
  const areas = (picture: string) => picture.match(/z/g)?.length ?? 0
  expect(areas(await export_('vrek/districts_mask', { ...whole, layers: 'show:0' }))).toBe(4)
  // The condition excludes one zone, so one of the four masks goes and that zone lies free.
  const others = JSON.stringify({ 0: "ZONE<> '片区3'" })
  expect(areas(await export_('vrek/districts_mask', { ...whole, layers: 'show:0', layerDefs: others }))).toBe(3)
  const districts = JSON.stringify({ 0: "名称<> '天河区' and 名称<> '番禺区'" })
  expect(areas(await export_('vrek/country_region_mask', { ...whole, layerDefs: districts }))).toBe(5)
})

test('an edit shows in the next picture', async () => {
  const before = await export_('run')
  const well = featuresOf().find(({ fields }) => fields.usid === 'S4')!
  // The new place lies inside the default view, so the well is still drawn, only elsewhere. A
  // picture kept from before the edit would fail the comparison.
  moveFeature({ id: '1', name: '陈静' }, well, { x: 42790, y: 30180 })
  expect(await export_('run')).not.toBe(before)
})

test('features are found near a finger and by condition', async () => {
  const view = { mapExtent: '42695,30084,42895,30284', imageDisplay: '400,400,96', returnGeometry: false }
  // Eight pixels are 4 metres here, and both wells must lie that near. Further finds are allowed,
  // since only these two are required.
  const { results } = await read('run/MapServer/identify', { ...view, geometry: '42700,30181', tolerance: 8 })
  expect(results.map(({ value }: { value: string }) => value)).toEqual(expect.arrayContaining(['S1', 's1']))
  const { features } = await read('vrek/country_region_mask/MapServer/0/query', { where: "名称='天河区'" })
  expect(features).toMatchObject([{ attributes: { 名称: '天河区' }, geometryType: 'esriGeometryPolygon' }])
  // A point written as JSON takes the other way through readGeometry than the plain numbers above.
  // No distance is given, so the unit has to contain the point or touch it.
  const there = { geometry: JSON.stringify({ x: 42780, y: 30250 }), where: '1=1' }
  const units = await read('drainageUnits/MapServer/0/query', there)
  expect(units.features).toMatchObject([{ attributes: { name: '甲单元' } }])
})

// Each row holds an address, its parameters and a part of the expected message. "constructor" is a
// name that plain objects inherit, so looking up a service must not take it for one.
test.each([
  ['nothing/MapServer', {}, '没有此地图服务'],
  ['constructor/MapServer', {}, '没有此地图服务'],
  ['run/MapServer/99/query', {}, '没有此操作或图层'],
  ['terrain/MapServer/tile/1/0/0', {}, '没有第 1 级切片'],
  ['run/MapServer/export', { bbox: '1,2,3' }, '参数 bbox 应为 4 个数字'],
  ['run/MapServer/export', { bbox: '1,2,3,4', size: '99999,10' }, '参数 size 无效'],
  ['run/MapServer/export', { bbox: '1,2,3,4', size: '9,9', layers: 'hide:1' }, '参数 layers 应为'],
  ['run/MapServer/export', { bbox: '1,2,3,4', size: '9,9', layerDefs: '{"2":"sort is"}' }, '无法识别的查询条件'],
])('%s with %j is refused in words', async (path, params, words) => {
  expect((await read(path, params)).error.message).toContain(words)
})

test('only the account of the settings gets a token, unless the desk has it refused', async () => {
  const login = async (password: string) =>
    JSON.parse(String((await mapAnswer('/arcgis/tokens/generateToken', { username: 'velmora', password })).body))
  expect(await login('sandbox-only-password')).toMatchObject({ token: expect.stringMatching(/./) })
  expect(await login('other')).toMatchObject({ error: { message: '用户名或密码错误' } })
  // The refusal is ordered after the successful login and for one call, so that it meets the right
  // password and shows that it goes before the check.
  orderTrouble({ path: '/arcgis/tokens/generateToken', calls: 1, msg: '今天不行' })
  expect(await login('sandbox-only-password')).toMatchObject({ error: { message: '今天不行' } })
})
