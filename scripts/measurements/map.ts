/*
 * Measures the sample map as a slow phone would run it: the size of its code, its first picture,
 * an edit, taps, and frames while it is dragged. What is timed by the clock runs in a throttled
 * browser; what is counted as processor time runs at full speed and is multiplied by the slowdown.
 * The functions that run in the page reach the map through window.sampleMap, and graphics have to
 * be scattered before dragging or tapping is measured.
 */
import { gzipSync } from 'node:zlib'
import type { CDPSession, Page, Response } from '@playwright/test'
import { accounts } from '../../sandbox/accounts'
import { startSession } from '../../sandbox/sessions'
import type { ApiInstance } from '../../src/map/api'
import type { MapView } from '../../src/map/contract'
import { effort } from '../effort'
import { atLeast, atMost, slowdown, type Bench, type Measurement } from '../bench'

declare global {
  interface Window {
    /** What the sample page shows, for scripts. */
    sampleMap?: {
      apiInstance: ApiInstance
      baseView: MapView
      libraryLayers: () => Promise<typeof import('../../sandbox/map/libraryLayers')>
    }
    /** When it was complete, by the page's clock. */
    firstPicture?: number
  }
}

const size = async (scripts: Response[]) => {
  // Each script is compressed by itself, not all of them as one.
  const sizes = await Promise.all(scripts.map(async (script) => gzipSync(await script.body()).length))
  return sizes.reduce((sum, bytes) => sum + bytes, 0)
}

/** Opens a page and answers the scripts that it loads. */
async function scriptsOf(page: Page, address: string) {
  const scripts: Response[] = []
  // Listening starts before the page is opened and ends when the network is quiet, so scripts that
  // are loaded late are in the list too.
  const hear = (response: Response) => response.request().resourceType() === 'script' && scripts.push(response)
  page.on('response', hear)
  await page.goto(address)
  await page.waitForLoadState('networkidle')
  page.off('response', hear)
  return scripts
}

/** Notes from the page's first moment on when all of the map has been drawn. */
async function noteFirstPicture() {
  // Runs before the page's own scripts, when there is no map yet, so it looks again in every
  // frame.
  while (!window.sampleMap) await new Promise(requestAnimationFrame)
  window.sampleMap.baseView.watch('updating', (updating) => {
    // Only the first time is kept, however often the map updates later. It counts from the start
    // of the page's loading.
    if (!updating) window.firstPicture ??= performance.now()
  })
}

/** Draws so many graphics over the whole network, in place of those before. */
export const scatter = (page: Page, count: number) =>
  page.evaluate(async (wanted) => {
    const { apiInstance, baseView } = window.sampleMap!
    const layer = apiInstance.getGraphicsLayer('measured', 0, baseView.map)
    layer.removeAll()
    const picture = {
      type: 'picture-marker' as const,
      url: './img/mapLegend/facility/WD-01.svg',
      width: 24,
      height: 32,
    }
    // The multiples of two fractions spread the places: graphic 1 lies at about 42016, 30428 and
    // graphic 2 at about 40832, 30257. They are the same in every run.
    layer.addMany(
      Array.from({ length: wanted }, (_, at) => {
        // Evenly, but in no rows.
        const [x, y] = [40100 + ((at * 0.618034) % 1) * 3100, 29900 + ((at * 0.7548777) % 1) * 700]
        return new apiInstance.Graphic({ geometry: { x, y }, symbol: picture, attributes: { at } })
      }),
    )
    await baseView.goTo({ target: [42300, 30250], zoom: 9 })

    // An empty canvas moves fast, and says nothing. A copy is read, since reading changes how a canvas is drawn.
    const isPainted = () => {
      const pen = new OffscreenCanvas(32, 32).getContext('2d')!
      // Shrinks the whole window to 32 by 32 points, so that little has to be read.
      pen.scale(32 / innerWidth, 32 / innerHeight)
      for (const canvas of document.querySelectorAll<HTMLCanvasElement>('.graphicsSheet canvas')) {
        const { x, y, width, height } = canvas.getBoundingClientRect()
        pen.drawImage(canvas, x, y, width, height)
      }
      // Every fourth byte is the opacity of a point. More than 100 of the 1024 points have to be
      // painted, about a tenth of the window.
      return pen.getImageData(0, 0, 32, 32).data.filter((alpha, at) => at % 4 === 3 && alpha).length > 100
    }
    const limit = performance.now() + 20_000
    do {
      if (performance.now() > limit) throw new Error('The graphics are not on the screen')
      await new Promise((later) => setTimeout(later, 500))
    } while (!isPainted())
  }, count)

/** Milliseconds of processor time in the page's longest task during `work`. */
async function longestTask(page: Page, work: () => Promise<unknown>) {
  const browser = page.context().browser()!
  await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline', '__metadata'] })
  await work()
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as {
    traceEvents: { name: string; pid: number; tid: number; tdur?: number; args?: { name?: string } }[]
  }
  // The trace covers the processes of the whole browser. Thread numbers may repeat among them, so
  // a task has to match in both pid and tid.
  const threads = traceEvents.filter(({ args }) => args?.name === 'CrRendererMain')
  const tasks = traceEvents.filter(
    ({ name, pid, tid }) => name === 'RunTask' && threads.some((main) => main.pid === pid && main.tid === tid),
  )
  if (!tasks.length) throw new Error('No task was traced')
  // The trace counts in microseconds, hence the division. A task without a processor time counts
  // as 0.
  return tasks.reduce((max, { tdur = 0 }) => Math.max(max, tdur), 0) / 1000
}

