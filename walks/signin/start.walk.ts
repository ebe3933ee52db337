/*
 * A deep link opened without a session ends at the sign-in, and a logo about 100 pixels high shows
 * even with the scripts blocked.
 */
import { expect, test } from '../support/fixtures'

test('the page opens on the sign-in screen, whatever its address names', async ({ page }) => {
  await page.goto('/#/appHome')
  await expect(page).toHaveURL(/#\/appLogin$/)
})

test('something shows before any script has run', async ({ page }) => {
  await page.route('**/*.js', (route) => route.abort())
  await page.goto('/')
  const logo = await page.getByRole('img', { name: '加载中' }).boundingBox()
  expect(logo?.height).toBeCloseTo(100, 0)
})
