/*
 * Checks the monitoring of the sewage plants: first the table by day, month and year, then the
 * detail screen of one plant with its chart and check-in. Replies are altered on the way or
 * spoiled with orderTrouble, to see that the page keeps to what it can vouch for. Texts are read
 * before a change and compared afterwards, since the figures themselves are not known in advance.
 */
import type { Page } from '@playwright/test'
import { orderTrouble } from '../sandbox/trouble'
import { expect, test } from './fixtures'
import { signIn } from './signIn'

const averages = '/iot/wasteWaterData/statisticAvg'
const readings = '/iot/monitorData/getByItemID'

const table = (page: Page) => page.getByRole('table', { name: '净水厂运行情况' })
/**
 * The name of a row is made up of its cells, so only its beginning is compared with the plant.
 */
const row = (page: Page, plant: string) => table(page).getByRole('row', { name: new RegExp(`^${plant}`) })
/**
 * Names of a single character such as 月 would otherwise match longer button names too.
 */
const mode = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

test('the plants are watched by day, month and year; one that has not reported stays blank', async ({ page }) => {
  // 西朗 has been silent for weeks.
  await page.route('**/wasteWaterData/list*', async (route) => {
    // Fetches the real reply and takes out just the one plant, so all other rows keep true data.
    // The route is set before signing in, so no earlier request can slip past it.
    const response = await route.fetch()
    const reply = await response.json()
    reply.data.records = reply.data.records.filter(({ wasteWater }: { wasteWater: string }) => wasteWater !== '西朗净水厂')
    await route.fulfill({ response, json: reply })
  })
  await signIn(page, 'chenjing')
  await page.getByRole('button', { name: '污水系统监测', exact: true }).click()
  await expect(row(page, '猎德')).toContainText(/120\s*\d+\.\d\d/)
  // The plant keeps its row and the figure 50, while each reading shows a dash and not a zero.
  await expect(row(page, '西朗')).toHaveText(/^西朗\s*50\s*-\s*-\s*-\s*—\s*-$/)
  const ofDay = await row(page, '猎德').innerText()

  await mode(page, '月').click()
  await expect(page.getByText(/年\d+月平均值/)).toBeVisible()
  await expect(row(page, '猎德')).not.toHaveText(ofDay)
  const ofMonth = await row(page, '猎德').innerText()
  await expect(row(page, '西朗')).toHaveText(/^西朗\s*50\s*-\s*-\s*-\s*—\s*-$/)

  // What fails leaves the month under its own name.
  orderTrouble({ path: averages, calls: 1, msg: '统计服务维护中' })
  await mode(page, '年').click()
  await expect(page.getByText('统计服务维护中')).toBeVisible()
  await expect(mode(page, '月')).toHaveAttribute('aria-pressed', 'true')
  // The year has failed, so button and figures must both still be those of the month.
  expect(await row(page, '猎德').innerText()).toBe(ofMonth)

  // The trouble was ordered for one call only, so the same tap now succeeds.
  await mode(page, '年').click()
  await expect(page.getByText(/\d{4}年平均值/)).toBeVisible()
})

test('one plant is reached by its two names; the chart shows what was chosen last', async ({ page }) => {
  await signIn(page, 'dakazuzhang')
  await page.getByRole('button', { name: '污水系统监测', exact: true }).click()
  await row(page, '均禾').click()
  await expect(page.getByRole('heading', { name: '均禾系统运行情况' })).toBeVisible()
  const history = page.getByRole('region', { name: '历史数据' })
  const item = history.getByLabel('监测项')
  const values = history.getByRole('table', { name: '监测值' })
  await expect(values).toBeVisible()

  // The first answer comes after the second.
  orderTrouble({ path: readings, calls: 1, delay: 1500 })
  // Set up before the choice, so that no reply is missed. It resolves with the first matching
  // reply, which may be the quick one for pH.
  const late = page.waitForResponse((response) => response.url().includes('getByItemID'))
  await item.selectOption('COD')
  await item.selectOption('pH')
  await expect(history.getByRole('img', { name: /pH历史曲线/ })).toContainText('pH')
  const shown = await values.innerText()
  await late
  // Longer than the delay of 1500 ms, so the late reply for COD has had time to arrive and do harm
  // before the table is compared.
  await page.waitForTimeout(1600)
  expect(await values.innerText()).toBe(shown)

  // Checked in under the one name, the plant is done under the other too.
  await page.getByRole('button', { name: '打卡', exact: true }).click()
  await page.getByRole('button', { name: '确认提交' }).click()
  await expect(page.getByRole('button', { name: '已打卡' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await row(page, '猎德').click()
  // The check-in must not spread to another plant.
  await expect(page.getByRole('button', { name: '打卡', exact: true })).toBeVisible()
  // Opens the detail by its address under the plant's other name, which the walk does not reach
  // through a row.
  await page.evaluate(() => (location.hash = '#/sewageSystemMonitoring/detail?sewageName=石井污&isPump=false'))
  await expect(page.getByRole('heading', { name: '石井污系统运行情况' })).toBeVisible()
  await expect(page.getByRole('button', { name: '已打卡' })).toBeVisible()
})
