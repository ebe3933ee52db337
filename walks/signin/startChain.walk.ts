/*
 * Tests what the app does between opening and being ready for a sign-in: the content update, the
 * phone's rights, the VPN, the contact with the back end and last the image code. Each test first
 * tells the simulated phone how to answer, then opens the page and moves the halted clock by hand,
 * waiting for something visible before it lets more time pass. What the app reported on the way is
 * read from the log the sandbox keeps.
 */
import type { Page } from '@playwright/test'
import manifest from '../../package.json' with { type: 'json' }
import { findAccount } from '../../sandbox/accounts'
import { systemLog } from '../../sandbox/services/signin/start'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { smsDialog } from '../support/signIn'

/** What the sign-in needs last of all: once it is there, so is everything else. */
const codePicture = (page: Page) => page.getByRole('img', { name: '图形码' })

// Time stands still but for what a walk lets pass, so that a slow machine misses no step.
test.beforeEach(({ page }) => page.clock.pauseAt(new Date().setHours(10, 1, 0, 0)))

async function openApp(page: Page) {
  await page.goto('/')
  await page.getByPlaceholder('请输入账户').waitFor()
  // With the clock halted, timers set while loading would not go off; this second sets the start
  // in motion.
  await page.clock.runFor(1000)
}

/** The ring shows for a moment how the content update ended. */
async function passUpdate(page: Page) {
  // The ring has to be there before time moves on. Otherwise the 1600 milliseconds could pass
  // before its timer is set, and it would stay for good.
  await expect(page.getByRole('progressbar')).toBeVisible()
  await page.clock.runFor(1600)
}

const logged = (funName: string) => systemLog.value.filter((record) => record.funName === funName)

test('a fresh phone asks for its rights, starts the VPN once, and is ready after a restart', async ({
  page,
  phone,
}) => {
  await phone.answers({
    permissions: { WRITE_EXTERNAL_STORAGE: 'ask', ACCESS_COARSE_LOCATION: 'ask', ACCESS_FINE_LOCATION: 'ask' },
  })
  await openApp(page)
  await passUpdate(page)
  // The rights are asked for one after another in this order, and each question waits for its
  // answer.
  for (const right of ['照片和文件', '大致位置', '精确位置']) {
    await expect(page.getByText(right)).toBeVisible()
    await page.getByRole('button', { name: '允许' }).click()
  }
  await expect(page.getByText('VPN初始化成功，请退出APP后重新进入')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/closed/)
  // The first run ends with the VPN set up but without a test of the back end; that comes after
  // the restart.
  expect(logged('测试后台能否连通')).toEqual([])

  // Opening the page again plays the restart. The rights granted before are kept, so no question
  // is answered this time.
  await openApp(page)
  await passUpdate(page)
  await expect(codePicture(page)).toBeVisible()
  // The list is compared in length too, so the back end must have been tested exactly once.
  expect(logged('测试后台能否连通')).toMatchObject([
    { clientOS: 'Android手机', clientVersion: `Android-${manifest.versionAndroid}` },
  ])
})

test('whose version is up to date signs in without an update, from the keyboard alone', async ({ page, phone }) => {
  await phone.used()
  // An update would get no answer and hang, so reaching the image code proves that none was asked
  // for.
  await phone.answers({ contentUpdate: { answer: 'silent' } })
  // Runs before the page's own scripts, so the name is already stored when the app looks for it.
  await page.addInitScript(() => localStorage.setItem('zelkUserName', 'liwei'))
  // The account must carry the version of this very package to count as up to date.
  findAccount('liwei')!.version = manifest.versionAndroid
  await openApp(page)
  await expect(codePicture(page)).toBeVisible()
  await expect(page.getByPlaceholder('请输入账户')).toHaveValue('liwei')
  await page.getByPlaceholder('请输入账户').press('Enter')
  // Typed to wherever the focus is, not to a named field. It works only if Enter has moved the
  // focus to the password, and later to the image code.
  await page.keyboard.type('Velmora2024')
  await page.keyboard.press('Enter')
  await page.keyboard.type('0000')
  await page.keyboard.press('Enter')
  await expect(smsDialog(page)).toBeVisible()
})

test('a refused right stops the start, and the button says what is missing', async ({ page, phone }) => {
  await phone.used()
  await phone.answers({ permissions: { ACCESS_FINE_LOCATION: 'refuse' } })
  await openApp(page)
  await passUpdate(page)
  await page.getByPlaceholder('请输入账户').fill('liwei')
  await page.getByPlaceholder('请输入密码').fill('Velmora2024')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page.getByText('请确认所有手机权限配置均已完成.')).toBeVisible()
})

