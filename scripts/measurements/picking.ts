/*
 * Times how the summary follows a tap on the map when a washing record already holds 500
 * facilities. The record is filled before it is opened for editing. Then one pipe is picked and
 * the same pipe dropped again, each time until the summary shows the new count.
 */
import type { Page } from '@playwright/test'
import { featuresOf } from '../../sandbox/city/network'
import { rangeOf } from '../../sandbox/services/appClearDredge/facilities'
import { washes } from '../../sandbox/services/appClearDredge/pipeRecords'
import { atMost, timeUntil, type Measurement } from '../bench'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

/** Taps the first pipe of the sewer under the street. */
async function tapPipe(page: Page) {
  // `toScreen` counts from the corner of the map, a tap from the corner of the page, so the
  // container's offset is added.
  const spot = await page.evaluate(async () => {
    const { baseView } = await window.mapStore.getUpArcgis()
    const { left, top } = baseView.container.getBoundingClientRect()
    const { x, y } = baseView.toScreen({ x: 42715, y: 30184 })
    return { x: left + x, y: top + y }
  })
  await page.touchscreen.tap(spot.x, spot.y)
}

export default (async (bench) => {
  const page = await bench.signedIn('dxbianji')
  const { lines, points } = rangeOf(featuresOf().filter(({ fields }) => /^(SP|YC)-/i.test(fields.usid ?? '')))
  // Changes the record in `washes` itself, not a copy; 250 lines and 250 points make the 500
  // facilities.
  const wash = Object.assign(washes.value[0]!, { lines: lines.slice(0, 250), points: points.slice(0, 250) })

  await press(page, '洗管洗井')
  await page.getByText(wash.record.workOrderNo!).click()
  await press(page, '地图显示')
  await press(page, '修改')
  // The map flies to the record first.
  await page.waitForTimeout(2000)
  await page.evaluate(async () => (await window.mapStore.getUpArcgis()).baseView.centerOn({ x: 42715, y: 30184 }, 14))

  // The order matters: the first tap takes 250 pipes to 251, and the second needs that pipe to
  // come back to 250.
  for (const [name, mode, count] of [
    ['one more', '点选', 251],
    ['one less', '反选', 250],
  ] as const) {
    await press(page, mode)
    await page.waitForTimeout(1000)
    const awaited = { shown: '.summary', text: `管线${count}条`, answer: 'queryMaintFacilityInfo' }
    atMost(`Picking: ${name} beside 500 facilities`, await timeUntil(page, awaited, () => tapPipe(page)), 100)
  }
}) satisfies Measurement
