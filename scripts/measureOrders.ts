import type { Page } from '@playwright/test'
import { addPhotos } from '../sandbox/services/orderPhotos'
import { addRemark } from '../sandbox/services/orderTrail'
import { seedOrders, workOrders } from '../sandbox/services/workOrders'

/**
 * Goes through the tabs of a list of 1,000 orders, all of them loaded. Answers for how many ms a tap waits for the next
 * tab at most. The user is signed in on the page.
 */
export async function measureOrderTabs(page: Page): Promise<number> {
  seedOrders(1000 - workOrders.value.length)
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
  return tabs.evaluateAll(async (all) => {
    const waited: number[] = []
    for (const tab of all as HTMLElement[]) {
      const begun = performance.now()
      tab.click()
      await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)))
      waited.push(performance.now() - begun)
      // The tabs glide into place.
      await new Promise((rested) => setTimeout(rested, 500))
    }
    return Math.max(...waited)
  })
}

/**
 * Opens an order with 30 photos and 50 comments. Answers how many ms after the last answer all of it can be read. The
 * user is signed in on the page.
 */
export async function measureOrderDetail(page: Page): Promise<number> {
  const order = workOrders.value.find(({ reportType }) => reportType === 5)!
  for (const place of ['zb', 'sc', 'jn']) addPhotos(order.orderSeq, `deviceError_report_${place}`, 10)
  for (let at = 1; at <= 50; at++) addRemark(order.workNo, '梁浩', `第${at}次到现场，水位仍然偏高，已清理探头`)
  await page.evaluate((orderData) => {
    performance.clearResourceTimings()
    location.hash = `#/order/orderDetail?orderData=${encodeURIComponent(JSON.stringify(orderData))}`
  }, order)
  await page.waitForFunction(
    () => document.querySelectorAll('.photoTiles li').length >= 30 && document.querySelectorAll('.commentTrail li').length,
  )
  return page.evaluate(() => {
    const readable = performance.now()
    const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const asked = answers.filter(({ name }) => /getUploadFilesByBizId|workOrderComment/.test(name))
    return readable - Math.max(...asked.map(({ responseEnd }) => responseEnd))
  })
}
