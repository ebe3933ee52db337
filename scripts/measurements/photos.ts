import { rmSync, writeFileSync } from 'node:fs'
import type { Browser, CDPSession } from '@playwright/test'
import { accounts } from '../../sandbox/accounts'
import { startSession } from '../../sandbox/sessions'
import { atMost, slowdown, type Bench, type Measurement } from '../bench'

const photo = '.cache/photo.jpg'

/** A photo of 12 megapixels, as uneven as a street, so that it is as hard to read. */
async function takePhoto(browser: Browser): Promise<Buffer> {
  const page = await browser.newPage()
  const text = await page.evaluate(async () => {
    const surface = new OffscreenCanvas(4000, 3000)
    const pen = surface.getContext('2d')!
    const points = pen.createImageData(4000, 3000)
    for (let at = 0; at < points.data.length; at += 4) {
      const light = 120 + 60 * Math.sin(at / 9999) + 40 * Math.random()
      points.data.set([light, light * 0.9, light * 0.7, 255], at)
    }
    pen.putImageData(points, 0, 0)
    const reader = new FileReader()
    reader.readAsDataURL(await surface.convertToBlob({ type: 'image/jpeg', quality: 0.9 }))
    await new Promise((done) => (reader.onload = done))
    return reader.result as string
  })
  await page.close()
  return Buffer.from(text.split(',')[1]!, 'base64')
}

/** The page leaves it among the browser's notes. */
const pageMark = 'photos'

/** What the browser writes down about its own work. */
interface Note {
  name: string
  ph: string
  id?: string
  pid: number
  tid: number
  /** Time that the processor spent on it, in µs. What else the machine has to do does not count. */
  tdur?: number
  args: { dumps?: { process_totals?: { private_footprint_bytes?: string } } }
}

async function watch(browser: Browser) {
  const session: CDPSession = await browser.newBrowserCDPSession()
  const notes: Note[] = []
  session.on('Tracing.dataCollected', ({ value }) => notes.push(...(value as unknown as Note[])))
  const includedCategories = ['toplevel', 'blink.user_timing', 'disabled-by-default-memory-infra']
  await session.send('Tracing.start', { traceConfig: { includedCategories, memoryDumpConfig: {} } })
  return {
    noteMemory: () => session.send('Tracing.requestMemoryDump', { levelOfDetail: 'background' }),

    async end() {
      const complete = new Promise((done) => session.once('Tracing.tracingComplete', done))
      await session.send('Tracing.end')
      await complete
      // The browser has pages of its own, with threads of the same name.
      const page = notes.find(({ name }) => name === pageMark)!
      const tasks = notes.filter(({ pid, tid }) => pid === page.pid && tid === page.tid)
      /** What all processes held for themselves, each time it was noted. */
      const memory: Record<string, number> = {}
      for (const { id, args } of notes) {
        const bytes = args.dumps?.process_totals?.private_footprint_bytes
        if (bytes) memory[id!] = (memory[id!] ?? 0) + parseInt(bytes, 16)
      }
      const longestTask = Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000
      return { longestTask, memory: Object.values(memory) }
    },
  }
}

/**
 * Takes six photos of 12 megapixels, one after the other. Answers for how many ms a tap would have to wait at
 * most on a slow phone, and by how many bytes the browser has grown.
 */
async function measurePhotos({
  browser,
  blankPhone,
  addresses: { samples: address },
}: Bench): Promise<{ blocked: number; growth: number }> {
  writeFileSync(photo, await takePhoto(browser))
  const page = await blankPhone()
  // A phone's camera makes its pictures smaller by itself. Without one, the app has all the work.
  await page.addInitScript(() => localStorage.setItem('browserPhone', '{"camera":{"missing":true}}'))
  page.on('filechooser', (chooser) => chooser.setFiles(photo))
  await page.goto(`${address}/sandbox/widgets/index.html?token=${startSession(accounts.value[0]!)}`)
  await page.getByRole('region', { name: '表单照片' }).waitFor()
  await page.waitForLoadState('networkidle')
  const { noteMemory, end } = await watch(browser)
  await noteMemory()
  for (let count = 1; count <= 6; count++) {
    // From within the page: whoever looks for buttons from outside keeps it busy too.
    await page.evaluate(
      async ({ mark, wanted }) => {
        performance.mark(mark)
        const photos = document.querySelector('[aria-label="表单照片"]')!
        photos.querySelector<HTMLElement>('[aria-label="添加照片"]')!.click()
        await new Promise((done) => setTimeout(done, 500))
        const entries = [...document.querySelectorAll<HTMLElement>('[aria-label="照片来源"] button')]
        entries.findLast(({ textContent }) => textContent === '拍照')!.click()
        while (photos.querySelectorAll('img').length < wanted) await new Promise((done) => setTimeout(done, 50))
        await new Promise((done) => setTimeout(done, 500))
      },
      { mark: pageMark, wanted: count },
    )
  }
  await noteMemory()
  const { longestTask, memory } = await end()

  await page.close()
  rmSync(photo)
  return { blocked: longestTask * slowdown, growth: memory.at(-1)! - memory[0]! }
}

export default (async (bench) => {
  const { blocked, growth } = await measurePhotos(bench)
  atMost('Photos: a tap waits for', blocked, 100)
  atMost('Photos: memory after six of 12 megapixels', growth / 1e6, 60, 'MB')
}) satisfies Measurement
