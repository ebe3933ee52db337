import { expect, type Locator, type Page } from '@playwright/test'
import { button, region } from '../support/locators'
import { openModule, placeInView, tool } from '../support/mapPage'
import { signIn } from '../support/signIn'

export { button, region } from '../support/locators'

type Scope = Page | Locator

export const input = (scope: Scope, name: string) => scope.getByRole('textbox', { name, exact: true })
export const toggle = (scope: Scope, name: string) => scope.getByRole('switch', { name, exact: true })
export const said = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeVisible()

/** Taps a button of the question that stands over the screen. */
export async function reply(page: Page, name: string) {
  const answer = button(page.getByRole('dialog').or(page.getByRole('alertdialog')), name)
  await answer.click()
  await expect(answer).toBeHidden()
}

export const list = (page: Page) => region(page, '监管列表')
export const detail = (page: Page) => region(page, '监管信息详情')
export const form = (page: Page) => page.getByRole('region', { name: /^(新增|编辑)监管信息$/ })

/** From the home screen to the map of the drainage units. */
export async function openUnitsMap(page: Page) {
  await openModule(page, '排水管理')
  await expect(tool(page, '监管')).toBeVisible({ timeout: 30_000 })
  await expect.poll(() => placeInView(page), { timeout: 30_000 }).toBeDefined()
}

export async function showList(page: Page) {
  await openUnitsMap(page)
  // The map offers to go where the phone is, unless a tool is taken up first.
  await page.addLocatorHandler(page.getByText('是否跳转到当前位置？'), () => reply(page, '取消'))
  await tool(page, '监管').click()
  // The list waits for the position first, ten seconds where the phone is silent.
  await expect(list(page).getByRole('article').first()).toBeVisible({ timeout: 30_000 })
}

export async function openList(page: Page, account: string) {
  await signIn(page, account)
  await showList(page)
}

export async function openUnit(page: Page, name: string) {
  await list(page).getByRole('searchbox').fill(name)
  await list(page).getByRole('searchbox').press('Enter')
  await expect(list(page).getByRole('article')).toHaveCount(1)
  await list(page).getByRole('button', { name }).click()
  await expect(region(page, name)).toBeVisible()
}

/** Opens the newest record of the unit that is shown, once it is in this state. */
export async function openRecord(page: Page, state: string) {
  await button(page, new RegExp(`监管信息.*${state}`))
    .first()
    .click()
  await expect(detail(page).getByRole('heading', { name: /井情况$/ })).toBeAttached()
}

export async function edit(page: Page) {
  await button(detail(page), '编辑').click()
  await expect(button(form(page), '保存')).toBeVisible()
}

export async function send(page: Page, action: '保存' | '提交') {
  await button(form(page), action).click()
  await expect(form(page)).toBeHidden()
}
