import { afterAll, afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { apiInstance } from '@/map/api'
import { GraphicsLayer } from '@/map/graphicsLayer'
import { pipeService, type PipeFeatureGroup } from '@/net/pipeService'
import { shown } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import type { MapPage } from '../page/mapPage'
import {
  modeAddPoint,
  modeConnect,
  modeIdle,
  modeQuery,
  modeReceiveArea,
  modeReceivePoint,
  modeSliceHookUp,
} from '../page/modeNumbers'
import { pageWithMap, putPanel } from '../page/pageForTests'

// Vitest moves this call above the imports, so the page is already built on the mocked module.
vi.mock('../monitoring/stations')

/**
 * One feature for each number, which serves both as its primary field and as its `usid`.
 */
const group = (tableName: string, ...numbers: string[]): PipeFeatureGroup => ({
  tableName,
  aliasName: '',
  features: numbers.map((value) => ({
    primaryField: value,
    wkt: '',
    schame: 'default',
    fieldDetails: [{ key: '标识码', fieldName: 'usid', value }],
  })),
})
const here = { x: 42820, y: 30184 }

/**
 * The order of the events counts, not just their number: a mask that is replaced has to end before
 * the new one starts.
 */
let mask: string[]
const stops = [
  eventBus.on('loading-start', () => void mask.push('start')),
  eventBus.on('loading-end', () => void mask.push('end')),
]
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})
beforeEach(() => {
  // The listeners look the variable up when an event comes, so they write to the new array without
  // subscribing again.
  mask = []
  // Emptied in place, because the array belongs to the dialogs module and is shared by all cases.
  shown.toasts.length = 0
})
afterAll(() => stops.forEach((stop) => stop()))

const toasts = () => shown.toasts.map(({ text }) => text)

/**
 * `state` is spread last, so a case can replace any of the defaults. The view is 375 wide both in
 * pixels and in map units.
 */
function openPage(state: Partial<MapPage> = {}) {
  const page = pageWithMap({
    currentModuleId: 'gwyxt',
    drawLayer: new GraphicsLayer(),
    positionLayer: new GraphicsLayer(),
    baseView: { extent: { width: 375 }, width: 375, keepInSight() {} } as unknown as MapPage['baseView'],
    apiInstance: { ...apiInstance, getFacilityPoints: async () => {} },
    ...state,
  })
  // The spies stand in for the panel, so the cases can see which member an answer reaches.
  const detail = putPanel(page, 'facilityDetail', {
    isEditMode: false,
    showQueryResult: vi.fn(),
    showQueryResultAdd: vi.fn(),
    connectLine: vi.fn(),
    closeFacilityDetail: vi.fn(),
    reset: vi.fn(),
  })
  return { page, detail }
}

describe('an answer that comes late', () => {
  it.each<[string, (page: MapPage) => void]>([
    ['the tool has begun anew', (page) => page.showFacility()],
    ['another tool is active', (page) => page.connect()],
    ['a panel has begun its mode', (page) => void (page.mode = 25)],
    ['the user has left the page', (page) => page.leave()],
  ])('goes unheard when %s, and the mask is gone', async (_, happens) => {
    const { page, detail } = openPage({ mode: modeQuery, isQuery: true })
    vi.spyOn(pipeService, 'queryPipeByPoint').mockResolvedValue([group('PS_WELL_ZY', 'S5')])
    // Not awaited yet. Although the mocked answer is ready, its handlers run as microtasks, so
    // `happens` comes before them.
    const query = page.queryFacility(here)
    happens(page)
    await query
    expect(detail.showQueryResult).not.toHaveBeenCalled()
    expect(detail.connectLine).not.toHaveBeenCalled()
    expect(page.positionLayer.graphics).toHaveLength(0)
    // One end, whoever brings it: `giveUp` is silent when no question is under way, and `ask`
    // itself ends the mask when just the mode has changed.
    expect(mask).toEqual(['start', 'end'])
  })

  it('does not take the place of a newer one, nor its mask', async () => {
    const { page, detail } = openPage({ mode: modeQuery })
    let answerFirst!: (groups: PipeFeatureGroup[]) => void
    const ask = vi.spyOn(pipeService, 'queryPipeByPoint')
    // The first answer is held back until the case lets it go, after the second query is finished.
    ask.mockReturnValueOnce(new Promise((answer) => (answerFirst = answer)))
    ask.mockResolvedValueOnce([group('PS_WELL_ZY', 'S6')])
    const first = page.queryFacility(here)
    await page.queryFacility({ x: 42850, y: 30184 })
    answerFirst([])
    await first
    // The second argument really is `{ searched: undefined }`; this matcher treats an undefined
    // key as absent.
    expect(detail.showQueryResult).toHaveBeenCalledExactlyOnceWith([group('PS_WELL_ZY', 'S6')], {})
    // The first end comes from the second question, which gives up the one before it starts its
    // own mask.
    expect(mask).toEqual(['start', 'end', 'start', 'end'])
  })
})

it('takes the mask away when the user leaves, whichever tool has asked', () => {
  const { page } = openPage({ mode: modeSliceHookUp })
  // This promise never settles, so nothing but leaving the page can take the mask away.
  vi.spyOn(pipeService, 'getPolygonByPoint').mockReturnValue(new Promise(() => {}))
  void page.getPolygonByPoint(here)
  page.leave()
  expect(mask).toEqual(['start', 'end'])
})

