/*
 * Browser tests of the sign-in itself: wrong entries, the SMS code asked of a new phone, forced
 * password changes, and sessions that end. Each test opens the app on a phone prepared beforehand,
 * signs in through the shared helpers and takes the navigation of the home as the sign that
 * somebody is in. Failures are ordered in the sandbox or put in the way of a request with
 * page.route, in both cases before the action that should meet them. Several tests sign in twice,
 * because what the phone remembers from the first time is what they examine.
 */
import type { Page } from '@playwright/test'
import { endSessions } from '../../sandbox/sessions'
import { sentSms } from '../../sandbox/sms'
import { orderTrouble, troubleSettings } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import {
  account,
  backToSignIn,
  enter,
  imageCode,
  password,
  ready,
  smsDialog,
  submit,
  typeSmsCode,
} from '../support/signIn'

/**
 * Used both as the end of a route pattern and as a piece of text to find in request addresses, so
 * it has to stay a plain path.
 */
const loginPath = '/vrek/login/loginValidNew3'

const home = (page: Page) => page.getByRole('navigation', { name: '功能' })

/** Waits until somebody can sign in, on a phone that was used before. */
async function openApp(page: Page) {
  await page.goto('/')
  await ready(page)
}

// Runs before the test opens the page, so the app finds the phone's state when it loads. The
// promise is returned for Playwright to wait on.
test.beforeEach(({ phone }) => phone.used())

test('what is wrong is said, and another image code is there to try again', async ({ page }) => {
  await openApp(page)
  const picture = page.getByRole('img', { name: '图形码' })
  // Kept from before the refused attempt, to show afterwards that the picture was really replaced
  // and not just the field emptied.
  const first = await picture.getAttribute('src')
  await submit(page, 'liwei', 'Velmora2024', '1')
  await expect(page.getByText('验证码错误或已过期，请重新输入')).toBeVisible()
  await expect(imageCode(page)).toHaveValue('')
  await expect(picture).not.toHaveAttribute('src', first!)

  // Differs from the right password in the case of its first letter alone, so this also shows that
  // case counts.
  await submit(page, 'liwei', 'velmora2024')
  await expect(page.getByText('用户名或密码错误')).toBeVisible()

  const gatewayPage = { status: 502, contentType: 'text/html', body: '<h1>Bad Gateway</h1>' }
  // Answers one request and then steps aside, so the next attempt reaches the sandbox again. The
  // body is HTML, not JSON, and the message has to be made from the status.
  await page.route(`**${loginPath}`, (route) => route.fulfill(gatewayPage), { times: 1 })
  await submit(page, 'liwei')
  await expect(page.getByText('登录失败，请稍后再试（状态码：502）')).toBeVisible()

  await submit(page, 'liwei')
  await expect(smsDialog(page)).toBeVisible()
})

test('a new phone asks for a code by SMS, once', async ({ page }) => {
  await openApp(page)
  let attempts = 0
  // Adds 1 for a sign-in request and 0 for others. It has to listen before the button is clicked.
  page.on('request', (request) => (attempts += Number(request.url().includes(loginPath))))
  await account(page).fill('liwei')
  await password(page).fill('Velmora2024')
  await imageCode(page).fill('0000')
  // Two taps faster than the screen can answer.
  await page.getByRole('button', { name: '登录', exact: true }).evaluate((button: HTMLButtonElement) => {
    // Both clicks happen inside one call in the page, so no answer can come between them. Two
    // clicks by Playwright would each wait for the button to be ready, and would not test this.
    button.click()
    button.click()
  })
  await expect(smsDialog(page)).toContainText('已发送至您的手机 13800000002')
  // Counted after the dialog is there, when the sign-in has been answered; counted earlier, a
  // second request could be missed.
  expect(attempts).toBe(1)

  await typeSmsCode(page, '1')
  await expect(page.getByText('验证码错误！')).toBeVisible()
  await expect(home(page)).toBeHidden()
  await typeSmsCode(page)
  await expect(home(page)).toBeVisible()

  await page.reload()
  await ready(page)
  // Name and password come back by themselves after the reload, so the image code is all that is
  // typed.
  await expect(account(page)).toHaveValue('liwei')
  await expect(password(page)).toHaveValue('Velmora2024')
  await imageCode(page).fill('0000')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(home(page)).toBeVisible()
  // Two sign-ins, one SMS: the second was let in without a code because the phone was known by
  // then.
  expect(sentSms.value).toHaveLength(1)
})