/** Frames in a second while a thumb drags the map to and fro. */
export async function dragging(page: Page, phone: CDPSession) {
  await page.evaluate(() => {
    const frames = {
      count: 0,
      // Calls itself by way of `frames`, since requestAnimationFrame doesn't pass on the object as
      // `this`.
      next() {
        frames.count++
        requestAnimationFrame(frames.next)
      },
    }
    requestAnimationFrame(frames.next)
    Object.assign(window, { frames })
  })
  const count = () => page.evaluate(() => (window as unknown as { frames: { count: number } }).frames.count)
  const before = await count()
  const time = await effort(phone, async () => {
    // Each way is followed by its opposite, so the map ends about where it began and stays over
    // the graphics.
    for (const way of [-1, 1, -1, 1]) {
      await phone.send('Input.synthesizeScrollGesture', {
        x: 180,
        y: 400,
        xDistance: 150 * way,
        yDistance: 250 * way,
        speed: 600,
        gestureSourceType: 'touch',
        preventFling: true,
      })
    }
  })
  // Frames for each second of work, not of waiting. With a slowdown of 4, 200 frames in 1000 ms of
  // work make 200,000 / 4000 = 50. Light work would give numbers that no screen shows, hence the
  // limit of 60.
  return Math.min(60, (1000 * ((await count()) - before)) / (time * slowdown))
}

/** Milliseconds until it is known what lies under a finger. */
async function tapping(page: Page, phone: CDPSession) {
  const taps = 20
  const time = await effort(phone, () =>
    page.evaluate(async (count) => {
      // Each tap is 8 points to the right of the last, from 100 to 252, so that the answer is
      // sought anew at each place.
      for (let tap = 0; tap < count; tap++) await window.sampleMap!.baseView.hitTest({ x: 100 + tap * 8, y: 400 })
    }, taps),
  )
  return (time * slowdown) / taps
}

/** Milliseconds until the map shows what has changed on the server. */
const nudging = (page: Page) =>
  page.evaluate(async () => {
    const { baseView } = window.sampleMap!
    const pictures = [...document.querySelectorAll('.zelkMap .ol-layers img[src*="/export?"]')]
    if (!pictures.length) throw new Error('No picture of the server is on the screen')
    const begun = performance.now()
    const { x, y } = baseView.center
    // Stands in for an edit: so small a shift can't be seen, but makes the map fetch its picture
    // again.
    baseView.center = Object.assign(baseView.center, { x: x - 0.01, y: y - 0.01 })
    // The new picture counts as shown when all the old ones have left the document.
    while (pictures.some((picture) => picture.isConnected)) await new Promise(requestAnimationFrame)
    return performance.now() - begun
  })

/** The map on a slow phone: its code in bytes, times in milliseconds, and frames in a second. */
async function measureMap({ blankPhone, addresses: { samples: address } }: Bench) {
  const page = await blankPhone()
  const phone = await page.context().newCDPSession(page)
  // Scripts that the bare address loads as well are not the map's own, and are taken out of its
  // size below.
  const before = new Set((await scriptsOf(page, address)).map((script) => script.url()))

  await phone.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  // Has to be in place before the sample page is opened, or the first picture could be missed.
  await page.addInitScript(noteFirstPicture)
  const scripts = await scriptsOf(page, `${address}/sandbox/map/index.html?token=${startSession(accounts.value[0]!)}`)
  const picture = (await (await page.waitForFunction(() => window.firstPicture)).jsonValue())!
  const code = await size(scripts.filter((script) => !before.has(script.url())))
  const edit = await nudging(page)

  // Back to full speed, since the processor times from here on are multiplied by the slowdown.
  // Both together would count it twice.
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await scatter(page, 5000)
  const frames = await dragging(page, phone)
  await scatter(page, 20_000)
  const longestFrame = slowdown * (await longestTask(page, () => dragging(page, phone)))
  // Dragged once more without the trace, whose own cost would lower the number of frames.
  const framesOfMany = await dragging(page, phone)
  const tap = await tapping(page, phone)

  await page.close()
  return { code, picture, edit, frames, framesOfMany, longestFrame, tap }
}

export default (async (bench) => {
  const map = await measureMap(bench)
  atMost('Map: its code, compressed', map.code / 1000, 230, 'kB')
  atMost('Map: first complete picture', map.picture, 2000)
  atMost('Map: an edit shows after', map.edit, 500)
  atMost('Map: a tap among 20,000 graphics', map.tap, 50)
  atLeast('Map: frames a second with 5,000 graphics', map.frames, 50)
  atLeast('Map: frames a second with 20,000 graphics', map.framesOfMany, 55)
  atMost('Map: longest frame with 20,000 graphics', map.longestFrame, 50)
}) satisfies Measurement
