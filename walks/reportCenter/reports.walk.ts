/*
 * Checks the figures of the report pages against values worked out from the sandbox's data. The
 * full-pipe walk puts in its own gauges, while the others take their expected numbers from the
 * seeded records and the sandbox's clock. Between the readings, filters are changed and single
 * calls are made to fail, to see that figures follow the former and outlast the latter.
 */
import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { now } from '../../sandbox/clock'
import { gauges, type Gauge } from '../../sandbox/services/reportCenter/fullPipe'
import { hazards } from '../../sandbox/services/safeProduction/hazards/record'
import { orderTrouble } from '../../sandbox/trouble'
import { back, button, enterSafeProduction, openTile } from '../safeProduction/safeProduction'
import { choose, picker, setDate } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { toast } from '../support/locators'
import { openScreen } from '../support/openScreen'
import { signIn } from '../support/signIn'

const chart = (page: Page, name: string) => page.getByRole('img', { name, exact: true })
const tile = (page: Page, name: string) => page.getByRole('group', { name, exact: true }).locator('b')

async function openReport(page: Page, name: string) {
  await signIn(page, 'baobiaobenbu')
  await button(page, '报表中心').click()
  await button(page, name).click()
}

test('the full-pipe rate is the one worked out by hand', async ({ page }) => {
  // The ownership is given just where it differs from the usual one. The other fields of a gauge
  // are the same for all and are added below.
  const gauge = (pipeLevel: string, usual: number, ownership = '排水公司') => ({ pipeLevel, usual, ownership })
  // A main pipe stands for 1 km, a branch pipe for 5 km; all are 1 m wide.
  gauges.value = [
    gauge('主干管', 1.2),
    gauge('主干管', 1.1),
    gauge('支管', 1),
    gauge('支管', 0),
    gauge('支管', 0.4, 'Lumeno'),
  ].map((own, at): Gauge => ({
    ...{ imei: `86${at}`, catchment: '猎德集水区', x: 42800, y: 30200, diameter: 1, pipeType: 'pipe', steady: true },
    ...own,
  }))
  // The gauges must be in place before the report is opened, since it reads them on the way.
  await openReport(page, '满管率统计')
  const rate = page.getByRole('status', { name: '满管率' })
  // The rate is the mean of the two classes, not of the gauges. With levels from 1 m up counted as
  // full, main pipes have 2/2 and branch pipes 1/3, which makes 66.7%; counting gauges alone would
  // give 3/5, or 60%.
  await expect(rate).toHaveText('67%')
  await expect(chart(page, '分区统计')).toContainText('66%')
  // The row counts its gauges plainly: 3 full ones of 4 are 75.00%.
  await expect(page.getByRole('row', { name: /Dravik/ }).getByRole('cell')).toHaveText(['3', '4', '75.00%'])

  await page.getByRole('checkbox', { name: 'Tavrel' }).check()
  // The branch pipes now stand at 0/2 and the main pipes still at 2/2, so the mean is 50%.
  await expect(rate).toHaveText('50%')
  // (2/2 × 2 km + 0/2 × 15 km) ÷ 17 km
  await page.getByRole('radio', { name: '按管网长度加权统计' }).click()
  // 2 ÷ 17 is 0.118. The 15 km come from all three branch pipes, though two of them make up the
  // 0/2.
  await expect(rate).toHaveText('12%')
  await choose(page, '统计范围', '行政区', '天河区')
  await button(page, '查询').click()
  await expect(chart(page, '分区统计')).toContainText('中区片区二')
  await expect(chart(page, '分区统计')).toContainText('12%')

  orderTrouble({ path: '/iot/dataHistory/getWaterLineDayStatsAvg', calls: 1, msg: '系统繁忙' })
  await button(page, '查询').click()
  await toast(page, '获取数据失败：系统繁忙')
  // A failed query leaves the last figures standing beside the message.
  await expect(rate).toHaveText('12%')

  await choose(page, '管渠分类', '按管渠分级')
  await expect(chart(page, '满管率(%)')).toContainText('100')
  await button(page, '保存图片').click()
  await toast(page, '文件')
})

