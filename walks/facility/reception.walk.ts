/*
 * Receives pipes into somebody's care, by tap, by box and by drawing, and follows the received
 * lengths into the totals, the log and the statistics. Most tests begin with startReceiving, which
 * ensures a total of zero, so that the kilometres expected later come from the test's own steps.
 * Receptions pushed directly into the sandbox play a colleague. The last test only reads, and
 * pages through days and ranges of the edit log.
 */
import type { Page } from '@playwright/test'
import { receptions } from '../../sandbox/city/receptions'
import { orderTrouble } from '../../sandbox/trouble'
import { setDate } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer } from '../support/locators'
import { leadsToMap, openModule, tapMap, tool } from '../support/mapPage'
import { signIn } from '../support/signIn'
import { button, card, inChart, openMap, panel, tapAt } from './steps'

const total = (page: Page, name: string) => page.getByRole('button', { name })

/** Taps the corners, and the last one twice. */
async function draw(page: Page, corners: [number, number][]) {
  // The taps go out one after the other, since the order of the corners makes the shape. Of four
  // corners, the one with index 3 is tapped twice.
  for (const [at, [x, y]] of corners.entries()) await tapMap(page, { x, y }, at === corners.length - 1 ? 2 : 1)
}

async function startReceiving(page: Page) {
  await openMap(page, 'guanwangyuan', '管网接收')
  await tool(page, '接收').click()
  // Waits for the total to be loaded, and fixes zero as the starting point for the sums checked
  // later.
  await expect(total(page, '市出资管养')).toContainText('0KM')
}

test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'silent' } }))

test('pipes are received by tap and by box, and counted', async ({ page }) => {
  await startReceiving(page)
  await tapAt(page, { x: 42895, y: 30184 })
  await expect(card(page, 'ZY-s7')).toContainText('长度：30米')
  await tool(page, '框选').click()
  // Brings the whole box into view before its corners are tapped. It measures 30 by 20 around this
  // centre, give or take 2.
  await page.evaluate(() => window.mapStore.map!.baseView.centerOn({ x: 42940, y: 30150 }, 12))
  await draw(page, [
    [42925, 30162],
    [42955, 30162],
    [42955, 30142],
    [42925, 30142],
  ])
  // The tapped s7 stays selected, and the box adds two more.
  await expect(page.getByRole('heading', { name: '已选中管线（3条）' })).toBeVisible()
  // Tapping the active tool again would end it and drop the selection, so the app asks first. 取消
  // keeps all three.
  await tool(page, '接收').click()
  await answer(page, '是否继续退出？', '取消')

  orderTrouble({ path: '/vrek/pipeReception/submitPipeReception', calls: 1, msg: '系统维护中' })
  await button(page, '提交').click()
  await answer(page, '你将接收 3 条 市出资 管线:', '确认')
  await expect(page.getByText('未接收3条管线。失败原因:系统维护中')).toBeVisible()
  // The failure has cleared the choice of payer but not the selection. Submitting without a new
  // choice is refused.
  await button(page, '提交').click()
  await expect(page.getByText('未选择管养类型，无法接收。')).toBeVisible()
  await page.getByRole('radio', { name: '区出资' }).click()
  await button(page, '提交').click()
  await answer(page, '你将接收 3 条 区出资 管线:', '确认')
  // Three pipes of 30 metres are 90 metres, hence 0.09KM. Cancelling one of them below leaves
  // 0.06KM.
  await expect(total(page, '区出资管养')).toContainText('0.09KM')

  await tapAt(page, { x: 42895, y: 30184 })
  await expect(button(page, '取消接收')).toBeVisible()
  await button(page, '取消接收').click()
  await answer(page, '取消接收管线 s7', '确定操作')
  await expect(total(page, '区出资管养')).toContainText('0.06KM')
  await total(page, '预计接收量').click()
  await expect(panel(page, '已接收管线').getByRole('listitem')).toHaveCount(2)
  await leadsToMap(page, () => card(page, 'ZY-d1').click())

  await tool(page, '接收').click()
  await expect(panel(page, '已接收管线')).toBeHidden()
  await button(page, '返回').click()
  await openModule(page, '接收日志')
  await button(page, '查询').click()
  // Each expression wants a name of d and one digit, directly followed by its length of 30m. The
  // cancelled s7 is not among the expected rows.
  await expect(page.getByRole('table').last().getByRole('row')).toContainText([/d\d30m/, /d\d30m/])
  await button(page, '返回').click()
  await openModule(page, '接收统计')
  // The 120 are the two pipes of 30 metres still received here, and 60 metres from yesterday.
  await page.getByRole('button', { name: '片区2' }).first().click()
  // s1 and s2 were received yesterday.
  await expect(page.getByRole('tooltip')).toContainText('实际接收量:120')
})

