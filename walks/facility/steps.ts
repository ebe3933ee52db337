import type { Page } from '@playwright/test'
import { featuresOf } from '../../sandbox/city/network'
import type { GridPoint } from '../../src/net/pipeTypes'
import { expect } from '../support/fixtures'
import { button } from '../support/locators'
import { openModule, tapMap, tool } from '../support/mapPage'
import { signIn } from '../support/signIn'

export { button } from '../support/locators'

export const panel = (page: Page, name: string | RegExp) => page.getByRole('region', { name })
export const card = (page: Page, name: string) => page.getByRole('listitem', { name, exact: true })
export const row = (page: Page, name: string) => panel(page, '设施详情').getByRole('group', { name, exact: true })

/** The feature as the server holds it now. */
export const inChart = (usid: string) => featuresOf().find(({ fields }) => fields.usid === usid)

export async function openMap(page: Page, account: string, entry: string) {
  await signIn(page, account)
  await openModule(page, entry)
  await page.waitForFunction(() => window.mapStore?.map)
}

/** Drags the map, as it were, so that no tool and no panel lies over the place; then taps it. */
export async function tapAt(page: Page, place: GridPoint, zoom = 13) {
  await expect(page.getByAltText('加载中')).toBeHidden()
  await page.evaluate(([point, level]) => window.mapStore.map!.baseView.centerOn(point, level), [place, zoom] as const)
  await tapMap(page, place)
}

export async function startEditing(page: Page) {
  await openMap(page, 'guanwangyuan', '管网运行图')
  await tool(page, '修改').click()
}

export async function openDetail(page: Page, place: GridPoint, title: string) {
  await tapAt(page, place)
  await button(card(page, title), '详情').click()
}

/**
 * Takes a step after which the app shows the network anew, and waits until the last mask has gone. That one comes half a
 * second later, while problem points are checked, and would catch the next tap.
 */
export async function saving(page: Page, step: () => Promise<unknown>) {
  const picture = page.waitForRequest(/run\/MapServer\/export/)
  const recheck = page.waitForResponse(/updatePipeProblemPoint/)
  await step()
  await Promise.all([picture, recheck])
  await expect(page.getByAltText('加载中')).toBeHidden()
}