test('a password alone leads no notices to a new phone', async ({ page }) => {
  // A set, because a step may be seen several times and only its having happened matters. The
  // order of arrival is not tested either, hence the sorting below.
  const steps = new Set<string>()
  page.on('console', (line) => line.text().includes('设置推送别名') && steps.add('alias'))
  page.on('request', (request) => request.url().includes('loginGetByPush') && steps.add('undelivered'))
  await openApp(page)
  await submit(page, 'liwei')
  await expect(smsDialog(page)).toBeVisible()
  // Gives timers ten seconds to go off while the code is still owed, so that a step taken too
  // early would be caught.
  await page.clock.runFor(10_000)
  await typeSmsCode(page, '1')
  await expect(page.getByText('验证码错误！')).toBeVisible()
  expect([...steps]).toEqual([])

  await typeSmsCode(page)
  await expect(home(page)).toBeVisible()
  await expect(async () => {
    // Each try lets five more seconds of page time pass, until both steps have been seen.
    await page.clock.runFor(5000)
    expect([...steps].sort()).toEqual(['alias', 'undelivered'])
  }).toPass()
})

test('an SMS that did not go out can be asked for again at once, a later one after half a minute', async ({ page }) => {
  await openApp(page)
  orderTrouble({ path: '/vrek/pipeUserManager/sendSmsCheckCode2', calls: 1, status: 500 })
  await submit(page, 'liwei')
  await expect(page.getByText('获取验证码失败！请退出重试')).toBeVisible()
  await expect(smsDialog(page)).not.toContainText('已发送')

  const refresh = smsDialog(page).getByRole('button', { name: '刷新验证码' })
  // No time is let pass before this click: after a failed sending the button must not be waiting
  // out its half minute.
  await refresh.click()
  await expect(smsDialog(page)).toContainText('已发送至您的手机')
  await expect(refresh).toBeDisabled()
  await page.clock.runFor(30_000)
  await refresh.click()
  await expect(refresh).toHaveText('30秒后可刷新验证码')
  // Three were asked for, but the first failed and was not sent, which leaves two.
  expect(sentSms.value).toHaveLength(2)
})

test('a weak password has to be changed, and the new one holds', async ({ page }) => {
  await openApp(page)
  await submit(page, 'ruomima', '12345678')
  await page.getByRole('alertdialog', { name: '修改密码提示' }).getByRole('button', { name: '修改' }).click()

  const dialog = page.getByRole('dialog', { name: '修改密码' })
  // With one argument the two fields agree; a second one makes them differ.
  const change = async (next: string, repeated = next) => {
    await dialog.getByLabel('新的密码').fill(next)
    await dialog.getByLabel('确认密码').fill(repeated)
    await dialog.getByRole('button', { name: '确认修改' }).click()
  }
  await change('Paishui2024', 'Paishui2025')
  await expect(page.getByText('您两次输入密码不一致，请确认后重新输入')).toBeVisible()
  // Ps2024 mixes three kinds of characters but has six of them, fewer than the eight required.
  await change('Ps2024')
  await expect(page.getByText('您输入的密码过于简单，请输入8位或以上的密码')).toBeVisible()
  // Long enough with eleven characters, but lower case and digits are two kinds. The capital in
  // the next attempt makes the third.
  await change('paishui2024')
  await expect(page.getByText('密码至少需要大、小写字母、特殊字符、数字任意三类组合')).toBeVisible()
  await change('Paishui2024')
  await expect(page.getByText('您的密码修改成功')).toBeVisible()
  // Changing the password does not replace the SMS code: the home opens after both.
  await typeSmsCode(page)
  await expect(home(page)).toBeVisible()

  await page.reload()
  await ready(page)
  // The password remembered on the phone must follow the change, or the user would be offered the
  // old one.
  await expect(password(page)).toHaveValue('Paishui2024')
  await submit(page, 'ruomima', '12345678')
  await expect(page.getByText('用户名或密码错误')).toBeVisible()
  await submit(page, 'ruomima', 'Paishui2024')
  await expect(home(page)).toBeVisible()
})

