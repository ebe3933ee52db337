import type { Page } from '@playwright/test'
import { addPhotos } from '../../sandbox/services/workOrderList/orderPhotos'
import { addRemark } from '../../sandbox/services/workOrderList/orderTrail'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { photoKinds } from '../../src/areas/workOrderList/vocabulary'
import { atMost, type Measurement } from '../bench'

/**
 * Opens a work order with 30 photos more than it has, and 50 comments. Answers how many ms after their answers all of
 * it can be read. The user is signed in on the page.
 */
async function measureOrder(page: Page): Promise<number> {
  const order = workOrders.value.find(({ reportType, state }) => reportType === 5 && state === 0)!
  for (const { bizType } of photoKinds[5].slice(0, 3)) addPhotos(order.orderSeq, bizType, 10)
  for (let at = 0; at < 50; at++) addRemark(order.workNo, '梁浩', `第${at + 1}次到现场查看，水位正常`)
  await page.evaluate(
    (query) => void (location.hash = `#/order/orderDetail?${query}`),
    new URLSearchParams({ orderData: JSON.stringify(order) }).toString(),
  )
  await page.getByText('查看更多').waitFor()

  return page.evaluate(async () => {
    // Once more: the screen's code is there now.
    history.back()
    while (document.querySelector('.orderDetail')) await new Promise(requestAnimationFrame)
    performance.clearResourceTimings()
    history.forward()
    const [photos, comments] = ['photoTiles', 'commentTrail'].map((name) => document.getElementsByClassName(name))
    while (photos!.length < 3 || !comments![0]?.querySelector('li')) await new Promise(requestAnimationFrame)
    await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)))
    const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const asked = answers.filter(({ name }) => /getUploadFilesByBizId|workOrderComment/.test(name))
    return performance.now() - Math.max(...asked.map(({ responseEnd }) => responseEnd))
  })
}

export default (async (bench) => {
  atMost('Work order: 30 photos, 50 comments to read', await measureOrder(await bench.signedIn()), 500)
}) satisfies Measurement
