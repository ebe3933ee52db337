/*
 * Tries the map's tools from the user's side: search and navigation, tracing of water, and the log
 * of changes awaiting approval. The walks compare where the map ends up with known coordinates,
 * polling because it takes time to move. Some states are set up past the page, by changing the
 * sandbox's data, delaying an answer or writing to the browser's storage, and the page must then
 * show their effect.
 */
import { findAccount } from '../../sandbox/accounts'
import { edits } from '../../sandbox/city/editLog'
import { changeFeature } from '../../sandbox/city/edits'
import { featuresOf } from '../../sandbox/city/network'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { mapPage, openModule, tapMap, tool, placeInView } from '../support/mapPage'
import { signIn } from '../support/signIn'

// Otherwise the page asks at its start whether to go where the phone is.
test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'silent' } }))

test('a place is found by name or coordinates, and a navigation app leads there', async ({ page }) => {
  test.slow()
  await signIn(page, 'liwei')
  await openModule(page, '管网标准库')
  const search = page.getByRole('search')
  const find = async (text: string) => {
    await search.getByRole('searchbox').fill(text)
    await search.getByRole('button', { name: '查询' }).click()
  }
  const found = page.getByRole('region', { name: '搜索结果' })
  await find('甲单元')
  await found.getByRole('button', { name: '甲单元' }).click()
  await expect.poll(() => placeInView(page)).toEqual([42781, 30242])

  await find('s9')
  await found.getByRole('button', { name: 'S9(窨井)' }).click()
  const well = { x: 42940, y: 30184 }
  await expect.poll(() => placeInView(page)).toEqual([well.x, well.y])

  // The query tool is on, and looks at the place first.
  const way = page.getByRole('region', { name: '查询结果' }).getByRole('button', { name: '导航' })
  const choice = page.getByRole('dialog', { name: '导航应用' })
  await tapMap(page, well)
  await expect(page.getByRole('listitem', { name: 'CU-S9', exact: true })).toBeVisible()
  await way.click()
  await choice.getByRole('button', { name: '高德地图' }).click()
  // Until a call is recorded, the fallback '[{}]' yields undefined for args, so the poll goes on
  // instead of failing on a missing entry.
  const opened = () => page.evaluate(() => JSON.parse(localStorage.browserPhoneCalls ?? '[{}]')[0].args)
  await expect
    .poll(opened)
    .toEqual([expect.stringMatching(/^androidamap:.*&poiname=S9&lat=23\.1\d+&lon=113\.3/), '_system'])

  await expect(choice).toBeHidden()
  // Declares one navigation app present and the other absent, so the next choice has to end in the
  // request to install it.
  await page.evaluate(
    () => (localStorage.browserPhone = JSON.stringify({ otherApps: { 高德地图: true, 百度地图: false } })),
  )
  await way.click()
  await choice.getByRole('button', { name: '百度地图' }).click()
  await page.getByRole('alertdialog').filter({ hasText: '请先安装百度地图' }).getByRole('button').click()

  // The comma is the full-width one, and the text must still be read as coordinates: the map moves
  // there and no result list opens.
  await find('42820，30196')
  await expect(found).toBeHidden()
  await expect.poll(() => placeInView(page)).toEqual([42820, 30196])
})

test('water is followed to each of its ends; who closes the trace hears nothing of it any more', async ({ page }) => {
  test.slow()
  await signIn(page, 'chenjing')
  await openModule(page, '管网运行图')
  await tool(page, '追溯').click()
  // The count is part of the region's name, so ways(0) and ways(2) find the panel only in that
  // state.
  const ways = (count: number) => page.getByRole('region', { name: `追溯结果(${count}条)` })
  await expect(ways(0)).toBeVisible()
  await tapMap(page, { x: 42835, y: 30184 })
  const way = ways(2).getByRole('listitem').getByRole('button')
  await expect(way).toHaveText([/长度：240\.00M\s*终点：窨井/, /长度：180\.00M\s*终点：断头点/])
  await way.last().click()
  await expect(way.last()).toHaveAttribute('aria-pressed', 'true')
  await expect.poll(() => placeInView(page)).toEqual([42880, 30154])

  orderTrouble({ path: '/vrek/pipeAnalyze/flowConnectAnalysis', calls: 1, delay: 2000 })
  // Waits from before the tap, so the answer can still be awaited after the tool is closed.
  const answer = page.waitForResponse(/flowConnectAnalysis/)
  await tapMap(page, { x: 42880, y: 30184 })
  const mask = page.getByAltText('加载中')
  await expect(mask).toBeVisible()
  // Going back while the tool is on closes the tool and leaves the map page open.
  await page.goBack()
  await expect(page.getByText('追溯功能已关闭')).toBeVisible()
  await expect(mask).toBeHidden()
  // Only once the delayed answer has arrived does the absence of a result mean anything.
  await (await answer).finished()
  await expect(page.getByText('追溯结果')).toBeHidden()
  await expect(tool(page, '追溯')).toHaveAttribute('aria-pressed', 'false')
})

test('what somebody has changed is listed until it is approved, and shown on the map', async ({ page }) => {
  const editor = findAccount('liwei')!
  const inlet = featuresOf().find(({ fields }) => fields.usid === 'C9')!
  // Made directly in the sandbox before signing in, so the change is already there when the log is
  // first opened.
  changeFeature(editor, inlet, { sort: '污水' })
  await signIn(page, 'liwei')
  await openModule(page, '管网标准库')
  const openLog = async () => (await mapPage(page)).evaluate((map) => map.getOperateLog())
  // The log is opened by a call on the map object, not by a button, so the page has to be ready
  // first.
  await expect(tool(page, '定位')).toBeEnabled()
  await openLog()
  const first = page
    .getByRole('region', { name: /^未审批设施/ })
    .getByRole('listitem')
    .first()
  await expect(first).toContainText(inlet.fields.cuuid!)
  await first.getByRole('button').click()
  await expect.poll(() => placeInView(page)).toEqual(inlet.path[0])

  // Approves whatever the log holds, not just the inlet's change, since the heading below must
  // count zero. The open list is not expected to follow by itself, hence the second openLog.
  for (const edit of edits.value) edit.approved = true
  await openLog()
  await expect(page.getByText('暂无未审批设施')).toBeVisible()
  await expect(page.getByRole('heading', { name: '未审批设施(0条)' })).toBeVisible()
})