describe('relating pipes', () => {
  it('begins once, at the first of the points that were hit', async () => {
    const { page, detail } = openPage({ mode: modeConnect, isQuery: true })
    // Three points and a pipe are hit; S5 comes first, and the others must not start a connection
    // of their own.
    const groups = [group('PS_WELL_ZY', 'S5', 'S6'), group('PS_COMB_ZY', 'C5'), group('PS_PIPE_ZY', 's5')]
    vi.spyOn(pipeService, 'queryPipeByPoint').mockResolvedValue(groups)
    await page.queryFacility(here)
    expect(toasts()).toEqual(['已选中 [S5]'])
    expect(detail.connectLine).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ usid: 'S5' }))
    expect(detail.isEditMode).toBe(true)
  })

  it('needs a point', async () => {
    const { page, detail } = openPage({ mode: modeConnect, isQuery: true })
    vi.spyOn(pipeService, 'queryPipeByPoint').mockResolvedValue([group('PS_PIPE_ZY', 's5')])
    await page.queryFacility(here)
    expect(toasts()).toEqual(['未选中管点，请重新选择'])
    // The pipe was a hit, so its marker is placed although no connection begins.
    expect(page.positionLayer.graphics).toHaveLength(1)
    expect(detail.connectLine).not.toHaveBeenCalled()
  })
})

describe('a circle', () => {
  it('is a closed ring of so many metres around its centre', () => {
    const { page } = openPage()
    const ring = apiInstance.wktToPolygon(page.drawCircle(here, 10))!.rings[0]!
    expect(ring.at(-1)).toEqual(ring[0])
    // 60 different positions, and the first one again to close the ring.
    expect(ring).toHaveLength(61)
    for (const [x = 0, y = 0] of ring) expect(Math.hypot(x - here.x, y - here.y)).toBeCloseTo(10, 6)
    expect(page.drawLayer.graphics).toHaveLength(1)
  })

  // `found` and `nothing` name the panel member that should be called for a full and for an empty
  // answer; undefined means neither of them.
  it.each([
    { mode: modeIdle, title: '管线详情', found: 'showQueryResult', nothing: 'showQueryResult' },
    { mode: modeAddPoint, title: '新增管点', found: 'showQueryResultAdd', nothing: 'showQueryResultAdd' },
    { mode: modeConnect, title: '关联管点', found: 'showQueryResultAdd', nothing: undefined },
  ] as const)('hands what it holds to $title', async ({ mode, title, found, nothing }) => {
    for (const [groups, member] of [
      [[group('PS_WELL_ZY', 'S5')], found],
      [[], nothing],
    ] as const) {
      // A new page for each pass, so the spies count from 0 again.
      const { page, detail } = openPage({ mode })
      vi.spyOn(pipeService, 'queryFacilityByWKT').mockResolvedValue([...groups])
      await page.queryByCircle(here, 10)
      expect(page.mapTitle).toBe(title)
      expect(detail.showQueryResult).toHaveBeenCalledTimes(member === 'showQueryResult' ? 1 : 0)
      expect(detail.showQueryResultAdd).toHaveBeenCalledTimes(member === 'showQueryResultAdd' ? 1 : 0)
    }
    // Toasts are cleared between cases, not between passes, so this also shows that the pass with
    // a hit said nothing.
    expect(toasts()).toEqual(['该区域无设施信息'])
  })
})

describe('tools', () => {
  // Pressing again starts the tool anew in the first module. In the second it goes idle while
  // `isQuery` stays on, without a word; in the third both are switched off.
  it.each([
    { module: 'gwyxt', mode: modeQuery, isQuery: true, says: '请在地图上点击排水设施' },
    { module: 'zxjc', mode: modeIdle, isQuery: true, says: undefined },
    { module: 'cleanPipe', mode: modeIdle, isQuery: false, says: '查询功能已关闭' },
  ] as const)('the query tool, pressed again in $module', ({ module, mode, isQuery, says }) => {
    const { page } = openPage({ currentModuleId: module, mode: modeQuery, isQuery: true })
    page.showFacility()
    expect([page.mode, page.isQuery, toasts().at(-1)]).toEqual([mode, isQuery, says])
  })

  it('relating is switched on and off by the same button', () => {
    const { page } = openPage()
    page.connect()
    expect([page.mode, page.isQuery]).toEqual([modeConnect, true])
    page.connect()
    expect(page.mode).toBe(modeIdle)
    expect(toasts()).toEqual(['关联管线功能已开启，请点击要关联管线', '关联管线功能已关闭'])
  })

  it('pipes stay picked when the user picks in another way', () => {
    const { page } = openPage({ mode: modeReceivePoint })
    let drawn!: () => void
    const panel = putPanel(page, 'facilityReceive', {
      queryArea: (done) => (drawn = done),
      queryPoint: vi.fn(),
      close: vi.fn(async () => true),
    })
    page.receiveFacilityByDraw()
    expect(page.mode).toBe(modeReceiveArea)
    drawn()
    expect(page.mode).toBe(modeReceivePoint)
    page.receiveFacilityByPoint()
    expect(panel.queryPoint).toHaveBeenCalledOnce()
    // Going from area to point keeps the panel open. Only the start button, pressed while
    // receiving, closes it.
    expect(panel.close).not.toHaveBeenCalled()
    page.startReceive()
    expect(panel.close).toHaveBeenCalledOnce()
  })
})

it('only the marker that is meant blinks, hidden first', () => {
  // Must come before the marker is added, or its blinking would run on the real clock.
  vi.useFakeTimers()
  const { page } = openPage()
  const blinking = page.addMapPoint(here, 1)
  const sights = [1, 2, 3].map(() => {
    vi.advanceTimersByTime(1000)
    return blinking.visible
  })
  expect(sights).toEqual([false, true, false])
  const steady = page.addMapPoint(here)
  vi.advanceTimersByTime(5000)
  expect(steady.visible).toBe(true)
  // Adding a steady marker has also stopped the timer of the blinking one.
  expect(vi.getTimerCount()).toBe(0)
})
