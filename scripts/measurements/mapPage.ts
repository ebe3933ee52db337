import type { Page } from '@playwright/test'
import { atMost, timeUntil, type Measurement } from '../bench'
import { firstPicture } from '../mapPictures'

/** Milliseconds from a tap on a tile of the home until the page's tools stand. */
const opening = (page: Page, name: string) =>
  timeUntil(page, { shown: '.appIndex:has(.toolColumn) h1', text: name }, () =>
    page.getByRole('button', { name, exact: true }).click(),
  )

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
  let tools = 0
  const picture = await firstPicture(page, async () => (tools = await opening(page, '管网运行图')))
  await goHome(page)
  const toolsAgain = await opening(page, '监测检测')
  await goHome(page)

  async function toAndFro(times: number) {
    for (let turn = 0; turn < 2 * times; turn++) {
      await page.getByRole('button', { name: turn % 2 ? '管网运行图' : '排水管理', exact: true }).click()
      await page.getByRole('toolbar', { name: '地图工具' }).waitFor()
      await page.waitForTimeout(500)
      await goHome(page)
    }
  }
  // At the first visits a module's code is loaded and then compiled, once. What leaks goes on growing after them.
  await toAndFro(3)
  const before = await memory(page)
  await toAndFro(10)
  const growth = (await memory(page)) / before - 1
  return { tools, picture, toolsAgain, growth }
}

export default (async (bench) => {
  const { tools, picture, toolsAgain, growth } = await measureMapPage(await bench.signedIn())
  atMost('Map page: tools after a tap on a tile', tools, 300)
  atMost('Map page: first complete picture', picture, 2000)
  atMost('Map page: tools at the second visit', toolsAgain, 300)
  atMost('Map page: memory after 20 changes of module', growth * 100, 10, '%')
}) satisfies Measurement
