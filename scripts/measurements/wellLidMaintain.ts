/*
 * Times a change of tab in one cover order, then the clusters of 2,000 orders after a small pan of
 * the map. The order seeded first serves both: it is opened from the list, and later copied with
 * new ids and places. The pan is timed within the page, from the end of the answer until the new
 * bubbles have had a frame to be drawn.
 */
import { orders } from '../../sandbox/services/wellLidMaintain/orders'
import { seedOrder } from '../../sandbox/services/wellLidMaintain/seeds'
import type { GraphicsLayer } from '../../src/map/contract'
import { openModule } from '../../walks/support/mapPage'
import { back, button, card, patiently, tab } from '../../walks/wellLidMaintain/covers'
import { atMost, timeUntil, type Measurement } from '../bench'

export default (async ({ signedIn }) => {
  const draft = seedOrder('S4', 'saved')
  const page = await signedIn('jgpaidan')
  await openModule(page, '井盖维修')
  await button(page, '已派工单').click(patiently)
  await card(page, draft.id).click()
  const opinion = tab(page, '处理意见')
  await opinion.waitFor()
  const shown = '[role=tabpanel][aria-label=处理意见]'
  atMost('Next tab of the cover order after a tap', await timeUntil(page, { shown }, () => opinion.click()), 100)
  await back(page)
  await card(page, draft.id).waitFor()
  await back(page)

  // Spread over what a phone shows at the level of the clusters.
  for (let at = 0; at < 2000; at++) {
    // Rows of 40: number 85 gets x 42695 + 5 * 5 = 42720 and y 30034 + 2 * 6 = 30046.
    const [wellX, wellY] = [42695 + (at % 40) * 5, 30034 + Math.floor(at / 40) * 6]
    orders.value.push({ ...draft, id: at, status: '4', wellX, wellY, fileIds: [] })
  }
  await button(page, '井盖维修地图查看').click()
  const redrawn = await page.evaluate(async () => {
    const { currentMap, baseView } = await window.mapStore.getUpArcgis()
    const bubbles = currentMap.findLayerById('aggregationLayer') as GraphicsLayer
    async function drawAt(x: number) {
      performance.clearResourceTimings()
      // Bubbles left from before would end the loop below at once, without the new answer.
      bubbles.removeAll()
      await baseView.centerOn({ x, y: 30184 }, 11)
      while (!bubbles.graphics.length) await new Promise(requestAnimationFrame)
      await new Promise(requestAnimationFrame)
    }
    // The first time, all tiles and pictures of that level are drawn too.
    await drawAt(42800)
    await new Promise((done) => setTimeout(done, 4000))
    await drawAt(42810)
    const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    // Both times count from the start of the page, so their difference is the work after the
    // answer.
    return performance.now() - answers.findLast(({ name }) => name.includes('coverRepairAggregation'))!.responseEnd
  })
  atMost('2,000 cover orders as clusters, redrawn after a pan', redrawn, 200)
}) satisfies Measurement
