/*
 * Runs the map page against stubbed services and a small invented map, and checks masks, query
 * conditions, the tying of a well to a slice, and the signs of households. The tests spy on
 * service methods and judge the page by its mode, its toasts, the slice it holds, what was sent
 * and the graphics in the layer. Toasts and that layer are shared between tests, so hooks renew
 * them before each test and restore the spies after it.
 */
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest'
import { apiInstance } from '@/map/api'
import type { MapEntity, MapView } from '@/map/contract'
import { Extent, Point } from '@/map/geometry'
import { GraphicsLayer } from '@/map/graphicsLayer'
import { pipeService } from '@/net/pipeService'
import { RequestFailure } from '@/net/requestLayer'
import { sewerageService } from '@/net/sewerageService'
import { shown } from '@/shell/dialogs'
import { modeIdle, modeSliceHookUp } from '../page/modeNumbers'
import { pageWithMap } from '../page/pageForTests'
import { inDistricts, ofBranch } from './conditions'
import { maskFor } from './masks'

vi.mock('../monitoring/stations')
afterEach(() => vi.restoreAllMocks())
beforeEach(() => void (shown.toasts.length = 0))

/**
 * Gives the service, followed by each visible sublayer as its id and, if it has one, its
 * condition. Filtering by String drops an empty condition but keeps an id of 0, even as a number,
 * which Boolean would drop.
 */
const maskOf = (...codes: string[]) => {
  const { service, sublayers } = maskFor(codes.map((code) => ({ codeId: `drainge-facility-${code}` })))
  const covered = sublayers.filter(({ visible }) => visible)
  return [
    service,
    ...covered.map(({ id, definitionExpression }) => [id, definitionExpression].filter(String).join(' ')),
  ]
}

// The order of roles counts: of 'north' and 'north-3' the later one decides, so sublayer 0 is
// narrowed by a condition in one case and gone in the other. Once a district is named, the other
// service is used and 'east' has no effect.
test.each([
  ['nobody in particular', [], ['vrek/districts_mask', '0', '1', '2', '3', '4']],
  ['the whole city', ['all'], ['vrek/districts_mask']],
  [
    'a part of a zone, named last',
    ['north', 'north-3', 'east'],
    ['vrek/districts_mask', "0 ZONE<> '片区3'", '1', '3', '4'],
  ],
  ['a whole zone, named last', ['north-3', 'north'], ['vrek/districts_mask', '1', '2', '3', '4']],
  [
    'districts, whatever the zones',
    ['tianhe', 'east', 'panyu'],
    ['vrek/country_region_mask', "0 名称<> '天河区' AND 名称<> '番禺区'"],
  ],
])('the mask for %s', (_, roles, mask) => expect(maskOf(...roles)).toEqual(mask))

// A quote inside a name is doubled, so that it cannot end the text early: O'N becomes 'O''N'. The
// % of a branch goes inside the quotes.
test('names stay names in conditions', () => {
  expect(inDistricts(['天河区', '越秀区', "O'N"])).toBe("district= '天河区'or district='越秀区'or district='O''N'")
  expect(inDistricts([])).toBe('')
  expect(['中区分公司', "' or 1=1", '公司本部', ''].map(ofBranch)).toEqual([
    "COMPANY like '中区%'",
    "COMPANY like ''' or 1=1%'",
    '',
    '',
  ])
})

const openPage = (ticked = { checked: true }) =>
  pageWithMap({
    currentModuleId: 'unitJudge',
    drawLayer: new GraphicsLayer(),
    positionLayer: new GraphicsLayer(),
    apiInstance: { ...apiInstance, getFacilityPoints: async () => {} },
    baseView: {
      extent: new Extent({ xmin: 0, ymin: 0, xmax: 100, ymax: 200 }),
      center: new Point(50, 100),
      scale: 2257,
      on: () => ({ remove() {} }),
    } as unknown as MapView,
    mapEntity: {
      // Read when called, so the page draws into the layer made afresh for the running test.
      addGraphicLayer: () => layer,
      getLayerById: () => undefined,
      // Spreads ticked anew at each call, so a test that changes its object afterwards changes
      // what the page sees.
      getSubComponent: () => ({ layerTree: { getAllNodes: () => [{ data: { name: '排水户' }, ...ticked }] } }),
    } as unknown as MapEntity,
  })
let layer: GraphicsLayer
beforeEach(() => void (layer = new GraphicsLayer()))

