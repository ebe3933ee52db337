/*
 * Drives the sewage monitoring and inflow screens in a real browser and checks what they show.
 * Each test opens its own session with a sandbox account, acts through the page and reads the
 * result by role and label. Server answers are bent in two ways: a route handler rewrites a reply
 * on its way to the page, and orderTrouble makes a given number of calls to a path fail or come
 * late. Both must be in place before the step that sends the request. The check-in tests leave
 * records behind that their own later steps look for under another name or on another screen.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { plantDays } from '../../sandbox/city/plantDays'
import { dayText } from '../../sandbox/clock'
import { startSession } from '../../sandbox/sessions'
import { orderTrouble } from '../../sandbox/trouble'
import { choose, chooseSeveral } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { radio } from '../support/locators'
import { openModule } from '../support/mapPage'
import { signIn } from '../support/signIn'

const averages = '/iot/wasteWaterData/statisticAvg'
const readings = '/iot/monitorData/getByItemID'

const table = (page: Page) => page.getByRole('table', { name: '净水厂运行情况' })
/**
 * The name becomes a pattern anchored at the start, so a row is found by how it begins and not by
 * a mention further along. Pass plain text without characters that mean something in a pattern.
 */
const row = (page: Page, plant: string) => table(page).getByRole('row', { name: new RegExp(`^${plant}`) })

test('the plants are watched by day, month and year; one that has not reported stays blank', async ({ page }) => {
  // 西朗 has been silent for weeks.
  await page.route('**/wasteWaterData/list*', async (route) => {
    // The request still goes to the server, so the other plants keep their real figures and only
    // the one record is taken out. The handler is set before signing in, so that even the first
    // list passes through it.
    const response = await route.fetch()
    const reply = await response.json()
    reply.data.records = reply.data.records.filter(
      ({ wasteWater }: { wasteWater: string }) => wasteWater !== '西朗净水厂',
    )
    // Handing over the response keeps its status and headers, while json takes the place of its
    // body.
    await route.fulfill({ response, json: reply })
  })
  await signIn(page, 'chenjing')
  await page.getByRole('button', { name: '污水系统监测', exact: true }).click()
  await expect(row(page, '猎德')).toContainText(/120\s*\d+\.\d\d/)
  // Anchored at both ends: after the name and the 50 nothing but dashes may follow, so a zero or a
  // leftover figure in one cell fails. The \s* allows for cells whose texts join without a space.
  await expect(row(page, '西朗')).toHaveText(/^西朗\s*50\s*-\s*-\s*-\s*—\s*-$/)
  const ofDay = await row(page, '猎德').innerText()

  await radio(page, '月').click()
  // A month must stand between 年 and 平均值: 2024年5月平均值 matches, 2024年平均值 does not. The pattern for
  // the year further down is the reverse, so neither heading can pass for the other.
  await expect(page.getByText(/年\d+月平均值/)).toBeVisible()
  await expect(row(page, '猎德')).not.toHaveText(ofDay)
  const ofMonth = await row(page, '猎德').innerText()
  await expect(row(page, '西朗')).toHaveText(/^西朗\s*50\s*-\s*-\s*-\s*—\s*-$/)

  // What fails leaves the month under its own name.
  orderTrouble({ path: averages, calls: 1, msg: '统计服务维护中' })
  await radio(page, '年').click()
  await expect(page.getByText('统计服务维护中')).toBeVisible()
  await expect(radio(page, '月')).toHaveAttribute('aria-checked', 'true')
  // Read once, without retrying. That is enough because the message has already appeared, so the
  // refusal has reached the page by now.
  expect(await row(page, '猎德').innerText()).toBe(ofMonth)

  // Just one call was ordered to fail, so the same tap gets through this time.
  await radio(page, '年').click()
  await expect(page.getByText(/\d{4}年平均值/)).toBeVisible()
})

