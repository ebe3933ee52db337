import { expect, type Locator, type Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { pushSockets, readAll } from '../../sandbox/services/appHome/messages'
import { button, title } from '../support/locators'
import { signIn } from '../support/signIn'

export { button } from '../support/locators'

export const isListening = (loginName: string) => pushSockets.listeners().some(({ name }) => name === loginName)

/** A screen that is still loading shows its title and a second arrow over the one before. */
export async function back(page: Page) {
  await expect(button(page, '返回')).toHaveCount(1)
  await button(page, '返回').click()
}

/** Taps a tile of the safe-production home, and waits for the screen of that title. */
export async function openTile(page: Page, name: string, screen = name) {
  await page.getByRole('main').getByRole('button', { name, exact: true }).click()
  await expect(title(page, '安全生产')).toBeHidden()
  await expect(title(page, screen).last()).toBeVisible()
}

/** From the sign-in to the safe-production home with its socket open. All is read, so nothing leads elsewhere. */
export async function enterSafeProduction(page: Page, loginName: string) {
  readAll(findAccount(loginName)!)
  await signIn(page, loginName)
  await button(page, '安全生产').click()
  await expect(page.getByText('暂无未读消息')).toBeVisible()
  await expect.poll(() => isListening(loginName)).toBe(true)
}

export const cards = (page: Page) => page.getByRole('article')
export const card = (page: Page, text: string) => cards(page).filter({ hasText: text })

/** Types into text fields, by their names. */
export async function fill(scope: Page | Locator, fields: Record<string, string>) {
  for (const [name, text] of Object.entries(fields)) await scope.getByRole('textbox', { name, exact: true }).fill(text)
}

/** Steps back until the safe-production home shows, through screens of these titles. */
export async function backHome(page: Page, ...through: string[]) {
  for (const screen of [...through, '安全生产']) {
    await back(page)
    await expect(title(page, screen)).toBeVisible()
  }
}