/** Each failure is told for three seconds before the next attempt. */
async function passVpnFailures(page: Page, { planned, passed }: { planned: number; passed: number }) {
  // The simulated phone keeps its remaining failures in the page's storage, which tells the test
  // how far the attempts have got.
  const left = () => page.evaluate(() => JSON.parse(localStorage.getItem('browserPhone')!).vpn.failures as number)
  for (let failure = 1; failure <= passed; failure++) {
    // With four planned and three passed, the values awaited are 3, 2 and 1. Waiting for each ties
    // the clock to an attempt that has really failed.
    await expect.poll(left).toBe(planned - failure)
    // Messages of earlier failures may still be on the screen, so the latest is looked at.
    await expect(page.getByText('VPN连接失败，正在重试\n错误信息:隧道超时').last()).toBeVisible()
    await page.clock.runFor(3000)
  }
}

test('a VPN that fails twice is tried again until it is up', async ({ page, phone }) => {
  await phone.used()
  await phone.answers({ vpn: { failures: 2, text: '隧道超时' } })
  await openApp(page)
  await passUpdate(page)
  await passVpnFailures(page, { planned: 2, passed: 2 })
  await expect(codePicture(page)).toBeVisible()
})

test('a VPN that fails four times leaves no way but out', async ({ page, phone }) => {
  await phone.used()
  await phone.answers({ vpn: { failures: 4, text: '隧道超时' } })
  await openApp(page)
  await passUpdate(page)
  // Three failures are followed by a retry. The fourth is final and is told by the alert below, so
  // it is not passed here.
  await passVpnFailures(page, { planned: 4, passed: 3 })
  await expect(page.getByRole('alert')).toHaveText('无法连接VPN，请检查您的网络连接并退出重试\n错误信息:隧道超时')
  // Ten seconds are far more than the three a retry takes, so the alert is shown to stay and not
  // to give way to another attempt.
  await page.clock.runFor(10_000)
  await expect(page.getByRole('alert')).toBeVisible()
})

test('a back end that does not answer is told in words that hold no address', async ({ page, phone }) => {
  await phone.used()
  orderTrouble({ path: '/tolmar/systemLog/saveSystemLogCustom2', calls: 1, status: 502 })
  await openApp(page)
  await passUpdate(page)
  const reason = page.getByText('网络连接故障\n错误信息：')
  await expect(reason).toBeVisible()
  await expect(reason).not.toContainText('srv')
})

test('an update that never answers is given up after ninety seconds, and may be tried again', async ({
  page,
  phone,
}) => {
  await phone.used()
  await phone.answers({ contentUpdate: { answer: 'silent' } })
  await openApp(page)
  // With the second from openApp this makes 60.4 seconds, and the ring stands at 98%, short of
  // claiming an end.
  await page.clock.runFor(59_400)
  await expect(page.getByRole('progressbar')).toHaveText('98%')
  // Brings the wait to 92.2 seconds, past the limit of ninety. The 1600 milliseconds after it are
  // for the ring to show the outcome.
  await page.clock.runFor(31_800)
  await page.clock.runFor(1600)
  await expect(page.getByText('检测到您的网速较慢，建议您再试一次，或退出后重启app')).toBeVisible()
  expect(logged('APP版本更新错误')).toMatchObject([{ clientBrowser: '用户下载等待时间超过90秒' }])

  // Takes the silent answer away from the simulated phone, so that the second attempt finds an
  // update that replies.
  await page.evaluate(() => localStorage.setItem('browserPhone', '{}'))
  await page.getByRole('button', { name: '再试一次' }).click()
  await passUpdate(page)
  await expect(page.getByText('您已更新到最新版本')).toBeVisible()
  await expect(codePicture(page)).toBeVisible()
})

test('a content update that fails says why, and the way out closes the app', async ({ page, phone }) => {
  await phone.answers({ contentUpdate: { answer: 'error', code: -7 } })
  await openApp(page)
  await passUpdate(page)
  const dialog = page.getByRole('alertdialog', { name: '下载更新包失败' })
  await expect(dialog).toContainText('[错误代码:-7]\n建议您再试一次，或退出后重启app')
  await dialog.getByRole('button', { name: '退出' }).click()
  await expect(page).toHaveURL(/closed/)
})

test('an app too old to update itself can only be left', async ({ page, phone }) => {
  await phone.answers({ contentUpdate: { missing: true } })
  await openApp(page)
  const dialog = page.getByRole('alertdialog', { name: '提示' })
  await expect(dialog).toContainText('版本过旧，请联系管理员获取最新的安装包')
  // One button and no second: trying again is not offered here, unlike after a failed download.
  await expect(dialog.getByRole('button')).toHaveText(['退出'])
})

test('an iPhone needs no VPN, and is led to the store for a newer app', async ({ page, phone }) => {
  // VPN and rights are missing altogether, not just refused, so the start has to manage without
  // asking for them.
  await phone.answers({ device: { platform: 'iOS' }, vpn: { missing: true }, permissions: { missing: true } })
  await page.route('**/appStore/lookup?*', (route) => route.fulfill({ json: { results: [{ version: 'v9.0.0' }] } }))
  await openApp(page)
  await expect(page.getByText('检测到新版本，请前往更新')).toBeVisible()
  // The image code appears while the notice is still open, so a newer version in the store does
  // not hold up the start.
  await expect(codePicture(page)).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/appStore\/app/)
  expect(logged('测试后台能否连通')).toEqual([])
})
