import type { Page } from '@playwright/test'
import type {} from '../../src/areas/appIndex/page/startUp'
import { atMost, type Measurement } from '../bench'

/** Milliseconds from a tap on a tile of the home until the page's tools stand and, at first, the map is drawn. */
async function opening(page: Page, entry: string, title: string) {
  const times = page.evaluate(async (shown) => {
    const begun = await new Promise<number>((tapped) =>
      document.addEventListener('click', () => tapped(performance.now()), { capture: true, once: true }),
    )
    while (
      !document.querySelector('.appIndex .toolColumn') ||
      document.querySelector('.appIndex h1')?.textContent !== shown
    ) {
      await new Promise(requestAnimationFrame)
    }
    await new Promise(requestAnimationFrame)
    const tools = performance.now() - begun

    while (!window.mapStore) await new Promise(requestAnimationFrame)
    const { baseView } = await window.mapStore.getUpArcgis()
    await new Promise<unknown>((drawn) => {
      baseView.watch('updating', (updating) => !updating && drawn(undefined))
      // Everything may be there already.
      setTimeout(drawn, 5000)
    })
    if (!baseView.container.querySelector('img, canvas')) throw new Error('No map is on the screen')
    return { tools, picture: performance.now() - begun }
  }, title)
  await page.getByRole('button', { name: entry, exact: true }).click()
  return times
}

const goHome = async (page: Page) => {
  await page.goBack()
  await page.getByRole('navigation', { name: '功能' }).waitFor()
}

/** Bytes that the page holds when all that can go has gone. */
async function memory(page: Page) {
  const phone = await page.context().newCDPSession(page)
  await phone.send('HeapProfiler.collectGarbage')
  const { usedSize } = await phone.send('Runtime.getHeapUsage')
  await phone.detach()
  return usedSize
}

/** The map page, from the home screen of somebody who sees everything. Times in milliseconds. */
async function measureMapPage(page: Page) {
  const first = await opening(page, '管网运行图', '管网运行图')
  await goHome(page)
  const second = await opening(page, '监测检测', '监测检测')
  await goHome(page)

  const change = async (entry: string) => {
    await page.getByRole('button', { name: entry, exact: true }).click()
    await page.getByRole('toolbar', { name: '地图工具' }).waitFor()
    await page.waitForTimeout(500)
    await goHome(page)
  }
  await change('管网运行图')
  const before = await memory(page)
  for (let turn = 0; turn < 10; turn++) {
    await change('排水管理')
    await change('管网运行图')
  }
  const growth = (await memory(page)) / before - 1
  return { tools: first.tools, picture: first.picture, toolsAgain: second.tools, growth }
}

export default (async (bench) => {
  const { tools, picture, toolsAgain, growth } = await measureMapPage(await bench.signedIn())
  atMost('Map page: tools after a tap on a tile', tools, 300)
  atMost('Map page: first complete picture', picture, 2000)
  atMost('Map page: tools at the second visit', toolsAgain, 300)
  atMost('Map page: memory after 20 changes of module', growth * 100, 10, '%')
}) satisfies Measurement
