import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { readAll } from '../../sandbox/services/appHome/messages'
import type {} from '../../src/areas/appIndex/page/startUp'
import { signOff } from '../../walks/appPipeInspect/inspection'
import { enter } from '../../walks/support/signIn'
import { briefedFirst, goHome, mapModules, otherTiles, visit } from '../../walks/support/tour'
import { atMost, type Bench, type Measurement } from '../bench'
import { effort } from '../effort'

/** Milliseconds from the tap on a module's tile until the module is open and the last picture of the map has come. */
async function firstPicture(page: Page, module: string) {
  const watching = await page.evaluateHandle(() => {
    let tapped = 0
    let changed = 0
    // The themes take two taps; the last one counts.
    addEventListener('click', () => (tapped = performance.now()), { capture: true })

    async function watch() {
      await new Promise((opened) => window.eventHelper.on('changeModule', opened))
      changed = performance.now()
      const { baseView } = await window.mapStore.getUpArcgis()
      const view = baseView as typeof baseView & { updating: boolean }
      baseView.watch('updating', () => (changed = performance.now()))
      // A module asks for its own layers a moment after it has opened.
      while (view.updating || performance.now() - changed < 1500) {
        if (performance.now() - tapped > 60_000) throw new Error('The map did not come to rest')
        await new Promise((later) => setTimeout(later, 100))
      }
      if (!baseView.container.querySelector('img, canvas')) throw new Error('No map is on the screen')
      return changed - tapped
    }
    return { time: watch() }
  })
  await visit(page, module)
  return watching.evaluate(({ time }) => time)
}

/** Processor time of 30 idle seconds. Seconds in which a poll was under way are left out, and the rest is scaled up. */
async function idleCost(page: Page) {
  const seconds = 30
  const phone = await page.context().newCDPSession(page)
  // Or the sweeping up after the last screen would count.
  await phone.send('HeapProfiler.collectGarbage')
  let hasPolled: boolean
  const polled = () => (hasPolled = true)
  page.on('request', polled).on('requestfinished', polled)
  const costs: number[] = []
  for (let second = 0; second < seconds; second++) {
    hasPolled = false
    const cost = await effort(phone, () => new Promise((later) => setTimeout(later, 1000)))
    if (!hasPolled) costs.push(cost)
  }
  page.off('request', polled).off('requestfinished', polled)
  await phone.detach()
  if (costs.length < seconds / 3) throw new Error('The hidden screens hardly stop asking the servers')
  return (costs.reduce((sum, cost) => sum + cost, 0) / costs.length) * seconds
}

/** At full speed, since slowing the processor down keeps it busy. The home's own news ticker is subtracted. */
async function hiddenScreens({ usedPhone, addresses }: Bench) {
  const page = await usedPhone('chenjing')
  readAll(findAccount('chenjing')!)
  await page.goto(addresses.app)
  await enter(page, 'chenjing')
  await page.waitForTimeout(3000)
  const homeAlone = await idleCost(page)

  for (const tile of [...otherTiles, ...briefedFirst, ...mapModules]) {
    await (briefedFirst.includes(tile) ? signOff : visit)(page, tile)
    await page.waitForTimeout(1500)
    await goHome(page)
  }
  // The last request for the phone's position times out, and its toast fades.
  await page.waitForTimeout(20_000)
  return Math.max(0, (await idleCost(page)) - homeAlone)
}

export default (async (bench) => {
  // The limit is the noise between two idle spells; one animation that goes on costs many times as much.
  atMost('Hidden screens: processor time in 30 s, polls apart', await hiddenScreens(bench), 50)
  await Promise.all(bench.browser.contexts().map((context) => context.close()))

  for (const module of mapModules) {
    const page = await bench.signedIn()
    atMost(`First complete picture: ${module}`, await firstPicture(page, module), 2000)
    await page.context().close()
  }
}) satisfies Measurement
