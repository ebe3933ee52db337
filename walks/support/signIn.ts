import { expect, type Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { menuOf } from '../../sandbox/menu'
import { sentSms } from '../../sandbox/sms'
import { backlogModules } from '../../src/areas/appHome/backlog'

export const account = (page: Page) => page.getByPlaceholder('请输入账户')
export const password = (page: Page) => page.getByPlaceholder('请输入密码')
export const imageCode = (page: Page) => page.getByPlaceholder('请输入验证码')
export const smsDialog = (page: Page) => page.getByRole('dialog', { name: '请输入登录验证码' })

/** Waits until somebody can sign in. */
export async function ready(page: Page) {
  await account(page).waitFor()
  await expect(async () => {
    await page.clock.runFor(500)
    await expect(imageCode(page)).toBeEnabled({ timeout: 100 })
  }).toPass()
}

export async function submit(page: Page, name: string, secret = 'Velmora2024', code = '0000') {
  await account(page).fill(name)
  await password(page).fill(secret)
  await imageCode(page).fill(code)
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

/** Without a code of one's own it is the one that has just been sent. */
export async function typeSmsCode(page: Page, code?: string) {
  await expect(smsDialog(page)).toContainText('已发送至您的手机')
  await smsDialog(page)
    .getByLabel('短信验证码')
    .fill(code ?? sentSms.value[0]!.code)
  await smsDialog(page).getByRole('button', { name: '确定' }).click()
}

/** What opens by itself over the home of those who have work waiting. */
export const reminder = (page: Page) => page.getByRole('dialog', { name: '待办事项提醒' })

/** Accepts the legal notice, and closes the reminder where there is one. */
export async function passNotices(page: Page, name: string) {
  await page.getByRole('button', { name: '同意' }).click()
  const user = findAccount(name)!
  const reminded = !user.external && menuOf(user).some(({ funUrl }) => backlogModules.includes(funUrl))
  if (reminded) await reminder(page).getByRole('button', { name: '确认' }).click()
}

/** From the form to the home screen, on a phone that the user has not had in hands before. */
export async function enter(page: Page, name: string, secret?: string) {
  await submit(page, name, secret)
  await typeSmsCode(page)
  await passNotices(page, name)
}

/**
 * Opens the app and takes one of the sandbox's accounts to the home screen. Nothing holds it up: the phone
 * was used before, the password is strong and there is a number for the SMS.
 */
export async function signIn(page: Page, name: string) {
  const user = findAccount(name)!
  user.password = 'Velmora2024'
  user.phone ||= '13800000000'
  await page.addInitScript(() => localStorage.setItem('vpnInited', 'true'))
  await page.goto('/')
  await ready(page)
  await enter(page, name)
}

/** From the home screen to the form, in the same running app: what the last user left behind is still there. */
export async function backToSignIn(page: Page) {
  await page.goBack()
  await page.getByRole('button', { name: '取消' }).click()
}
