import type { Page } from '@playwright/test'
import { stations } from '../../sandbox/city/stations'
import { atMost, type Measurement } from '../bench'

/**
 * Opens a level gauge and looks a day back. Answers for how many ms its three days are on the way from the server's
 * answer to the screen. The user is signed in on the page; the code for charts is there by then.
 */
async function measureCharts(page: Page): Promise<number> {
  const { imei, name, type, facilityId } = stations.find(
    (station) => station.type === 'WD' && station.checkPoint === 2,
  )!
  const device = { imei, facilityTypeName: type }
  const query = { facility: { ...device, name }, facilityInfo: { ...device, id: facilityId, info: {} } }
  const address = Object.entries(query).map(([key, record]) => `${key}=${encodeURIComponent(JSON.stringify(record))}`)
  await page.evaluate((hash) => void (location.hash = hash), `/facilityDetail?${address.join('&')}`)
  await page.locator('.appChart svg text').first().waitFor()

  return page.evaluate(async () => {
    let answered = 0
    new PerformanceObserver((list) => {
      for (const { name, responseEnd } of list.getEntries() as PerformanceResourceTiming[]) {
        if (name.includes('/getDataByEvenTime')) answered = responseEnd
      }
    }).observe({ type: 'resource' })
    const buttons = [...document.querySelectorAll('button')]
    buttons.find(({ textContent }) => textContent.trim() === '前一天')!.click()
    // First the day before goes, then this one comes.
    for (const there of [false, true]) {
      while (Boolean(document.querySelector('.appChart svg text')) !== there) await new Promise(requestAnimationFrame)
    }
    const drawn = performance.now()
    // What the browser notes about requests comes a little later.
    await new Promise((done) => setTimeout(done, 500))
    return drawn - answered
  })
}

export default (async (bench) => {
  atMost('Charts: three days after their answer', await measureCharts(await bench.signedIn()), 200)
}) satisfies Measurement
