/*
 * Follows a user through the monitoring stations: the plain list, the map with its drawer, the
 * favourites, and a list handed over by another screen. Most steps end on a station's detail page
 * and come back, to see that filter or screen were kept. Failures are ordered from the sandbox,
 * and one reply is rewritten on its way to get a station without a position. The phone's position
 * stays unanswered throughout, so no question covers the map.
 */
import type { Locator, Page } from '@playwright/test'
import { stations } from '../../sandbox/city/stations'
import { fullRow } from '../../sandbox/services/onlineMonitor/stations'
import { orderTrouble } from '../../sandbox/trouble'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { openModule, tapMap, tool } from '../support/mapPage'
import { openScreen } from '../support/openScreen'
import { signIn } from '../support/signIn'

// Otherwise the map asks at its start whether to go where the phone is.
test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'silent' } }))

/** The first map takes its time on a busy machine. */
const patiently = { timeout: 20_000 }

const rows = (page: Page) => page.getByRole('list', { name: '测站' }).getByRole('listitem')
/**
 * Part of the text is enough, so a name that two stations share gives two rows.
 */
const row = (page: Page, name: string) => rows(page).filter({ hasText: name })

/**
 * Starts at the middle of the element, which must be visible to have a box. A negative x goes
 * left, and the five steps give the page movements in between, as a thumb would.
 */
async function drag(page: Page, what: Locator, by: { x?: number; y?: number }) {
  const { x, y, width, height } = (await what.boundingBox())!
  const from = { x: x + width / 2, y: y + height / 2 }
  await page.mouse.move(from.x, from.y)
  await page.mouse.down()
  await page.mouse.move(from.x + (by.x ?? 0), from.y + (by.y ?? 0), { steps: 5 })
  await page.mouse.up()
}

test('a station is found by name, kept as a favourite under a name of its own, and opened', async ({ page }) => {
  await signIn(page, 'chenjing')
  await openModule(page, '设备列表')
  await expect(page.getByRole('button', { name: '液位计 12' })).toBeVisible()
  const search = page.getByLabel('搜索测站')
  await search.fill('滨江3')
  await expect(rows(page)).toHaveCount(2)
  // Otherwise the phone's keyboard stays over the list.
  await search.press('Enter')
  await expect(search).not.toBeFocused()

  // Two stations have one name: the one under the thumb counts.
  await drag(page, rows(page).nth(1), { x: -80 })
  await page.getByRole('button', { name: '收藏滨江3号井' }).click()
  await expect(rows(page).nth(1)).toContainText('收藏')
  await expect(rows(page).nth(0)).not.toContainText('收藏')

  await page.getByRole('button', { name: '★ 收藏', exact: true }).click()
  const card = page.getByRole('list', { name: '收藏' }).getByRole('listitem')
  await expect(card).toContainText('0.90')
  await card.getByRole('button', { name: '修改滨江3号井备注名' }).click()
  // Blank, &, # and + all have a meaning in an address. Put there unencoded, the name would come
  // back cut or changed.
  const name = '泵房 A&B #2+3'
  await page.getByRole('textbox', { name: '请输入新的备注名' }).fill(name)
  await page.getByRole('button', { name: '确定' }).click()
  await expect(card).toContainText(`滨江3号井（${name}）`)
  await page.getByRole('button', { name: '返回' }).click()

  // Emptied first, so that the state alone decides which rows remain.
  await page.getByLabel('搜索测站').fill('')
  await choose(page, '测点状态', '满管')
  await expect(row(page, '滨江1号井')).toContainText('1.80')
  await expect(row(page, '滨江2号井')).toHaveCount(0)
  await row(page, '滨江1号井').getByRole('button').click()
  await expect(page).toHaveURL(/facilityDetail/)
  await page.goBack()
  // Still two: the chosen state has outlived the visit to the detail page.
  await expect(rows(page)).toHaveCount(2)
})

test('a list that does not come can be asked for again, and so can the favourites', async ({ page }) => {
  await signIn(page, 'chenjing')
  orderTrouble({ path: '/iot/facility/getFacilityRealTimeStateByType', calls: 1, msg: '监测服务维护中' })
  await openModule(page, '设备列表')
  await expect(page.getByText('列表获取失败：监测服务维护中')).toBeVisible()
  // Ordered before the reload, so that it is in place whenever the favourites are asked for.
  orderTrouble({ path: '/iot/facility/getCollectionFacilityList', calls: 1, status: 502 })
  const again = page.getByRole('button', { name: '重新加载' })
  await again.click()
  await expect(row(page, '滨江1号井')).toBeVisible()

  await page.getByRole('button', { name: '★ 收藏', exact: true }).click()
  const none = page.getByText('还没有收藏')
  await expect(again).toBeVisible()
  // A failed request must not pass for an empty list. The words for "none" may appear after a good
  // answer, as the second reload shows.
  await expect(none).toBeHidden()
  await again.click()
  await expect(none).toBeVisible()
})