test('one plant is reached by its two names; the chart shows what was chosen last', async ({ page }) => {
  await signIn(page, 'dakazuzhang')
  await page.getByRole('button', { name: '污水系统监测', exact: true }).click()
  await row(page, '均禾').click()
  await expect(page.getByRole('heading', { name: '均禾系统运行情况' })).toBeVisible()
  const history = page.getByRole('region', { name: '历史数据' })
  const values = history.getByRole('table', { name: '监测值' })
  await expect(values).toBeVisible()

  // The first answer comes after the second.
  orderTrouble({ path: readings, calls: 1, delay: 1500 })
  // The wait starts before the choices are made, because waitForResponse sees only what arrives
  // after it was called.
  const late = page.waitForResponse((response) => response.url().includes('_Z20'))
  await choose(history, '监测项', 'COD')
  await choose(history, '监测项', 'pH')
  const chart = history.getByRole('img', { name: /pH历史曲线/ })
  await expect(chart).toContainText('pH')
  // COD was asked for first and is held for 1.5 seconds, so its answer lands while pH is on the
  // screen. Once the body is in, the page gets 300 ms to draw it. Without that pause the last
  // check could pass before a wrong redraw had happened.
  await (await late).finished()
  await page.waitForTimeout(300)
  await expect(chart).toContainText('pH')

  // Checked in under the one name, the plant is done under the other too.
  await page.getByRole('button', { name: '打卡', exact: true }).click()
  await page.getByRole('button', { name: '确认提交' }).click()
  await expect(page.getByRole('button', { name: '已打卡' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await row(page, '猎德').click()
  await expect(page.getByRole('button', { name: '打卡', exact: true })).toBeVisible()
  // Each plant under its own day, although another one reports late.
  const { date } = plantDays('2000-01-01', dayText(), [1]).sort((a, b) => (a.date < b.date ? 1 : -1))[0]!
  await expect(page.getByRole('region', { name: '水质人工抽样' })).toContainText(`更新日期：${date}`)
  // Changing the hash moves within the loaded app without a reload. The check-in was made from the
  // row 均禾, and it has to show here under 石井污.
  await page.evaluate(() => (location.hash = '#/sewageSystemMonitoring/detail?sewageName=石井污&isPump=false'))
  await expect(page.getByRole('heading', { name: '石井污系统运行情况' })).toBeVisible()
  await expect(page.getByRole('button', { name: '已打卡' })).toBeVisible()
})

test('the gauges in the sewers are charted with their levels, and three days one above the other', async ({ page }) => {
  // The session token goes in the address, so this page is reached without the sign-in form.
  await page.goto(`/sandbox/widgets/index.html?token=${startSession(findAccount('chenjing')!)}`)
  await page.getByRole('button', { name: '猎德系统' }).click()
  await page.getByRole('radio', { name: '管网', exact: true }).click()
  const points = page.getByRole('table', { name: '考核点实时监测' })
  // A depth of three hours ago says nothing about now, and only the company's own points are sampled.
  await expect(points.getByRole('row', { name: /^猎德\d号井/ })).toHaveText(/^猎德\d号井\s*—\s*-\s*-$/)
  await expect(points.getByRole('row', { name: /^滨江2号井/ })).toHaveText(/^滨江2号井(\s*\d+(\.\d+)?){3}$/)
  const history = page.getByRole('region', { name: '历史数据' }).last()
  await choose(history, '监测点', '滨江1号井')
  const chart = history.getByRole('img', { name: /历史曲线/ })
  await expect(chart).toContainText('控制水深2.1')
  await choose(history, '监测项', '水深三天对比')
  await expect(chart).toContainText('2.5 地面')
  // Asked only after the ground level is drawn. Earlier, the missing word would say nothing about
  // the new chart.
  await expect(chart).not.toContainText('控制')
})

test('what flowed into the plants is compared over the years, beside their operation', async ({ page }) => {
  await signIn(page, 'chenjing')
  orderTrouble({ path: '/iot/sewageIndicator/getSewageIndicator', calls: 1, delay: 1500 })
  // The limits are still on their way when the month is chosen, and their late arrival must not
  // undo that choice. The last line of the test checks it.
  const limits = page.waitForResponse(/getSewageIndicator/)
  await page.evaluate(() => (location.hash = '#/influentDetection'))
  await radio(page, '月').click()
  await expect(page.getByText(/年\d+月平均值/)).toBeVisible()
  await (await limits).finished()

  await page.getByRole('button', { name: '查询' }).click()
  await expect(page.getByText('请选择厂区').last()).toBeVisible()
  // Last year is over whenever the test runs, so all four of its quarters can be counted: four
  // rows and the heading make the five expected below.
  const lastYear = new Date().getFullYear() - 1
  await chooseSeveral(page, '请选择厂区', '均禾', '猎德')
  await chooseSeveral(page, '请选择年份', `${lastYear}年`)
  await chooseSeveral(page, '选择统计内容', 'COD', '雨量')
  await choose(page, '雨量统计类型', '东涌雨量站')
  await page.getByRole('radio', { name: '按季度' }).click()
  await page.getByRole('button', { name: '查询' }).click()
  const figures = page.getByRole('table', { name: `均禾${lastYear}年` })
  await page
    .getByRole('region', { name: /进水统计/ })
    .getByRole('radio', { name: '均禾' })
    .click()
  await expect(figures.getByRole('row')).toHaveCount(5)
  await expect(figures.getByRole('row', { name: `${lastYear}年1季度` })).toHaveText(/季度\s*\d+\.\d\d\s*\d+\.\d$/)

  // Coming back finds all as it was left.
  await page.getByRole('button', { name: '返回' }).click()
  await page.evaluate(() => (location.hash = '#/influentDetection'))
  await expect(figures).toBeVisible()
  await expect(radio(page, '月')).toHaveAttribute('aria-checked', 'true')
})

test('staff check in at the pump stations that are monitored', async ({ page, phone }) => {
  await phone.answers({ position: { answer: 'silent' } })
  await signIn(page, 'dakayuan')
  await page.evaluate(() => (location.hash = '#/sewageSystemMonitoring/detail?sewageName=猎德&isPump=true'))
  // At once: the tap must not reach the plant's dialog.
  const punch = page.getByRole('button', { name: '打卡', exact: true })
  // Waits for the page's frame alone and not for its data, so that the tap comes as early as it
  // can.
  await page.locator('.systemPage').waitFor()
  await punch.click()
  const stations = page.getByRole('table', { name: '打卡情况' })
  await expect(stations).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(stations.getByRole('row', { name: /^3号/ })).toContainText('待接入')

  await page.getByRole('button', { name: '猎德1号泵站异常' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('radio', { name: '设备监测问题' }).click()
  await dialog.getByPlaceholder('请描述异常详情').fill('水位计无读数')
  await dialog.getByRole('button', { name: '确认提交' }).click()
  await expect(stations.getByRole('row', { name: /^1号/ })).toHaveText(/异常$/)
  // Once a fault is reported for station 1, it can no longer be reported as normal.
  await expect(page.getByRole('button', { name: '猎德1号泵站正常' })).toHaveCount(0)
  await page.getByRole('button', { name: '猎德2号泵站正常' }).click()
  await dialog.getByRole('button', { name: '确认提交' }).click()
  await expect(stations.getByRole('row', { name: /^2号/ })).toHaveText(/正常$/)
  await punch.click()
  await expect(page.getByRole('table', { name: '实时监测' }).getByRole('row', { name: /^1号/ })).toContainText('(3.80)')

  // The map calls it by the same name, whatever its device is called.
  await page.goBack()
  await openModule(page, '监测检测')
  await punch.click({ timeout: 20_000 })
  await page.getByRole('button', { name: '泵站', exact: true }).click()
  const point = dialog.getByRole('listitem').filter({ hasText: '猎德2号泵站' })
  // A plain string must equal the whole text, so the state has to follow the name with nothing in
  // between or after.
  await expect(point).toHaveText('猎德2号泵站正常')
  await expect(point.getByRole('button')).toHaveCount(1)
})
