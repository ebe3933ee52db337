import type { Page } from '@playwright/test'
import { stations } from '../../sandbox/city/stations'
import { openScreen } from '../../walks/support/openScreen'
import { atMost, median, timeUntil, type Measurement } from '../bench'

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
  await openScreen(page, '/facilityDetail', query)
  const labels = page.locator('.appChart svg text')
  await labels.first().waitFor()

  return median(async () => {
    await labels.evaluateAll((all) => all.forEach((label) => label.classList.add('before')))
    const drawn = { shown: '.appChart svg text:not(.before)', answer: '/getDataByEvenTime' }
    return timeUntil(page, drawn, () => page.getByRole('button', { name: '前一天' }).click())
  })
}

export default (async (bench) => {
  atMost('Charts: three days after their answer', await measureCharts(await bench.signedIn()), 200)
}) satisfies Measurement