/** Devices whose signs the map shows. */
const signs = (page: Page) =>
  page.evaluate(async () => {
    const { mapEntity } = await window.mapStore.getUpArcgis()
    // Without the layer the list is empty rather than an error, so the caller can go on polling.
    // The names are sorted because the order of drawing does not matter.
    const shown = mapEntity.getFacilityLayer()?.graphics.items.filter(({ visible }) => visible) ?? []
    return shown.map(({ attributes }) => attributes.item.name as string).sort()
  })

test('the map shows what the list does, and both lead to a station', async ({ page }) => {
  test.slow()
  // The sandbox's own reply is passed on with one station's position taken out. The route has to
  // stand before the module asks for its list.
  await page.route('**/getFacilityRealTimeStateByType*', async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    const nowhere = reply.data.find(({ name }: { name: string }) => name === '滨江2号井')
    Object.assign(nowhere, { x: null, y: null })
    await route.fulfill({ response, json: reply })
  })
  await signIn(page, 'chenjing')
  await openModule(page, '监测检测')
  // Nobody has entered where this one is: no window on the map could lead to it.
  await row(page, '滨江2号井').getByRole('button').click(patiently)
  await expect(page).toHaveURL(/facilityDetail/)
  await page.goBack()

  await choose(page, '测点状态', '满管')
  await expect(rows(page)).toHaveCount(2)
  await expect.poll(() => signs(page)).toEqual(['滨江1号井', '西朗9号井'])

  // With a position, the row opens a window on the map first, and the button in that window leads
  // on. The station without one went straight to its page.
  await row(page, '滨江1号井').getByRole('button').click()
  await page.getByRole('button', { name: '滨江1号井 原设备名' }).click()
  await expect(page).toHaveURL(/facilityDetail/)
  await page.goBack()

  await drag(page, row(page, '滨江1号井'), { x: -80 })
  await page.getByRole('button', { name: '收藏滨江1号井' }).click()
  await page.getByRole('button', { name: '★ 收藏', exact: true }).click()
  const favourites = page.getByRole('heading', { name: '收藏点实时数据' })
  await expect(favourites).toBeVisible()
  await page.getByRole('button', { name: /测量水深/ }).click()
  await expect(page).toHaveURL(/facilityDetail/)
  await page.goBack()
  // Going back from the detail page must end at the favourites, where the visit began, and not at
  // the list.
  await expect(favourites).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('heading', { name: '监测检测' })).toBeVisible()

  // The drawer goes down with the thumb, and the map is free.
  const handle = page.getByRole('button', { name: '设备列表', exact: true })
  await drag(page, handle, { y: 600 })
  await expect(handle).toHaveAttribute('aria-expanded', 'false')
  // The window is still open after all these visits. It has to be there before the tap, which is
  // aimed at the station's own sign.
  await page.getByRole('button', { name: '滨江1号井 原设备名' }).waitFor()
  const station = stations.find(({ name }) => name === '滨江1号井')!
  await tapMap(page, station)
  await expect(page).toHaveURL(/facilityDetail/)
  await page.goBack()

  // A panel takes some of the map's room. The window goes with its station.
  const pixelsAbove = () =>
    page.evaluate(({ x, y }) => {
      const { baseView } = window.mapStore.map!
      const { bottom } = document.querySelector('.stationWindow')!.getBoundingClientRect()
      // The station's height on the screen less the window's lower edge. With the map's top at
      // 100, the station 300 below it and the edge at 364, that makes 36.
      return Math.round(baseView.container.getBoundingClientRect().top + baseView.toScreen({ x, y }).y - bottom)
    }, station)
  await expect.poll(pixelsAbove).toBe(36)
  await tool(page, '关注').click()
  await expect(page.getByRole('table', { name: '关注点列表' })).toBeVisible()
  // The panel has changed the map's size, yet the gap must be the same, or the window would have
  // parted from its station.
  await expect.poll(pixelsAbove).toBe(36)
})

test('a handed-over list shows the gauges of one state, or the one that is searched for', async ({ page }) => {
  await signIn(page, 'chenjing')
  // Gauges of every state are handed over, and the screen itself has to pick those of the given
  // one.
  const facilityStore = stations.filter(({ type }) => type === 'WD').map(fullRow)
  // No button leads there.
  await openScreen(page, '/facilityList', { type: '预警', facilityStore })
  const devices = page.getByRole('article')
  await expect(page.getByText('设备数量：2')).toBeVisible()
  // Two cards in this order, and no third.
  await expect(devices).toContainText(['滨江1号井', '西朗9号井'])

  const search = page.getByPlaceholder('请输入设备名称搜索')
  await search.fill('滨江2')
  // This station is not among the two shown before, so the search has to go through the whole
  // handed-over list and not just the state's part of it.
  await page.getByRole('button', { name: '滨江2号井窨井水位仪' }).click()
  await expect(devices).toHaveCount(1)
  // An empty search brings back the choice by state.
  await search.fill('')
  await expect(devices).toHaveCount(2)
  await devices.first().getByRole('button').click()
  await expect(page).toHaveURL(/facilityDetail/)
})
