import type { Page } from '@playwright/test'
import { atMost, timeUntil, type Measurement } from '../bench'

/** What people type goes into effect when they have paused for this long. */
const pause = 100

/**
 * Types into the search of a list of 2,000 stations. Answers for how many ms the list then takes. The user is signed
 * in on the page.
 */
async function measureStations(page: Page): Promise<number> {
  await page.route('**/getFacilityRealTimeStateByType?*', async (route) => {
    const response = await route.fetch()
    const reply = (await response.json()) as { data: { name: string; imei: string }[] }
    reply.data = Array.from({ length: 2000 }, (_, at) => {
      const row = reply.data[at % reply.data.length]!
      return { ...row, imei: `${row.imei}-${at}`, name: `${row.name}-${at}` }
    })
    await route.fulfill({ response, json: reply })
  })
  await page.evaluate(() => void (location.hash = '#/onlineMonitor'))
  await page
    .getByRole('list', { name: '测站' })
    .getByText(/-\d{1,4}$/)
    .first()
    .waitFor()
  // A thumb needs as long to reach the field.
  await page.waitForTimeout(1000)

  const found = { shown: '[aria-label="测站"] > li:only-child', text: '-1999' }
  return (await timeUntil(page, found, () => page.getByLabel('搜索测站').fill('-1999'))) - pause
}

export default (async (bench) => {
  atMost('Stations: a search among 2,000', await measureStations(await bench.signedIn()), 100)
}) satisfies Measurement
