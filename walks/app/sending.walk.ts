/*
 * Checks that a form is sent once and keeps its input when nobody can say whether it was stored.
 * Each entry of the table has its own account and opens a form, handing back a field still to fill
 * and the button that sends. The shared test holds the request in the browser, presses Enter and
 * goes back meanwhile, then lets it through to a server whose answer is lost, and expects the
 * notice of an unknown result.
 */
import type { Locator, Page } from '@playwright/test'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { button, press } from '../support/locators'
import { choose } from '../support/controls'
import { mapPage, openModule, tapMap, tool } from '../support/mapPage'
import { openScreen } from '../support/openScreen'
import { resultUnknown } from '../support/resultUnknown'
import { signIn } from '../support/signIn'

test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'failed' } }))

const typed = 'Paishui2024'

interface Form {
  account: string
  path: string
  /** Opens the form and fills in what it needs. Answers one more field to type into, and the button that sends. */
  open: (page: Page) => Promise<[field: Locator, submit: Locator]>
  /** It asks once more before it sends. */
  asks?: boolean
}

async function openMap(page: Page) {
  await openModule(page, '管网运行图')
  await expect(tool(page, '定位')).toBeEnabled({ timeout: 20_000 })
}

/**
 * The pattern is tied only to the start of the label, so further text after the station's name
 * does no harm.
 */
async function openStation(page: Page) {
  await openModule(page, '设备列表')
  await page.getByLabel('搜索测站').fill('滨江2号井')
  await page.getByRole('button', { name: /^滨江2号井/ }).click()
}

const forms: Record<string, Form> = {
  'a map note': {
    account: 'chenjing',
    path: '/vrek/pipe2Update/addMarkInChart',
    async open(page) {
      await openMap(page)
      await tool(page, '笔记').click()
      await press(page, '下一步')
      const form = page.getByRole('dialog', { name: '新增标注' })
      await form.getByLabel('问题地址').fill('东门口')
      return [form.getByLabel('其他：'), button(form, '提交')]
    },
  },
  'a doubt about the data': {
    account: 'bianjiyuan',
    path: '/vrek/pipeDataProblemReport/save',
    async open(page) {
      await openMap(page)
      await press(page, '核查')
      await page.getByRole('radio', { name: '50' }).click()
      await press(page, '提交')
      const form = page.getByRole('dialog', { name: '问题描述' })
      await choose(form, '问题类型', '管网数据与现状不符')
      return [form.getByLabel('问题描述'), button(form, '确 定')]
    },
  },
  'the report of an area': {
    account: 'bianjiyuan',
    path: '/vrek/pipeDataProblemReport/save',
    asks: true,
    async open(page) {
      await openMap(page)
      await (await mapPage(page)).evaluate((map) => map.drawReportArea())
      await tapMap(page, { x: 42780, y: 30170 })
      await tapMap(page, { x: 42810, y: 30170 })
      await tapMap(page, { x: 42810, y: 30200 }, 2)
      const form = page.getByRole('dialog', { name: '管网数据问题上报' })
      return [form.getByLabel('上报问题'), button(form, '提交')]
    },
  },
  'a comment': {
    account: 'putong',
    path: '/iot/workOrderComment/v2/save',
    async open(page) {
      await openScreen(page, '/order/orderDetail', { orderData: workOrders.value[0] })
      await press(page, '发表评论')
      return [page.getByLabel('评论内容'), button(page, '评论')]
    },
  },
  'a work log': {
    account: 'yunwei',
    path: '/iot/facilityLog/save',
    async open(page) {
      await openStation(page)
      await page.getByRole('tab', { name: '运维日志' }).click()
      await press(page, '填写日志')
      return [page.getByLabel('问题描述'), button(page, '提交日志')]
    },
  },
  'a check-in': {
    account: 'dakayuan',
    path: '/vrek/dailyPerformCheck/userDailyPerformCheck',
    async open(page) {
      await openStation(page)
      await press(page, '打卡')
      await page.getByRole('dialog').getByRole('switch').click()
      await page.getByRole('radio', { name: '设备监测问题' }).click()
      return [page.getByLabel('异常详情'), button(page, '确认提交')]
    },
  },
  'a new password': {
    account: 'liwei',
    path: '/tolmar/sysUser/modifyPassword',
    async open(page) {
      // The whole block is repeated until the heading shows. The short limit of 500 ms ends a vain
      // wait early, so that the screen is opened again instead.
      await expect(async () => {
        // What is open over the home closes first.
        await openScreen(page, '/personalCenter')
        await expect(page.getByRole('heading', { name: '李伟' })).toBeVisible({ timeout: 500 })
      }).toPass()
      await press(page, '修改密码')
      await page.getByLabel('原密码').fill('Velmora2024')
      // The test later types the same text into 确认密码, so the two entries match.
      await page.getByLabel('新密码').fill(typed)
      return [page.getByLabel('确认密码'), button(page, '确定')]
    },
  },
}

for (const [name, { account, path, open, asks }] of Object.entries(forms)) {
  test(`${name} is sent once in spite of Enter and the back key, and stays when its result is unknown`, async ({
    page,
  }) => {
    await signIn(page, account)
    const [field, submit] = await open(page)
    await field.fill(typed)

    let sent = 0
    let letThrough = () => {}
    const held = new Promise<void>((done) => (letThrough = done))
    // Counts a request before holding it, so a second one would show in sent even while the first
    // still waits. The closing * also covers a query string.
    await page.route(`**${path}*`, async (route) => {
      sent++
      await held
      await route.continue()
    })
    orderTrouble({ path, calls: 1, lost: true })
    // Nobody can tell what became of it.
    orderTrouble({ path: '*', calls: 999, status: 502 })
    await submit.click()
    if (asks) await press(page.getByRole('alertdialog'), '确定')
    // Waits until the request has left, so that Enter and the step back fall into the time of
    // sending.
    await expect.poll(() => sent).toBe(1)
    await page.keyboard.press('Enter')
    // The step back, and the one with which the app takes it back.
    await page.evaluate(
      () =>
        new Promise<void>((done) => {
          // The first hashchange is the step back, the second the app's return to the form. If the
          // app let the form go, the promise would not resolve and the test would time out.
          let steps = 0
          addEventListener('hashchange', () => ++steps === 2 && done())
          history.back()
        }),
    )
    // Held until here, so that both interruptions are over before an answer can arrive.
    letThrough()

    await resultUnknown(page)
    await expect(field).toHaveValue(typed)
    // Checked last, so that a repeat made while the app was finding out the result would count
    // too.
    expect(sent).toBe(1)
  })
}