describe('a connection well', () => {
  const well = { objectId: 7, tableName: 'PS_WELL_ZY', x: 1, y: 2 }
  const slice = { rings: 'POLYGON ((0 0, 0 9, 9 9, 0 0))', road: '居民住宅', name: '甲单元', cuuid: 'u1' }
  const toasts = () => shown.toasts.map(({ text }) => text)

  it('is tied to the slice that was found, at the second try if need be', async () => {
    const page = openPage()
    vi.spyOn(pipeService, 'getPolygonByPoint').mockResolvedValue(slice)
    vi.spyOn(pipeService, 'queryPipeUsage').mockResolvedValue([])
    const save = vi.spyOn(pipeService, 'savePipeUsage').mockRejectedValueOnce(new RequestFailure('服务维护中'))
    save.mockResolvedValueOnce({})
    page.connectPipeUser(well)
    await vi.waitFor(() => expect(page.sliceFound?.name).toBe('甲单元'))
    await page.savePipeUsage()
    // The failure leaves both the mode and the slice, so the user can save again without another
    // tap on the map.
    expect([page.mode, page.sliceFound?.name]).toEqual([modeSliceHookUp, '甲单元'])
    await page.savePipeUsage()
    expect(save).toHaveBeenLastCalledWith({ wellId: 7, tableName: 'PS_WELL_ZY', unitCuuid: 'u1' })
    expect(toasts()).toEqual([
      '请在地图上点击查询区块',
      '请点击地图上的排水单元',
      '排水切片挂接失败：服务维护中',
      '排水切片挂接成功',
    ])
    expect([page.mode, page.positionLayer.graphics.length]).toEqual([modeIdle, 0])
  })

  it('is not tied a second time to a slice that a colleague has tied it to', async () => {
    const page = openPage()
    vi.spyOn(pipeService, 'getPolygonByPoint').mockResolvedValue(slice)
    // The same unitCuuid as the slice: the well counts as tied already, so the page reports
    // success without saving.
    const tied = [{ unitCuuid: 'u1', name: '甲单元', wkt: '' }]
    const ask = vi.spyOn(pipeService, 'queryPipeUsage').mockResolvedValue(tied)
    const save = vi.spyOn(pipeService, 'savePipeUsage').mockResolvedValue({})
    page.connectPipeUser(well)
    await vi.waitFor(() => expect(page.sliceFound?.name).toBe('甲单元'))
    await page.savePipeUsage()
    expect(ask).toHaveBeenCalledWith({ wellId: 7, layer: 'PS_WELL_ZY' })
    expect(save).not.toHaveBeenCalled()
    expect([page.mode, toasts().at(-1)]).toEqual([modeIdle, '排水切片挂接成功'])
  })

  it('keeps the slice that was found, when an earlier question fails after that', async () => {
    const page = openPage()
    let failFirst = (_: Error) => {}
    const ask = vi.spyOn(pipeService, 'getPolygonByPoint').mockResolvedValue(slice)
    // The question that connectPipeUser asks by itself takes this open promise; the next one gets
    // the slice.
    ask.mockReturnValueOnce(new Promise((_, fail) => (failFirst = fail)))
    page.connectPipeUser(well)
    await page.getPolygonByPoint({ x: 3, y: 4 })
    failFirst(new RequestFailure('超时'))
    // Lets the handlers of the failed promise run before the slice is looked at.
    await new Promise((done) => setTimeout(done))
    expect(page.sliceFound?.name).toBe('甲单元')

    // Here the failing question is the latest one, and this time the slice goes.
    ask.mockRejectedValueOnce(new RequestFailure('超时'))
    await page.getPolygonByPoint({ x: 5, y: 6 })
    expect(page.sliceFound).toBeUndefined()
  })

  it('is not tied to a street', async () => {
    const page = openPage()
    vi.spyOn(pipeService, 'getPolygonByPoint').mockResolvedValue({ ...slice, road: '市政道路' })
    const save = vi.spyOn(pipeService, 'savePipeUsage')
    page.connectPipeUser(well)
    await vi.waitFor(() => expect(toasts()).toContain('该地方暂无排水切片信息，请人工点击其他排水切片'))
    // An empty object, not undefined: the question was answered, but with nothing to tie.
    expect(page.sliceFound).toEqual({})
    await page.savePipeUsage()
    expect(save).not.toHaveBeenCalled()
  })
})

describe('households', () => {
  const household = { cuuid: 'h', objectId: 1, x: 5, y: 5, sewageLevel: '一级排水户', sewageType: '餐饮类' }
  const answer = {
    aggregationList: [{ countNum: 120, avgX: 9, avgY: 9, unitCuuid: 'u1', sewageTypeStat: {} }],
    lstNotUnitSewageUser: [household, { ...household, sewageType: '另类' }],
  }

  it('come with their count where they stand close, and with a sign for their type', async () => {
    const ask = vi.spyOn(sewerageService, 'sewageUserAggregation').mockResolvedValue(answer)
    openPage().handlePshAggregation()
    // The cluster gives two graphics, circle and count, both with the id u1; the household of an
    // unknown type has no sign and is left out.
    await vi.waitFor(() =>
      expect(layer.graphics.items.map(({ attributes }) => attributes.id)).toEqual(['u1', 'u1', 'h']),
    )
    expect(layer.graphics.items[1]!.symbol).toMatchObject({ text: '120', font: { size: 10 } })
    const webExtent = 'POLYGON ((0 0,100 0,100 200,0 200,0 0))'
    // The scale of 2257 is within the limit of 2500, so the question is asked; 2257 / 80 is 28.2,
    // cut to 28.
    expect(ask).toHaveBeenCalledExactlyOnceWith({ webExtent, clusterRatio: 28, clusterMinCount: 1 })
  })

  it('do not come any more when the user has taken the tick away', async () => {
    vi.spyOn(sewerageService, 'sewageUserAggregation').mockResolvedValue(answer)
    const ticked = { checked: true }
    const page = openPage(ticked)
    page.handlePshAggregation()
    // The first question is still open here. The second refresh outdates it and empties the layer,
    // so its answer draws nothing.
    ticked.checked = false
    page.handlePshAggregation()
    await new Promise((done) => setTimeout(done))
    expect(layer.graphics).toHaveLength(0)
  })
})
