import { expect, type Locator, type Page } from '@playwright/test'
import { writePng } from '../../sandbox/png'
import { mapHost, openModule, tapMap } from '../support/mapPage'
import { signIn } from '../support/signIn'
import { button, region } from '../regulatoryLedger/steps'

export { button, input, region, reply, said } from '../regulatoryLedger/steps'

/** Facilities of the sandbox's city. The phone stands at its centre. */
export const places = {
  near: { x: 42795, y: 30450 },
  far: { x: 42795, y: 30750 },
  withGaps: { x: 42740, y: 30100 },
  withoutCuuid: { x: 42850, y: 30090 },
}

export async function showFarmMap(page: Page) {
  await openModule(page, '农污巡检')
  await expect(button(page, '定位')).toBeEnabled({ timeout: 30_000 })
}

export async function openFarmMap(page: Page, account: string) {
  await signIn(page, account)
  await showFarmMap(page)
}

const footer = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name })
export const facilities = (page: Page) => region(page, '已选设施')

export async function startReport(page: Page, tile: string) {
  await footer(page, '上报').click()
  await region(page, '上报').getByRole('button', { name: tile }).click()
  // The map opens on the sewers of the city's centre, which are listed at once.
  await expect(facilities(page)).toBeVisible()
}

/** Brings a place into sight, as dragging would, and taps it. */
export async function tapPlace(page: Page, place: { x: number; y: number }) {
  const host = await mapHost(page)
  await host.evaluate(({ map }, point) => map!.baseView.centerOn(point), place)
  await page.getByRole('button', { name: '返回' }).click({ trial: true })
  await tapMap(page, place, 1, host)
}

/** The only facility under a tap is picked by itself. */
export async function reportOn(page: Page, place: { x: number; y: number }) {
  await tapPlace(page, place)
  await expect(facilities(page).getByRole('button', { name: /NW-/, pressed: true })).toBeVisible()
  await button(facilities(page), '上报').click()
}

export async function openList(page: Page, tile: string) {
  await expect(footer(page, '日常工作')).toBeVisible()
  if (!(await region(page, '日常工作').isVisible())) await footer(page, '日常工作').click()
  await region(page, '日常工作').getByRole('button', { name: tile }).click()
  await expect(page.getByRole('heading', { name: tile })).toBeVisible()
}

export const chip = (scope: Page | Locator, name: string) => scope.getByRole('radio', { name, exact: true }).first()

const png = {
  name: 'site.png',
  mimeType: 'image/png',
  buffer: writePng(2, Uint8Array.of(0, 255, 255, 0), [200, 200, 200], [20, 80, 40]),
}

export async function chooseFile(page: Page, file = png) {
  const chooser = page.waitForEvent('filechooser')
  await button(page, '添加照片').last().click()
  await (await chooser).setFiles(file)
}

/** Adds a photo to the last group that takes any. */
export async function addFile(page: Page) {
  const stored = page.waitForResponse(/batchUploadFile/)
  await chooseFile(page)
  await stored
  await expect(page.getByRole('progressbar')).toBeHidden()
}