test('a pipe that a colleague has received meanwhile keeps its payer', async ({ page }) => {
  await startReceiving(page)
  // Waiting for each card keeps the second tap from overtaking the first selection.
  for (const [name, x] of [
    ['ZY-s7', 42895],
    ['ZY-s6', 42865],
  ] as const) {
    await tapAt(page, { x, y: 30184 })
    await expect(card(page, name)).toBeVisible()
  }
  const byColleague = { line: inChart('s7')!, length: 30, manageType: '区出资' as const, receiver: '1', time: '' }
  receptions.value.push(byColleague)
  // Takes the number as it is now, with the colleague's reception included. That it stays the same
  // shows that s6 was not received either: the submission is refused as a whole.
  const { length } = receptions.value
  await button(page, '提交').click()
  await answer(page, '你将接收 2 条 市出资 管线:', '确认')
  await expect(page.getByText('管线已更新，请重新确认')).toBeVisible()
  await expect(card(page, 'ZY-s7')).toBeHidden()
  expect(receptions.value).toHaveLength(length)

  // s7 has left the selection, and the payer has to be chosen again before the remaining pipe can
  // go.
  await page.getByRole('radio', { name: '市出资' }).click()
  await button(page, '提交').click()
  await answer(page, '你将接收 1 条 市出资 管线:', '确认')
  await expect(total(page, '市出资管养')).toContainText('0.03KM')
})

test('a line that no chart has is drawn and received', async ({ page }) => {
  await startReceiving(page)
  await total(page, '额外接收量').click()
  // The level belongs to the tap on the plus: 0.597 is the size of a pixel here, so 90 pixels make
  // about 53.7. With another level the tap would miss.
  await page.evaluate(() => window.mapStore.map!.baseView.centerOn({ x: 42800, y: 30150 }, 11))
  await draw(page, [
    [42790, 30150],
    [42750, 30150],
  ])
  // The plus stands 90 pixels beside the end, behind the length.
  await tapMap(page, { x: 42750 + 90 * 0.597, y: 30150 })
  await page.getByRole('textbox', { name: '长度' }).fill('40')
  // The wait has to exist before the click that sends the request.
  const sent = page.waitForRequest(/receiveExtraPipeLine/)
  await button(page, '确定新增').click()
  // The drawn line exists in no chart, so the request must not name a usid, in whatever spelling.
  expect((await sent).url()).not.toMatch(/usid/i)
  await expect(total(page, '额外接收量')).toContainText('0.04KM')
})

test('the log pages through a day, and the statistics through a range', async ({ page }) => {
  // Reckons with the page's clock and not with that of the test. 864e5 is one day in milliseconds,
  // and the first ten characters of the ISO text are the date.
  const day = (back: number) =>
    page.evaluate((days) => new Date(Date.now() - days * 864e5).toISOString().slice(0, 10), back)
  await signIn(page, 'guanwangkan')
  await openModule(page, '运行图日志')
  await setDate(page, '日期', await day(1))
  await button(page, '第2页').click()
  await expect(page.getByRole('row')).toHaveCount(3)
  orderTrouble({ path: '/vrek/pipeEditLog/appQueryChartLog', calls: 1, status: 503 })
  await setDate(page, '日期', await day(3))
  await expect(button(page, '重新加载')).toBeVisible()
  // When the day cannot be loaded, a dash has to stand there instead of the numbers of the day
  // shown before.
  await expect(page.getByRole('group', { name: '修改量' })).toContainText('-')
  await button(page, '重新加载').click()
  await expect(page.getByRole('row').last()).toContainText('删除排水管道x1')

  await button(page, '返回').click()
  await openModule(page, '运行统计')
  await expect(page.getByRole('row')).toHaveCount(9)
  // An end nine days back lies before the start and is refused. Once the start is set to the same
  // day, the range of a single day is valid.
  await setDate(page, '结束时间', await day(9))
  await expect(page.getByText('开始时间不能小于结束时间')).toBeVisible()
  await setDate(page, '开始时间', await day(9))
  await page.getByRole('tab', { name: '管点统计' }).click()
  await expect(page.getByRole('table', { name: '管点统计' }).getByRole('row')).toHaveCount(2)
})
