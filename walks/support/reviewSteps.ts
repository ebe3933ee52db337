import type { Page } from '@playwright/test'
import type { GridPoint } from '../../src/net/pipeTypes'
import { press } from './locators'
import { openModule } from './mapPage'
import { signIn } from './signIn'

export { card, press, said } from './locators'

export const dock = (page: Page) => page.locator('.dock')

/** From the sign-in form to a module of the map. */
export async function enterModule(page: Page, account: string, entry: string) {
  await signIn(page, account)
  await openModule(page, entry)
  await page.getByText('是否跳转到当前位置').waitFor({ timeout: 60_000 })
  await press(page, '取消')
}

/** Puts a place under the crosshair, as a finger would drag it there. */
export const moveMapTo = (page: Page, place: GridPoint, zoom = 13) =>
  page.evaluate(([{ x, y }, level]) => window.mapStore.map!.mapEntity.setCenter(x, y, level), [place, zoom] as const)
