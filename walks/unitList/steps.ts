/*
 * Shared steps for the walks through filings: signing in up to the loaded list, and finding an
 * entry in it.
 */
import type { Page } from '@playwright/test'
import { panel } from '../facility/steps'
import { expect } from '../support/fixtures'
import { enterModule } from '../support/reviewSteps'

export { said as told } from '../support/locators'

/** The module begins with the list of filings. */
export async function openFilings(page: Page, account: string) {
  await enterModule(page, account, '排水管理')
  await expect(panel(page, '备案列表').getByRole('article').first()).toBeVisible()
}

/**
 * Matches by contained text, so the text must occur in one article alone before it can be clicked.
 */
export const entry = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text })