test('who does not know whether his password was changed signs in with the new one', async ({ page }) => {
  await openApp(page)
  await submit(page, 'ruomima', '12345678')
  await page.getByRole('alertdialog', { name: '修改密码提示' }).getByRole('button', { name: '修改' }).click()
  const dialog = page.getByRole('dialog', { name: '修改密码' })
  await dialog.getByLabel('新的密码').fill('Paishui2024')
  await dialog.getByLabel('确认密码').fill('Paishui2024')
  // The change is carried out but its answer does not arrive, so the page cannot tell which
  // password holds now.
  orderTrouble({ path: '/tolmar/sysUser/modifyPassword', calls: 1, lost: true })
  await dialog.getByRole('button', { name: '确认修改' }).click()
  await page.getByRole('alertdialog').filter({ hasText: '请先试新密码' }).getByRole('button').click()
  await expect(dialog).toBeHidden()
  await expect(password(page)).toHaveValue('Paishui2024')
  // The field has to be usable again before the code is typed for the new attempt.
  await expect(imageCode(page)).toBeEnabled()
  await imageCode(page).fill('0000')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await typeSmsCode(page)
  await expect(home(page)).toBeVisible()
})

test('an account without a phone number stays outside', async ({ page }) => {
  await openApp(page)
  await submit(page, 'wuhaoma')
  await expect(page.getByText('该账户没有设置手机号码，无法接收验证码！')).toBeVisible()
  // Tries to get round the sign-in by naming the home in the address; without a session it must
  // lead back.
  await page.evaluate(() => (location.hash = '#/appHome'))
  await expect(page).toHaveURL(/#\/appLogin$/)
  await expect(home(page)).toBeHidden()
})

test('the next account finds nothing of the last one', async ({ page }) => {
  await openApp(page)
  await enter(page, 'chenjing')
  await expect(home(page)).toContainText('应急调度')
  // A mark left in the storage of this tab. It would outlive a reload, so its absence at the end
  // shows that the app cleared it between the accounts.
  await page.evaluate(() => sessionStorage.setItem('note', 'of 陈静'))

  await backToSignIn(page)
  // The code of the morning no longer holds.
  await expect(imageCode(page)).toHaveValue('')
  await submit(page, 'waibao')
  await expect(smsDialog(page).getByLabel('短信验证码')).toHaveValue('')
  await expect(smsDialog(page)).toContainText('13800000003')
  await typeSmsCode(page)
  // The notice is accepted by each user anew.
  await page.getByRole('button', { name: '同意' }).click()
  // A list of texts checks number and order as well, so a button left over from the last account
  // would fail here.
  await expect(home(page).getByRole('button')).toHaveText(['安全生产', '清疏管理'])
  expect(await page.evaluate(() => sessionStorage.getItem('note'))).toBeNull()
})

for (const status of [200, 401]) {
  // The status stands in the title because each test in a file needs a title of its own.
  test(`an ended session leads back to the sign-in, once (told with HTTP ${status})`, async ({ page }) => {
    await openApp(page)
    await enter(page, 'liwei')
    await expect(home(page)).toBeVisible()

    // Set after the sign-in, so that it bears on what follows the end of the session.
    troubleSettings.value.expiredStatus = status
    endSessions()
    // Jumps half an hour ahead, firing each due timer at most once, which is enough for the page
    // to notice the ended session.
    await page.clock.fastForward('30:00')
    const ended = page.getByRole('alertdialog', { name: '登录已过期' })
    await expect(ended).toContainText('您的登录已过期或有其他设备正在登录，请重新登录。')
    await ended.getByRole('button', { name: '知道了' }).click()

    await ready(page)
    await expect(page).toHaveURL(/#\/appLogin$/)
    // Several requests may learn of the ended session. One dialog was closed, and no second may be
    // standing behind it.
    await expect(page.getByRole('alertdialog')).toHaveCount(0)
    await submit(page, 'liwei')
    await expect(home(page)).toBeVisible()
  })
}

test('a session that cannot be refreshed asks for a new sign-in', async ({ page }) => {
  await openApp(page)
  await enter(page, 'liwei')
  await expect(home(page)).toBeVisible()

  // The request breaks off without an answer, while the session itself is not ended in the
  // sandbox. This is why another dialog is expected than in the tests above.
  await page.route('**/login/updateToken', (route) => route.abort())
  await page.clock.fastForward('30:00')
  const asked = page.getByRole('alertdialog', { name: '登录过期提示' })
  await expect(asked).toContainText('您的登录已过期，请重新登录,谢谢')
  await asked.getByRole('button', { name: '确定' }).click()
  await expect(account(page)).toBeVisible()
  await expect(page.getByText('是否退出app?')).toBeHidden()
  await submit(page, 'liwei')
  await expect(home(page)).toBeVisible()

  // The code has been used up: who steps back finds another one.
  await backToSignIn(page)
  await expect(imageCode(page)).toHaveValue('')
})
