import type { Locator, Page } from '@playwright/test'
import { choose } from '../support/controls'
import { press, said } from '../support/locators'
import { tapMap } from '../support/mapPage'
import { enterModule } from '../support/reviewSteps'

export { card, press, region, said } from '../support/locators'

export const tick = (scope: Page | Locator, name: string) => scope.getByRole('radio', { name, exact: true }).click()
export const answer = (page: Page, name = '确定') =>
  press(page.locator('[role=alertdialog], [role=dialog]').last(), name)

export async function openAs(page: Page, account: string, entry: string) {
  await enterModule(page, account, entry)
  return page
}

/** Moves the map to a place, as a finger would, and taps it. */
export async function tapAt(page: Page, x: number, y: number) {
  await page.evaluate(async (place) => (await window.mapStore.getUpArcgis()).baseView.centerOn(place, 14), { x, y })
  await tapMap(page, { x, y })
}

/** Picks the sewer under the street from its first well to the one so many pipes on. Each pipe is 30 m long. */
export async function pickSewer(page: Page, pipes: number) {
  await press(page, '线选')
  await tapAt(page, 42700, 30184)
  await said(page, '请选择终点窨井')
  await tapAt(page, 42700 + 30 * pipes, 30184)
  await said(page, `已选：管线${pipes}条`)
}

/** Fills in the record of an earth risk. */
export async function describeRisk(page: Page) {
  await page.getByPlaceholder('道路起点').fill('滨江东路')
  await page.getByPlaceholder('道路终点').fill('泵站')
  await tick(page, '高')
  await choose(page, '划分原因', '检测发现三级以上破裂、脱节或渗漏')
  await tick(page, '外委')
}
