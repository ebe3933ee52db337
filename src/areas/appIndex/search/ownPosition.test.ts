/*
 * Checks how the map page finds the user: the marker, the move of the map, the question at the
 * start, the spinner and the report of a failure. The phone, the dialogs and the system log are
 * replaced, while the page's own tools run for real on a positions layer. Each test decides when
 * and how the phone answers, because most rules concern what the user does in the meantime.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createPictureMarkSymbol } from '@/map/drawing'
import { GraphicsLayer } from '@/map/graphicsLayer'
import { PositionUnknown } from '@/location/locateHelper'
import { shown as onScreen } from '@/shell/dialogs'
import type { MapPage } from '../page/mapPage'
import { modeTrace } from '../page/modeNumbers'
import { pageWithMap } from '../page/pageForTests'

/**
 * The factories of `vi.mock` are moved above the imports, so what they use must be hoisted too.
 */
const phone = vi.hoisted(() => ({ getCurrentLocation: vi.fn() }))
// The rest of the module stays real, above all `PositionUnknown`: the code under test recognises
// it by `instanceof`.
vi.mock('@/location/locateHelper', async (original) => ({
  ...(await original<object>()),
  ...phone,
  inGrid: async (place: object) => place,
}))
const dialogs = vi.hoisted(() => ({ confirm: vi.fn(), toast: vi.fn() }))
// `spin` stays real, so that the spinner test can count what is on the screen.
vi.mock('@/shell/dialogs', async (original) => ({ ...(await original<object>()), ...dialogs }))
const log = vi.hoisted(() => vi.fn())
vi.mock('@/net/logService', () => ({ logService: { saveSystemLog: log } }))

let page: MapPage
const shown = () => page.positionLayer.graphics.items.map(({ attributes }) => attributes.type)

beforeEach(() => {
  // This forgets the calls but not the prepared answers, which is why the answers are set anew
  // below.
  vi.clearAllMocks()
  phone.getCurrentLocation.mockResolvedValue({ x: 42795, y: 30184 })
  dialogs.confirm.mockResolvedValue(true)
  page = pageWithMap({
    positionLayer: new GraphicsLayer(),
    apiInstance: { createPictureMarkSymbol } as never,
    baseView: { container: document.body, center: { x: 42700, y: 30100 }, centerOn: vi.fn() } as never,
    queryByCircle: vi.fn(),
  })
})

it('marks the user beside whatever else is shown, once', async () => {
  createPictureMarkSymbol(page.positionLayer, 1, 1, null, { type: 'searchLoc' })
  await page.locateMap(0)
  await page.locateMap(0)
  expect(shown()).toEqual(['searchLoc', 'location'])
  expect(page.baseView.centerOn).toHaveBeenLastCalledWith(expect.objectContaining({ x: 42795, y: 30184 }), undefined)
  expect(dialogs.confirm).not.toHaveBeenCalled()
})

// A record handed over stops the question itself. For cleaning orders the map still goes to the
// user, but nothing around him is queried.
it.each([
  { opened: 'for the map', handedOver: undefined, moduleId: 'gwyxt', asked: 1, queries: 1 },
  { opened: 'for cleaning orders', handedOver: undefined, moduleId: 'clearDredge', asked: 1, queries: 0 },
  { opened: 'for a record', handedOver: { type: 'yxtrz' }, moduleId: 'gwyxt', asked: 0, queries: 0 },
])('opened $opened, asks $asked times whether to go to the user', async (start) => {
  Object.assign(page, { handedOver: start.handedOver, currentModuleId: start.moduleId })
  await page.locateMap(1)
  // `locateMap` does not wait for the question, so the query may come after it has resolved.
  await vi.waitFor(() => expect(page.queryByCircle).toHaveBeenCalledTimes(start.queries))
  expect(dialogs.confirm).toHaveBeenCalledTimes(start.asked)
  expect(page.baseView.centerOn).toHaveBeenCalledTimes(start.asked)
})

it('does not disturb who has taken up a tool before the phone has found itself', async () => {
  const location = page.locateMap(1)
  // The mode was read as soon as `locateMap` was called, so this change counts as made while
  // waiting.
  page.mode = modeTrace
  await location
  expect(shown()).toEqual(['location'])
  expect(dialogs.confirm).not.toHaveBeenCalled()
})

it('takes nobody back who has moved the map meanwhile', async () => {
  let found!: (place: object) => void
  phone.getCurrentLocation.mockReturnValue(new Promise((answer) => (found = answer)))
  const location = page.locateMap(0)
  // The resting middle is settled after one unchanged frame. Were the map moved before that, x
  // 42720 would pass for the place at rest and the map would be taken to the user.
  for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
  // 20 units are far beyond the 0.2 that count as not moved.
  Object.assign(page.baseView, { center: { x: 42720, y: 30100 } })
  found({ x: 42795, y: 30184 })
  await location
  expect(shown()).toEqual(['location'])
  expect(page.baseView.centerOn).not.toHaveBeenCalled()
})

it('leaves no spinner behind on the next screen', () => {
  // A promise that never settles keeps `locateMap` from reaching its `finally`, so just leaving
  // the page can stop the spinner.
  phone.getCurrentLocation.mockReturnValue(new Promise(() => {}))
  void page.locateMap(0)
  expect(onScreen.busy).toHaveLength(1)
  page.leave()
  expect(onScreen.busy).toHaveLength(0)
})

it('keeps the last position when the phone knows none, says what to do, and writes it down', async () => {
  await page.locateMap(0)
  phone.getCurrentLocation.mockRejectedValue(new PositionUnknown('没有信号'))
  await page.locateMap(0)
  expect(page.getCurrentLocation()).toMatchObject({ x: 42795, y: 30184 })
  expect(dialogs.toast).toHaveBeenCalledWith(expect.stringContaining('请确认GPS定位服务已开启'), expect.anything())
  // The words 定位失败 come with the error's own message; the page adds only what stands before them.
  expect(log).toHaveBeenCalledWith({ msg: '[FE]error(appIndex)定位失败：没有信号' })
})
