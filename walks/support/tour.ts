import { expect, type Page } from '@playwright/test'
import { menuTable, themeTable } from '../../src/areas/appHome/menuTable'
import { openModule } from './mapPage'

/** The tiles that open the map page, the themes last. */
export const mapModules = [...menuTable, ...themeTable]
  .filter(({ link }) => link === 'appIndex')
  .map(({ text }) => text)

/** These begin with a safety briefing that has to be signed. */
export const briefedFirst = ['管网巡查', '清疏养护']

/** The tiles that open any other screen at once. */
export const otherTiles = menuTable
  .filter(({ link, text }) => link !== 'appIndex' && !briefedFirst.includes(text))
  .map(({ text }) => text)

const tiles = (page: Page) => page.getByRole('navigation', { name: '功能' })

/** From the home to a tile's screen, with its code loaded. */
export async function visit(page: Page, tile: string) {
  await openModule(page, tile)
  await expect(tiles(page)).toBeHidden()
}

/** Steps back, through whatever is open, to the home's first grid. */
export async function goHome(page: Page) {
  do {
    await page.goBack()
    // A step that only closes a panel shows the home's address for a moment, until the app takes it back.
    await expect.poll(async () => !page.url().endsWith('#/appHome') || (await tiles(page).isVisible())).toBe(true)
  } while (!(await tiles(page).getByRole('button', { name: '专题工作' }).isVisible()))
}
