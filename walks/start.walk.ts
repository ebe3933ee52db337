/*
 * Opening an inner address without having signed in ends at the login.
 */
import { expect, test } from './fixtures'

test('the page opens on the sign-in screen, whatever its address names', async ({ page }) => {
  await page.goto('/#/appHome')
  await expect(page).toHaveURL(/#\/appLogin$/)
})
