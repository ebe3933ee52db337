import { expect, type Page } from '@playwright/test'
import { answer } from './locators'

/** Runs the phone's clock until the app no longer asks what became of a step, and closes what it says then. */
export async function resultUnknown(page: Page) {
  const message = page.getByRole('alertdialog').filter({ hasText: '提交结果未知' })
  await expect(async () => {
    await page.clock.runFor(1000)
    await expect(message).toBeVisible({ timeout: 100 })
  }).toPass()
  await answer(page, '提交结果未知', '确定')
}
