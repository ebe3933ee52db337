import { expect, type Page } from '@playwright/test'
import { addPhoto } from '../support/addPhoto'
import { button } from '../support/locators'
import { openModule } from '../support/mapPage'
import { signIn } from '../support/signIn'

export { button, said } from '../support/locators'

export const patiently = { timeout: 30_000 }

/** The module's own screen: the map page lies under it, with a title and a way back of its own. */
export const screen = (page: Page) => page.locator('.wellLidMaintain')
export const tab = (page: Page, name: string) => page.getByRole('tab', { name: new RegExp(`^${name}`) })
export const card = (page: Page, id: number) => page.getByRole('article').filter({ hasText: `工单编号：${id}` })
export const back = (page: Page) => screen(page).getByRole('button', { name: '返回' }).click()
export const answer = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click()

export const photograph = (page: Page, field: string) =>
  addPhoto(page, page.getByRole('group', { name: field, exact: true }), '拍照')

export async function sign(page: Page, line: string) {
  const picture = button(page, line).getByRole('img')
  const before = (await picture.count()) ? await picture.getAttribute('src') : null
  await button(page, line).click()
  await page.getByRole('img', { name: '签名区' }).hover()
  await page.mouse.down()
  await page.mouse.move(260, 300, { steps: 3 })
  await page.mouse.up()
  await button(page, '提交签名').click()
  await expect(picture).toBeVisible()
  if (before) await expect(picture).not.toHaveAttribute('src', before)
}

/** Signs in and taps one of the module's tiles. */
export async function openTile(page: Page, loginName: string, tile: string) {
  await signIn(page, loginName)
  await openModule(page, '井盖维修')
  await button(page, tile).click(patiently)
  return page
}

/** Opens an order from the list as it is now: a colleague may have moved it. A tap on the shown tab loads it anew. */
export async function openOrder(page: Page, id: number) {
  await tab(page, '待处理').click()
  await card(page, id).click()
}

/** Sends, and waits until the list is back. */
export async function submit(page: Page) {
  await button(page, '提交').click()
  await expect(tab(page, '待处理')).toBeVisible()
}
