/*
 * Walks through the three statistics of the report centre, changing filters and checking that
 * tables, totals and chart follow. A table changes only on a query, and one that fails leaves the
 * former figures standing.
 */
import type { Page } from '@playwright/test'
import { filings } from '../../sandbox/services/unitList/filings'
import { orderTrouble } from '../../sandbox/trouble'
import { button } from '../facility/steps'
import { choose, chooseSeveral } from '../support/controls'
import { drag } from '../support/drag'
import { expect, test } from '../support/fixtures'
import { signIn } from '../support/signIn'

const table = (page: Page, name: string) => page.getByRole('table', { name, exact: true })

test('the three statistics follow their filters', async ({ page }) => {
  await signIn(page, 'chenjing')
  await button(page, '报表中心').click()
  await button(page, '监管审核统计').click()
  // A locator is looked up anew at each use, so it also serves the second statistic, whose table
  // has the same name.
  const regions = table(page, '排水单元监管情况统计').getByRole('rowheader')
  await expect(regions).toHaveCount(6)
  await choose(page, '统计方式', '按污水系统')
  await chooseSeveral(page, '统计范围', '猎德', '沥滘')
  orderTrouble({ path: '/gateway/vrek/unitRegulationYear/statRegulationAudit', calls: 1, msg: '统计服务繁忙' })
  await button(page, '查询').click()
  await expect(page.getByText('获取数据失败：统计服务繁忙')).toBeVisible()
  await expect(regions).toHaveCount(6)
  await button(page, '查询').click()
  // An array fixes number, order and text of the rows: the two chosen systems and then the total.
  await expect(regions).toHaveText(['猎德', '沥滘', '合计'])

  await page.goBack()
  await button(page, '挂接监管统计').click()
  await expect(regions).toHaveCount(7)
  await choose(page, '统计方式', '南区分公司')
  await button(page, '查询').click()
  await expect(regions).toHaveText(['南区片区1', '南区片区2', '南区片区3', '南区片区4'])
  const range = table(page, '已监管的接驳井情况统计').getByRole('row', { name: '自定义' })
  await page.getByRole('textbox', { name: '氨氮下限' }).fill('5')
  await page.getByRole('textbox', { name: '氨氮上限' }).fill('45')
  await expect(range).toContainText(/\d/)
  await page.getByRole('textbox', { name: '氨氮下限' }).fill('')
  // A range without its lower limit gives no figures, not those of a range from zero.
  await expect(range).not.toContainText(/\d/)

  await page.goBack()
  await button(page, '排水单元备案统计').click()
  const filed = page.getByRole('button', { name: '已备案宗数' }).locator('b')
  await expect(table(page, '各行政区已申请/已备案')).toBeVisible()
  const before = Number(await filed.innerText())
  // Changed in the sandbox after the count was read, so the next query must find exactly one more.
  filings.value[0]!.auditStatus = '6'
  await choose(page, '统计方式', '按行政区-道路', '广州市')
  await button(page, '查询').click()
  await expect(table(page, '各街道已申请/已备案')).toBeVisible()
  await expect(filed).toHaveText(String(before + 1))
  await filed.click()
  await expect(page.getByText('GDB | CAD')).toBeVisible()

  // There are more streets than the chart shows at once. A tap tells the last of them.
  const chart = page.getByRole('img', { name: '各街道已申请/已备案' })
  // The last row header is the total, as in the first statistic, so the last street is the one
  // before it.
  const last = await table(page, '各街道已申请/已备案').getByRole('rowheader').nth(-2).innerText()
  // The box is measured from the visible window, so the chart must be scrolled into place before
  // its position is read.
  await chart.evaluate((element) => element.scrollIntoView({ block: 'center' }))
  const { x, y, width } = (await chart.boundingBox())!
  // Two drags of 220 pixels to the left bring the end of the chart into view. The tap then lands 8
  // pixels from the right edge, on the last street.
  for (let part = 0; part < 2; part++) await drag(page, { x: x + width - 20, y: y + 120 }, { x: -220 })
  await page.touchscreen.tap(x + width - 8, y + 120)
  await expect(chart.getByText(last, { exact: true })).toBeVisible()
})
