import type { Page } from '@playwright/test'
import { seedOrders } from '../../sandbox/services/workOrderList/workOrders'
import { atMost, timeUntil, type Measurement } from '../bench'

/**
 * Goes through the tabs of a list of 1,000 orders, all of them loaded. Answers for how many ms a tap waits for the next
 * tab at most. The user is signed in on the page.
 */
async function measureOrderTabs(page: Page): Promise<number> {
  seedOrders(1000)
  // In pages of ten the loading alone would take minutes.
  await page.route('**/workOrder/list?*', (route) =>
    route.continue({ url: route.request().url().replace('pageSize=10', 'pageSize=1000') }),
  )
  await page.evaluate(() => void (location.hash = '#/workOrderList'))
  const tabs = page.getByRole('tablist').getByRole('tab')
  await tabs.first().waitFor()
  for (const tab of await tabs.all()) {
    await tab.click()
    await page.getByRole('tabpanel').getByRole('article').first().waitFor()
  }
  const waited: number[] = []
  for (const [at, tab] of (await tabs.all()).entries()) {
    const shown = `[role=tabpanel]:nth-of-type(${at + 2}) article:first-of-type`
    waited.push(await timeUntil(page, { shown }, () => tab.click()))
  }
  return Math.max(...waited)
}

export default (async (bench) => {
  atMost('Work orders: the next tab among 1,000', await measureOrderTabs(await bench.signedIn()), 100)
}) satisfies Measurement