test('the area ranking steps back to a month with figures; lengths and problems are listed', async ({ page }) => {
  // Counts from the sandbox's clock, not the computer's. On the last day of a long month dayjs
  // falls back to the end of the shorter one, so no month is skipped.
  const monthsAgo = (months: number) => dayjs(now()).subtract(months, 'month').format('YYYY-MM')
  await openReport(page, '片区浓度排名')
  const areas = page.getByRole('list', { name: '片区排名' }).getByRole('button')
  await expect(areas).toHaveCount(20)
  // Last month has no figures, as the choice further down shows, so the page opens on the month
  // before it.
  await expect(picker(page, '统计时间')).toHaveText(monthsAgo(2))
  await choose(page, '所属分公司', '东区分公司')
  await expect(areas).toHaveCount(4)
  await areas.first().click()
  await expect(page.getByRole('row', { name: monthsAgo(2) })).toBeVisible()
  await button(page, '关闭').click()
  await button(page, '总览').click()
  await expect(page.getByRole('region', { name: '南区分公司' })).toContainText('片区数4')
  await button(page, '关闭').click()
  // A month that is chosen by hand is kept even when it is empty: a message appears and the list
  // is cleared, with no stepping back.
  await setDate(page, '统计时间', monthsAgo(1))
  await toast(page, '您所查询的时间暂无数据，请重新选择')
  await expect(areas).toHaveCount(0)
  await back(page)
  await expect(button(page, '满管率统计')).toBeVisible()
  await back(page)

  await button(page, '运营统计').click()
  await page.getByRole('tab', { name: '月排行' }).click()
  await expect(page.getByRole('list', { name: '个人排行' })).toContainText(/\d\.\d\d m/)
  await page.getByRole('radio', { name: '组织排行' }).click()
  await expect(page.getByRole('region', { name: '汇总' })).toContainText(/总处理长度\s*\d+\.\d\dkm/)

  await openScreen(page, '/appProblemGW')
  await page
    .getByRole('button', { name: /^地址:/ })
    .first()
    .click()
  await expect(page.getByText('隐患排查')).toBeVisible()
})

test('the analyses follow their filters and enlarge a chart', async ({ page }) => {
  // Chooses one chart and checks that it alone is left and has grown. The entry in the picker and
  // the chart may have different names, so the second can be given separately.
  const enlarge = async (entry: string, name = entry) => {
    const heightOf = async () => (await chart(page, name).boundingBox())!.height
    // Measured while all charts share the page; the height afterwards is polled until the layout
    // has settled.
    const before = await heightOf()
    await choose(page, '统计图', entry)
    await expect(page.locator('.appChart:visible')).toHaveCount(1)
    await expect.poll(heightOf).toBeGreaterThan(before)
  }
  await enterSafeProduction(page, 'baobiaobenbu')

  await openTile(page, '隐患分析')
  await expect(picker(page, '公司')).toHaveText('所有')
  // A start far enough back takes in all hazards of the sandbox, so the total can be compared with
  // their number.
  await setDate(page, '开始时间', '2020-01-01')
  await expect(tile(page, '隐患总数')).toHaveText(String(hazards.value.length))
  const ofEast = String(hazards.value.filter(({ object }) => object.companyId === 300).length)
  await choose(page, '公司', '东区')
  await expect(tile(page, '隐患总数')).toHaveText(ofEast)
  // The reading for 中区 fails, and the tile must go on showing the number of 东区 although the picker
  // has moved on.
  orderTrouble({ path: '/safeProduction/riskEliminateReport/riskEliminateStatistic', calls: 1, status: 502 })
  await choose(page, '公司', '中区')
  await toast(page, '加载失败')
  await expect(tile(page, '隐患总数')).toHaveText(ofEast)
  await enlarge('隐患类型统计')
  await back(page)

  await openTile(page, '履职分析')
  // Read before the start is moved back, as the later check is merely that the total becomes
  // another one.
  const today = await tile(page, '履职总数').innerText()
  await setDate(page, '开始时间', dayjs(now()).subtract(9, 'day').format('YYYY-MM-DD'))
  await expect(tile(page, '履职总数')).not.toHaveText(today)
  await enlarge('项目履职情况统计')
  await back(page)

  await openTile(page, '学习分析')
  await expect(picker(page, '题库名')).toHaveText('每周答题')
  await expect(tile(page, '本部达标数')).toBeVisible()
  await enlarge('各类型题库答对率情况统计', '各类型题目正确率情况统计')
  await choose(page, '题库名', '汛期应急知识竞赛')
  await expect(chart(page, '各类型题目正确率情况统计')).toHaveText('暂无数据')
  await back(page)

  await openTile(page, '使用分析')
  await expect(tile(page, '隐患上报量')).toHaveText(String(hazards.value.length))
  await tile(page, '已注册').click()
  await expect(chart(page, '各单位用户活跃情况')).toContainText('中区')
})
