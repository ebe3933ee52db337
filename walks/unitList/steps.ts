import type { Page } from '@playwright/test'
import { answer, openMap, panel } from '../facility/steps'
import { expect } from '../support/fixtures'

export { said as told } from '../support/locators'

/** The module begins with the list of filings. */
export async function openFilings(page: Page, account: string) {
  await openMap(page, account, '排水管理')
  await answer(page, '是否跳转到当前位置', '取消')
  await expect(panel(page, '备案列表').getByRole('article').first()).toBeVisible()
}

export const entry = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text })
