/*
 * Walks through the daily check-in of gauges and plants in a real page, against a sandbox that
 * stores the check-ins. The first walk reports one gauge as faulty and the next as normal, then
 * signs in with another account to read the results in the log. The second checks in a plant, lets
 * the same account be quicker elsewhere, and moves on to the next day. Steps build on each other:
 * what is stored early in a walk is what its later tables and labels are compared with.
 */
import type { Page } from '@playwright/test'
import { dayText, setClock } from '../../sandbox/clock'
import { orderTrouble } from '../../sandbox/trouble'
import { picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { button } from '../support/locators'
import { leadsToMap, openModule } from '../support/mapPage'
import { enter, ready, signIn } from '../support/signIn'

test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'silent' } }))

const dialog = (page: Page) => page.getByRole('dialog')

/**
 * The name goes into the search field first and then filters the list items, so the click does not
 * depend on how fast the list shrinks. The search field must be on the screen, and exactly one
 * button may match, because Playwright refuses a click on several.
 */
async function openStation(page: Page, name: string) {
  await page.getByLabel('搜索测站').fill(name)
  await page
    .getByRole('list', { name: '测站' })
    .getByRole('listitem')
    .filter({ hasText: name })
    .getByRole('button')
    .click()
}

test('a gauge is checked once a day, and its fault is not told of the next one', async ({ page }) => {
  test.slow()
  await signIn(page, 'dakayuan')
  await openModule(page, '设备列表')

  await openStation(page, '滨江2号井')
  await button(page, '打卡').click()
  await dialog(page).getByRole('switch').click()
  // With the switch turned to a fault and nothing described, the submission has to be refused; the
  // form stays open for the text that follows.
  await button(page, '确认提交').click()
  await expect(page.getByText('请输入异常描述')).toBeVisible()
  await page.getByPlaceholder('请描述异常详情').fill('探头 A&B 脱落')
  await page.getByRole('radio', { name: '设备监测问题' }).click()
  // It is stored, and the answer does not come.
  orderTrouble({ path: '/vrek/dailyPerformCheck/userDailyPerformCheck', calls: 1, lost: true })
  // Only the first call loses its answer, so the question about a work order has to appear even
  // though the page was never told that the check-in was stored.
  await button(page, '确认提交').click()
  await expect(page.getByText('该监测点存在异常，是否上报工单至运维单位排查')).toBeVisible()
  await button(page, '开始上报').click()
  await expect(page.getByRole('heading', { name: '滨江2号井' })).toBeVisible()
  await expect(page).toHaveURL(/#\/order\/orderList\?/)
  // One step back leads from the orders to the station, where the button must now say that the
  // check-in is done. The second step back, further down, returns to the list, which the next
  // search needs.
  await page.goBack()
  await button(page, '已打卡').click()
  await expect(page.getByText('此点位已打卡')).toBeVisible()
  await page.goBack()

  await openStation(page, '大坦沙7号井')
  await button(page, '打卡').click()
  await dialog(page).getByRole('switch').click()
  // The form of the second gauge must start blank. A choice or a text carried over from the first
  // would be filed under the wrong gauge.
  await expect(page.getByRole('dialog').getByRole('radio', { checked: true })).toHaveCount(0)
  await expect(page.getByPlaceholder('请描述异常详情')).toHaveValue('')
  // Turning the switch back makes this an ordinary check-in, which goes through without a
  // description.
  await dialog(page).getByRole('switch').click()
  await button(page, '确认提交').click()
  await expect(button(page, '已打卡')).toBeVisible()

  // The log belongs to those who lead, whatever address somebody types.
  await page.evaluate(() => void (location.hash = '/punchCardLog'))
  await expect(page.getByText('只有打卡负责人可以查看打卡日志')).toBeVisible()
  await expect(page.getByRole('table')).toHaveCount(0)

  await page.reload()
  await ready(page)
  await enter(page, 'dakazuzhang')
  await button(page, '打卡日志').click()
  const log = (name: string) => page.getByRole('table', { name }).getByRole('row')
  // The cells of a row are compared as one run of text, so this single string also pins down the
  // order of the columns.
  await expect(log('异常点').filter({ hasText: '滨江2号井' })).toContainText(
    '罗敏液位计滨江2号井设备监测问题探头 A&B 脱落',
  )
  await page.getByRole('tab', { name: '正常点' }).click()
  await expect(log('正常点').filter({ hasText: '大坦沙7号井' })).toContainText(dayText())
  await page.getByRole('tab', { name: '缺卡点' }).click()
  // This gauge was never checked in, so it is missing for today. The faulty one is not: a check-in
  // that reports a fault counts as done.
  await expect(log('缺卡点').filter({ hasText: '滨江1号井' })).toHaveCount(1)
  await expect(log('缺卡点').filter({ hasText: '滨江2号井' })).toHaveCount(0)
  await picker(page, '时间区间').click()
  // An end in 2020 lies before the start that the picker already holds, so the range has to be
  // refused.
  await page.getByLabel('结束时间').fill('2020-01-01')
  await button(page, '确定').click()
  await expect(page.getByText('开始时间不能小于结束时间')).toBeVisible()
})

test('a point is done for the day, on every phone, and due again after midnight', async ({ page }) => {
  test.slow()
  await signIn(page, 'dakayuan')
  await openModule(page, '监测检测')
  await button(page, '打卡').click({ timeout: 20_000 })
  const plant = dialog(page).getByRole('listitem').filter({ hasText: '石井污' })
  // Used once on each day. Before it, the button for the normal state must be on offer; after it,
  // the plant's line holds just that state and a single button, so nothing is left to choose.
  const checkIn = async () => {
    await button(page, '石井污正常').click()
    await button(page, '确认提交').click()
    await expect(plant).toHaveText('石井污正常')
    await expect(plant.getByRole('button')).toHaveCount(1)
  }
  await button(page, '净水厂').click()
  await leadsToMap(page, () => button(plant, '石井污').click())
  await button(page, '打卡').click()
  await button(page, '净水厂').click()
  await checkIn()

  // Another phone of the same person was quicker.
  const { token } = await (await page.request.post('/desk/api/session', { data: { loginName: 'dakayuan' } })).json()
  const punch = { checkPoint: '猎德', checkType: '净水厂', checkStatus: '正常', token }
  // This request goes past the page, whose list still offers the point. The submission below
  // therefore meets a check-in the page knows nothing of, and must end in a message and a list
  // without that choice.
  await page.request.get('/srv/vrek/dailyPerformCheck/userDailyPerformCheck', { params: punch })
  await button(page, '猎德正常').click()
  await button(page, '确认提交').click()
  await expect(page.getByText('该点位今日已打卡')).toBeVisible()
  await button(page, '关闭').last().click()
  await expect(button(page, '猎德正常')).toHaveCount(0)

  const tomorrow = dayText(Date.now() + 86_400_000)
  // The sandbox and the browser have separate clocks, and both must pass midnight or they would
  // disagree about the day. The written offset +08:00 fixes the browser's moment whatever time
  // zone the machine is in.
  setClock(`${tomorrow} 00:05`)
  await page.clock.setSystemTime(new Date(`${tomorrow}T00:05:00+08:00`))
  await page.mouse.click(5, 400)
  await button(page, '净水厂').click()
  await checkIn()
})
