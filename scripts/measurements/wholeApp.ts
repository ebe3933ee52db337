import type { Page, Request } from '@playwright/test'
import type { App } from 'vue'
import { findAccount } from '../../sandbox/accounts'
import { readAll } from '../../sandbox/services/appHome/messages'
import { drawSignature, signOff } from '../../walks/appPipeInspect/inspection'
import { button, dialog } from '../../walks/support/locators'
import { openModule } from '../../walks/support/mapPage'
import { enter } from '../../walks/support/signIn'
import { briefedFirst, goHome, mapModules, otherTiles, visit } from '../../walks/support/tour'
import { atMost, type Bench, type Measurement } from '../bench'
import { effort } from '../effort'
import { firstPicture } from '../mapPictures'

/** The emergency command watches for a warning, its cars and the user's own car over whatever screen is shown. */
const wantedPolls = ['queryReserveStart', 'getCarOrgInfos', 'getCarInfosByNums', 'getUserExcept']

/** It has no ticker and no poll, so that all work beside it is that of hidden screens. */
const stillScreen = 'personalCenter'

/** Opens every tile by taps, and every other screen by its name and without a record. Answers how many there are. */
async function visitEveryScreen(page: Page) {
  const tour = await page.evaluateHandle(() => {
    const { __vue_app__: app } = document.querySelector('#app') as unknown as { __vue_app__: App }
    const router = app.config.globalProperties.$router
    const names = router.getRoutes().flatMap(({ name }) => name ?? [])
    const unseen = new Set(names.filter((name) => name !== 'appLogin'))
    router.afterEach((to, _, failure) => {
      if (!failure) for (const { name } of to.matched) unseen.delete(name!)
    })
    return { router, unseen, count: names.length }
  })

  for (const tile of [...otherTiles, ...briefedFirst, ...mapModules]) {
    await (briefedFirst.includes(tile) ? signOff : visit)(page, tile)
    await page.waitForTimeout(1000)
    await goHome(page)
  }

  return tour.evaluate(async ({ router, unseen, count }, last) => {
    for (const name of [...unseen]) {
      await router.push({ name })
      await new Promise((later) => setTimeout(later, 300))
    }
    if (unseen.size) throw new Error(`These screens did not open: ${[...unseen].map(String).join(', ')}`)
    await router.push({ name: last })
    return count
  }, stillScreen)
}

/** Processor time of 30 idle seconds. Spells in which a poll was under way are left out, and the rest is scaled up. */
async function idleCost(page: Page) {
  const [spells, spell] = [60, 500]
  const phone = await page.context().newCDPSession(page)
  // Or the sweeping up after the last screen would count.
  await phone.send('HeapProfiler.collectGarbage')
  const unwanted = new Set<string>()
  let hasPolled: boolean
  function polled(request: Request) {
    hasPolled = true
    const { pathname } = new URL(request.url())
    if (!wantedPolls.some((name) => pathname.endsWith(name))) unwanted.add(pathname)
  }
  page.on('request', polled).on('requestfinished', polled)
  // The emergency maps also ask the phone where it is, and log that it does not know.
  page.on('console', (message) => (hasPolled ||= message.text().includes('获取地理位置')))
  // Reading the page's clock is work for the page too.
  const reading = () => effort(phone, async () => {})
  const own = Math.min(await reading(), await reading(), await reading())
  const costs: number[] = []
  for (let done = 0; done < spells; done++) {
    hasPolled = false
    const cost = await effort(phone, () => new Promise((later) => setTimeout(later, spell)))
    if (!hasPolled) costs.push(Math.max(0, cost - own))
  }
  if (unwanted.size) throw new Error(`Hidden screens go on asking for ${[...unwanted].join(', ')}`)
  if (costs.length < spells / 3) throw new Error('The hidden screens hardly stop polling')
  return (costs.reduce((sum, cost) => sum + cost, 0) / costs.length) * spells
}

/** At full speed, since slowing the processor down keeps it busy. */
async function hiddenScreens({ usedPhone, addresses }: Bench) {
  const page = await usedPhone('chenjing')
  readAll(findAccount('chenjing')!)
  await page.goto(addresses.app)
  await enter(page, 'chenjing')
  const count = await visitEveryScreen(page)
  await page.evaluate(() => localStorage.setItem('browserPhone', '{"position":{"answer":"failed"}}'))
  // The last unanswered request for the phone's position times out, and its toast fades.
  await page.waitForTimeout(20_000)
  // The limit leaves room for noise; one animation that goes on costs many times as much.
  atMost(`All ${count} screens, hidden: processor time in 30 s, polls apart`, await idleCost(page), 50)
  await page.context().close()
}

async function openMap(page: Page, tile: string) {
  await openModule(page, tile)
  if (!briefedFirst.includes(tile)) return
  const briefing = dialog(page, '安全交底')
  await drawSignature(page, button(briefing, '签名'))
  await button(briefing, '提交').click()
}

export default (async (bench) => {
  await hiddenScreens(bench)

  for (const tile of [...mapModules, ...briefedFirst, '管线迁改']) {
    const page = await bench.signedIn()
    atMost(`First complete picture: ${tile}`, await firstPicture(page, () => openMap(page, tile)), 2000)
    await page.context().close()
  }
}) satisfies Measurement
