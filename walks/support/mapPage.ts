import { expect, type JSHandle, type Page } from '@playwright/test'
import type { VNode } from 'vue'
import type { MapPage } from '../../src/areas/appIndex/page/mapPage'
import type { MapHost } from '../../src/map/useMap'
import type { GridPoint } from '../../src/net/pipeTypes'

/** A button of the map page, by its label. */
export const tool = (page: Page, name: string) =>
  page.getByRole('toolbar').getByRole('button').filter({ hasText: name })

/** Opens a module of the map from the home; the themes stand behind a tile of their own. */
export async function openModule(page: Page, entry: string) {
  const tile = page.getByRole('button', { name: entry, exact: true })
  if (!(await tile.isVisible())) await page.getByRole('button', { name: '专题工作' }).click()
  await tile.click()
}

/** Taps a place of the city's grid, which has to be in sight. A page with a map of its own hands in its `mapHost`. */
export async function tapMap(page: Page, place: GridPoint, times = 1, host?: JSHandle<MapHost>) {
  const spot = await page.evaluate(
    async ({ point, own }) => {
      const { baseView } = own?.map ?? (await window.mapStore.getUpArcgis())
      const find = () => {
        const { left, top } = baseView.container.getBoundingClientRect()
        const { x, y } = baseView.toScreen(point)
        return { x: left + x, y: top + y }
      }
      // The map may be on its way, or making room for a panel.
      let still = 0
      let found = find()
      while (still < 5) {
        await new Promise(requestAnimationFrame)
        const now = find()
        still = now.x === found.x && now.y === found.y ? still + 1 : 0
        found = now
      }
      return found
    },
    { point: place, own: host },
  )
  for (let tap = 0; tap < times; tap++) await page.touchscreen.tap(spot.x, spot.y)
}

/** The place in the middle of the uncovered map, where `goTo` and `centerOn` put things. In whole metres. */
export const placeInView = (page: Page) =>
  page.evaluate(() => {
    const baseView = window.mapStore?.map?.baseView
    if (!baseView) return undefined
    const { left, top, right, bottom } = baseView.uncovered()
    const { x, y } = baseView.toMap({ x: (left + right) / 2, y: (top + bottom) / 2 })
    // Halves must not depend on floating-point noise.
    return [x, y].map((metres) => Math.round(metres + 0.001))
  })

/** Takes a step that shows a record on the map: it has to bring the map back from far outside the city. */
export async function leadsToMap(page: Page, step: () => Promise<unknown>, host?: JSHandle<MapHost>) {
  const own = host ?? (await mapHost(page))
  await own.evaluate(({ map }) => map!.mapEntity.setCenter(20_000, 20_000))
  await step()
  await expect.poll(() => own.evaluate(({ map }) => map!.baseView.center.x)).toBeGreaterThan(30_000)
}

/**
 * What tools and panels get from `useMapPage()`, for work to which no button leads:
 *
 *     await (await mapPage(page)).evaluate((map) => map.drawReportArea())
 */
export const mapPage = (page: Page) => provided<MapPage>(page, 'mapPage')

/** What the shown map page, of whatever kind, shares with its panels. */
export const mapHost = (page: Page) => provided<MapHost>(page, 'mapHost')

const provided = <T>(page: Page, name: string) =>
  page.evaluateHandle((wanted) => {
    /** Whoever stands on the page was given it. */
    function givenTo(node?: VNode | null): unknown {
      const { component, children } = node ?? {}
      if (!component) return Array.isArray(children) ? firstOf(children as VNode[]) : undefined
      const { provides, subTree } = component as typeof component & { provides: Record<symbol, unknown> }
      for (let level = provides; level; level = Object.getPrototypeOf(level)) {
        const key = Object.getOwnPropertySymbols(level).find(({ description }) => description === wanted)
        if (key) return level[key]
      }
      return givenTo(subTree)
    }
    const firstOf = (nodes: VNode[]) => nodes.map(givenTo).find(Boolean)
    return givenTo((document.querySelector('#app') as unknown as { _vnode: VNode })._vnode)
  }, name) as Promise<JSHandle<T>>
