import type { CDPSession, Page } from '@playwright/test'
import { accounts } from '../../sandbox/accounts'
import type { Painter } from '../../sandbox/map/libraryLayers'
import { startSession } from '../../sandbox/sessions'
import { atLeast, atMost, slowdown, type Measurement } from '../bench'
import { dragging, scatter } from './map'

declare global {
  interface Window {
    /** Shows the scattered graphics as one of these paints them. */
    showAs?: (painter: Painter) => void
  }
}

const painters: Painter[] = ['own', 'vector', 'image']
const rounds = 5

const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!

/** Nothing but so many graphics, which each of the three can show. */
async function prepare(page: Page, count: number) {
  await page.evaluate(() => window.showAs?.('own'))
  await scatter(page, count)
  await page.evaluate(async () => {
    const { apiInstance, baseView, libraryLayers } = window.sampleMap!
    const own = apiInstance.getGraphicsLayer('measured', 0, baseView.map)
    for (const layer of baseView.map.allLayers.items) layer.visible = layer === own
    window.showAs = await (await libraryLayers()).addLibraryLayers(own, baseView)
  })
}

/** Shows the middle of the graphics, and waits until everything is painted. */
const show = (page: Page, painter: Painter) =>
  page.evaluate(async (shown) => {
    window.showAs!(shown)
    await window.sampleMap!.baseView.goTo({ target: [42300, 30250], zoom: 9 })
    await new Promise((later) => setTimeout(later, 1000))
  }, painter)

/** Zooms by one level. Milliseconds until the last canvas on the screen is painted, and of the longest frame. */
const zooming = (page: Page, zoom: number) =>
  page.evaluate(async (level) => {
    const map = document.querySelector('.zelkMap')!.getBoundingClientRect()
    const isSeen = (canvas: HTMLCanvasElement) => {
      const { left, right, top, bottom } = canvas.getBoundingClientRect()
      return right > map.left && left < map.right && bottom > map.top && top < map.bottom
    }
    const painted = new Set<HTMLCanvasElement>()
    const pens = CanvasRenderingContext2D.prototype
    const { drawImage } = pens
    pens.drawImage = function (this: CanvasRenderingContext2D, ...picture: unknown[]) {
      painted.add(this.canvas)
      Reflect.apply(drawImage, this, picture)
    }
    const begun = performance.now()
    let [sharp, longest, last] = [0, 0, begun]
    void window.sampleMap!.baseView.goTo({ target: [42300, 30250], zoom: level })
    // The flight itself takes 300 ms.
    while (!sharp || last - Math.max(sharp, begun + 400) < 300) {
      await new Promise(requestAnimationFrame)
      // This is the beginning of a frame; the next task runs when it is painted.
      await scheduler.postTask(() => {}, { priority: 'user-blocking' })
      const now = performance.now()
      // What is painted may be shown later.
      for (const canvas of painted) if (isSeen(canvas) && painted.delete(canvas)) sharp = now
      longest = Math.max(longest, now - last)
      last = now
    }
    pens.drawImage = drawImage
    return { sharp: sharp - begun, longest }
  }, zoom)

/** How much of what is painted at rest is there while a thumb drags the map, at the least. In percent. */
async function paintedWhileDragging(page: Page, phone: CDPSession) {
  const watching = await page.evaluateHandle(() => {
    const painted = () => {
      // A copy is read, since reading changes how a canvas is drawn.
      const pen = new OffscreenCanvas(32, 32).getContext('2d')!
      pen.scale(32 / innerWidth, 32 / innerHeight)
      for (const canvas of document.querySelectorAll<HTMLCanvasElement>('.zelkMap .ol-layers canvas')) {
        const { x, y, width, height } = canvas.getBoundingClientRect()
        if (canvas.width) pen.drawImage(canvas, x, y, width, height)
      }
      return pen.getImageData(0, 0, 32, 32).data.filter((alpha, at) => at % 4 === 3 && alpha).length
    }
    const all = painted()
    const state = { least: 100, timer: 0 }
    state.timer = window.setInterval(() => (state.least = Math.min(state.least, (100 * painted()) / all)), 50)
    return state
  })
  await dragging(page, phone)
  return watching.evaluate(({ least, timer }) => {
    clearInterval(timer)
    return least
  })
}

/** Our graphics layer beside those of the drawing library, in turns and with the same data. */
export default (async ({ blankPhone, addresses: { samples } }) => {
  const page = await blankPhone()
  const phone = await page.context().newCDPSession(page)
  const atSpeed = (rate: number) => phone.send('Emulation.setCPUThrottlingRate', { rate })
  await page.goto(`${samples}/sandbox/map/index.html?token=${startSession(accounts.value[0]!)}`)
  await page.waitForFunction(() => window.sampleMap)

  for (const count of [5000, 20_000]) {
    await prepare(page, count)
    const steps = painters.map((painter) => ({ painter, sharp: [] as number[], longest: [] as number[] }))
    for (let round = 0; round < rounds; round++) {
      for (const { painter, sharp, longest } of steps) {
        await show(page, painter)
        await atSpeed(slowdown)
        const [closer, farther] = [await zooming(page, 10), await zooming(page, 9)]
        await atSpeed(1)
        sharp.push((closer.sharp + farther.sharp) / 2)
        longest.push(Math.max(closer.longest, farther.longest))
      }
    }
    const [own = 0, ...library] = steps.map(({ sharp }) => median(sharp))
    const among = `with ${count.toLocaleString('en')} graphics`
    atMost(`Map: sharp after a zoom ${among}`, own, Math.round(Math.min(...library)))
    atMost(`Map: longest frame of a zoom ${among}`, median(steps[0]!.longest), 100)
  }
  await show(page, 'own')
  atLeast('Map: painted while it is dragged, in percent', await paintedWhileDragging(page, phone), 90)
}) satisfies Measurement
