import type { Page } from '@playwright/test'
import type { App } from 'vue'
import type { GraphicsLayer, Handle } from '../../src/map/contract'
import { expect, test } from '../support/fixtures'
import { mapPage, placeInView, tool } from '../support/mapPage'
import { openScreen } from '../support/openScreen'
import { signIn } from '../support/signIn'
import { goHome, mapModules, visit } from '../support/tour'

test.beforeEach(async ({ page, phone }) => {
  // With a fix the map would ask whether to go there, and lists would wait for a phone that is silent.
  await phone.answers({ position: { answer: 'failed' } })
  await signIn(page, 'chenjing')
})

/** Keeps count of the listeners on the map and of the intervals that begin from now on and have not ended. */
const watchHoldings = (page: Page) =>
  page.evaluateHandle(() => {
    const held = new Map<unknown, string>()
    const view = window.mapStore.map!.baseView as unknown as Record<string, (...given: unknown[]) => Handle>
    for (const member of ['on', 'watch', 'giveTapsTo']) {
      const listen = view[member]!.bind(view)
      view[member] = (...given) => {
        const handle = listen(...given)
        held.set(handle, `${member} ${String(given[0])}`)
        return { remove: () => (held.delete(handle), handle.remove()) }
      }
    }
    const { setInterval: begin, clearInterval: end } = window
    Object.assign(window, {
      setInterval(work: () => void, every: number, ...given: unknown[]) {
        const id = begin(work, every, ...given)
        held.set(id, `every ${every} ms`)
        return id
      },
      clearInterval: (id: number) => (held.delete(id), end(id)),
    })
    return held
  })

/** Leaves as a tapped message does: nothing that is open gets a step back to tidy up. */
const jumpHome = (page: Page) =>
  page.evaluate(async () => {
    const { __vue_app__: app } = document.querySelector('#app') as unknown as { __vue_app__: App }
    await app.config.globalProperties.$router.push('/appHome')
  })

/** Modules that open with a list, and the button of a record that leads to the map. Without one the card does. */
const wayToMap: Record<string, string> = {
  排水管理: '',
  清疏管理: '定位',
  洗管洗井: '地图显示',
  地陷风险: '地图显示',
  工地监管: '',
  排水咨询: '',
  排口问题管理: '',
}

/** Opens the first record of the module's list, which has to bring the map back from far outside the city. */
async function showFirstRecord(page: Page, button: string) {
  const card = page.locator('.recordCard:visible').first()
  await card.waitFor()
  await page.evaluate(() => window.mapStore.map!.mapEntity.setCenter(20_000, 20_000))
  await card.getByRole('button').first().click()
  if (button) await page.getByRole('button', { name: button }).last().click()
  await expect.poll(async () => (await placeInView(page))?.[0]).toBeGreaterThan(35_000)
}

test('each module shows its records on the map, and leaves nothing to the next', async ({ page }) => {
  test.slow()
  const plain = '管网运行图'
  await visit(page, plain)
  await expect(tool(page, '修改')).toBeEnabled({ timeout: 45_000 })
  const map = await mapPage(page)
  const holdings = await watchHoldings(page)

  const findings = async () => ({
    ...(await map.evaluate(({ baseMap, mapTitle, mode, coveredHeight }) => ({
      mapTitle,
      mode,
      coveredHeight,
      layers: baseMap.allLayers.items
        .filter((layer) => layer.visible && (layer as Partial<GraphicsLayer>).graphics?.length !== 0)
        .map(({ id }) => id)
        .sort(),
    }))),
    held: await holdings.evaluate((held) => [...held.values()]),
    panels: await page.getByRole('region').count(),
    tools: await page.getByRole('toolbar').getByRole('button').count(),
  })
  const atFirst = await findings()

  for (const module of mapModules.filter((text) => text !== plain)) {
    await goHome(page)
    const opened = await page.evaluateHandle(() => ({
      isOpen: new Promise((done) => window.eventHelper.on('changeModule', done)),
    }))
    await visit(page, module)
    await opened.evaluate(async ({ isOpen }) => void (await isOpen))
    await expect(page.locator('#loadingMask')).toBeHidden()
    if (module === '井盖维修') await expect(page).toHaveURL(/wellLidMaintain$/)
    if (module in wayToMap) await test.step(module, () => showFirstRecord(page, wayToMap[module]!))
    await jumpHome(page)
    await expect(page.getByRole('navigation', { name: '功能' })).toBeVisible()
    if (!(await page.getByRole('button', { name: plain, exact: true }).isVisible())) await goHome(page)
    await visit(page, plain)
    await expect.poll(findings, { message: `after ${module}` }).toEqual(atFirst)
  }
})

test('a problem of the network is shown on the map, and the way back leads to its list', async ({ page }) => {
  await openScreen(page, '/appProblemGW')
  const locate = page.getByRole('button', { name: '定位', exact: true })
  await locate.first().click()
  await expect.poll(() => placeInView(page), { timeout: 45_000 }).toBeDefined()
  const map = await mapPage(page)
  const isInSight = () =>
    map.evaluate(({ handedOver, baseView }) => {
      const [x, y] = handedOver!.wkt!.match(/[\d.]+/g)!.map(Number)
      const spot = baseView.toScreen({ x: x!, y: y! })
      const { left, top, right, bottom } = baseView.uncovered()
      return spot.x > left && spot.x < right && spot.y > top && spot.y < bottom
    })
  await expect.poll(isInSight).toBe(true)
  await page.goBack()
  await expect(page.getByRole('heading', { name: '管网问题' })).toBeVisible()
})
