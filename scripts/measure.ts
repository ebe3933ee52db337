import { rmSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import { chromium, type Response } from '@playwright/test'
import { build } from 'vite'
import manifest from '../package.json' with { type: 'json' }
import { accounts } from '../sandbox/accounts'
import { startSandbox } from '../sandbox/server'
import { sentSms } from '../sandbox/sms'
import { findBrowser } from './browser.mjs'
import { measureCharts } from './measureCharts'
import { measureMap } from './measureMap'
import { measureMapPage } from './measureMapPage'
import { measureMessages } from './measureMessages'
import { measureOrder } from './measureOrder'
import { measureOrderTabs } from './measureOrderTabs'
import { measurePhotos } from './measurePhotos'
import { measureStations } from './measureStations'

/**
 * Prints how much the app loads and how long people wait, on a phone four times slower than this
 * machine. The figures are there to be reached and kept; no test fails on them.
 */
const site = '.cache/measure'
/** Up to the form, the app waits this long on purpose: the splash stays for a second. */
const splash = 1000

const kilobytes = (bytes: number) => `${(bytes / 1000).toFixed(1)} kB`
const milliseconds = (time: number) => `${Math.round(time)} ms`
const line = (what: string, value: string, limit: string) =>
  console.log(`${what.padEnd(44)} ${value.padStart(10)}   (at most ${limit})`)

const atLeast = (what: string, count: number, limit: number) =>
  console.log(`${what.padEnd(44)} ${count.toFixed(0).padStart(10)}   (at least ${limit})`)

await build({ logLevel: 'error', build: { outDir: site, emptyOutDir: true } })
const { address, close } = await startSandbox({ port: 0, host: '127.0.0.1', site })
const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage({ viewport: { width: 375, height: 812 }, hasTouch: true, isMobile: true })
// The phone is in use and its content up to date, as on most mornings.
const [user] = accounts.value
user!.version = manifest.versionAndroid
await page.addInitScript((name) => {
  localStorage.setItem('vpnInited', 'true')
  localStorage.setItem('zelkUserName', name)
  // Nobody is there to answer whether the map shall jump to the phone.
  localStorage.setItem('browserPhone', '{"position":{"answer":"silent"}}')
}, user!.loginName)
const phone = await page.context().newCDPSession(page)
await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })

const loaded: Response[] = []
page.on('response', (response) => loaded.push(response))

await page.goto(address)
// Usable is what a finger would hit: no mask and no overlay lies on the field any more.
const usable = await page.evaluate(
  () =>
    new Promise<number>((done) => {
      const watch = setInterval(() => {
        const field = document.querySelector('.appLogin input')
        const { x = 0, y = 0 } = field?.getBoundingClientRect() ?? {}
        if (!field || document.elementFromPoint(x + 5, y + 5) !== field) return
        clearInterval(watch)
        done(performance.now())
      }, 10)
    }),
)

const compressed = async (type: string) => {
  const parts = loaded.filter((response) => response.request().resourceType() === type)
  const sizes = await Promise.all(parts.map(async (part) => gzipSync(await part.body()).length))
  return sizes.reduce((sum, size) => sum + size, 0)
}
line('Scripts up to the sign-in form, compressed', kilobytes(await compressed('script')), '130 kB')
line('Styles up to the sign-in form, compressed', kilobytes(await compressed('stylesheet')), '30 kB')
line('Sign-in form usable, less the splash', milliseconds(usable - splash), '1500 ms')

// When each of these was on the screen for the first time, by the page's own clock.
await page.evaluate(() => {
  const seen: Record<string, number> = {}
  const awaited = { tile: '.menuGrid button', next: '.upcomingScreen, .comingSoon' }
  new MutationObserver(() => {
    for (const [name, selector] of Object.entries(awaited)) {
      if (!seen[name] && document.querySelector(selector)) {
        seen[name] = Infinity
        requestAnimationFrame(() => setTimeout(() => (seen[name] = performance.now())))
      }
    }
  }).observe(document, { childList: true, subtree: true })
  document.addEventListener(
    'click',
    () => {
      seen.tap = performance.now()
      delete seen.next
    },
    true,
  )
  Object.assign(window, { seen })
})
const seen = (name: string) =>
  page.evaluate((key) => (window as unknown as { seen: Record<string, number> }).seen[key]!, name)

await page.getByPlaceholder('请输入账户').fill(user!.loginName)
await page.getByPlaceholder('请输入密码').fill(user!.password)
await page.getByPlaceholder('请输入验证码').fill('0000')
await page.getByRole('button', { name: '登录', exact: true }).click()
const sms = page.getByRole('dialog', { name: '请输入登录验证码' })
await sms.getByText('已发送至您的手机').waitFor()
await sms.getByLabel('短信验证码').fill(sentSms.value[0]!.code)
await sms.getByRole('button', { name: '确定' }).click()
await page.getByRole('button', { name: '同意' }).click()
await page.getByRole('dialog', { name: '待办事项提醒' }).getByRole('button', { name: '确认' }).click()
await page.getByRole('button', { name: '报表中心' }).click()
await page.getByRole('heading', { name: '报表中心' }).first().waitFor()

const menuHere = await page.evaluate(
  () =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).findLast(({ name }) =>
      name.includes('getUserMenu'),
    )!.responseEnd,
)
line('Tiles after the answer with the menu', milliseconds((await seen('tile')) - menuHere), '500 ms')
line('Next screen after a tap on a tile', milliseconds((await seen('next')) - (await seen('tap'))), '100 ms')

await page.goBack()
const mapPage = await measureMapPage(page)
line('Map page: tools after a tap on a tile', milliseconds(mapPage.tools), '300 ms')
line('Map page: first complete picture', milliseconds(mapPage.picture), '2000 ms')
line('Map page: the same at the second visit', milliseconds(mapPage.toolsAgain), '300 ms')
line('Map page: memory after 20 changes of module', `${(mapPage.growth * 100).toFixed(1)} %`, '10 %')
line('Charts: three days after their answer', milliseconds(await measureCharts(page)), '200 ms')
line('Stations: a search among 2,000', milliseconds(await measureStations(page)), '100 ms')
line('Work order: 30 photos, 50 comments to read', milliseconds(await measureOrder(page)), '500 ms')
line('Work orders: the next tab among 1,000', milliseconds(await measureOrderTabs(page)), '100 ms')
line('Messages: work for each frame among 2,000', milliseconds(await measureMessages(page, user!)), '16 ms')
await page.close()

// The map and the photos have pages to themselves, which phones don't get.
await build({ mode: 'walks', logLevel: 'error', build: { outDir: site, emptyOutDir: true } })
const map = await measureMap(browser, address)
line('Map: its code, compressed', kilobytes(map.code), '230 kB')
line('Map: first complete picture', milliseconds(map.picture), '2000 ms')
line('Map: an edit shows after', milliseconds(map.edit), '500 ms')
line('Map: a tap among 20,000 graphics', milliseconds(map.tap), '50 ms')
atLeast('Map: frames a second with 5,000 graphics', map.frames, 50)
atLeast('Map: frames a second with 20,000 graphics', map.framesOfMany, 30)

const photos = await measurePhotos(browser, address)
line('Photos: a tap waits for', milliseconds(photos.blocked), '100 ms')
line('Photos: memory after six of 12 megapixels', `${Math.round(photos.growth / 1e6)} MB`, '60 MB')

await browser.close()
close()
rmSync(site, { recursive: true })
