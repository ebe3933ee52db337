import type { Browser, Page } from '@playwright/test'
import manifest from '../package.json' with { type: 'json' }
import { findAccount } from '../sandbox/accounts'
import { enter } from '../walks/support/signIn'

/** How much slower than this machine the phone is. */
export const slowdown = 4

/** A file in `measurements/` exports one as its default. It finds the sandbox as on the first morning. */
export type Measurement = (bench: Bench) => Promise<void>
export type Bench = ReturnType<typeof benchOf>

/** Where the sandbox serves the app as phones get it, and the pages with samples beside it. */
interface Addresses {
  app: string
  samples: string
}

export function benchOf(browser: Browser, addresses: Addresses) {
  /** A phone that shows nothing yet, at full speed. */
  async function blankPhone() {
    const page = await browser.newPage({
      viewport: { width: 375, height: 812 },
      deviceScaleFactor: 2,
      hasTouch: true,
      isMobile: true,
      locale: 'zh-CN',
    })
    // The script runner gives functions their names through this, also those that are sent to a page.
    await page.addInitScript('window.__name = (named) => named')
    return page
  }

  /** A phone that is in use and whose content is up to date, as on most mornings. */
  async function usedPhone(loginName: string) {
    findAccount(loginName)!.version = manifest.versionAndroid
    const page = await blankPhone()
    await page.addInitScript((name) => {
      localStorage.setItem('vpnInited', 'true')
      localStorage.setItem('zelkUserName', name)
      // Nobody is there to answer whether the map shall jump to the phone.
      localStorage.setItem('browserPhone', localStorage.getItem('browserPhone') ?? '{"position":{"answer":"silent"}}')
    }, loginName)
    return page
  }

  return {
    browser,
    addresses,
    blankPhone,
    usedPhone,
    /** A slow phone that shows somebody's home screen. */
    async signedIn(loginName = 'chenjing') {
      const page = await usedPhone(loginName)
      await page.goto(addresses.app)
      await enter(page, loginName)
      await slowDown(page)
      return page
    },
  }
}

export async function slowDown(page: Page, rate = slowdown) {
  const phone = await page.context().newCDPSession(page)
  await phone.send('Emulation.setCPUThrottlingRate', { rate })
}

function row(what: string, value: string, wanted: string, isMet: boolean) {
  console.log(`${what.padEnd(60)} ${value.padStart(10)}   (${wanted})${isMet ? '' : '   MISSED'}`)
}

/** Prints a row of the table. */
export const atMost = (what: string, value: number, limit: number, unit = 'ms') =>
  row(what, `${value.toFixed(unit === 'ms' ? 0 : 1)} ${unit}`, `at most ${limit} ${unit}`, value <= limit)

export const atLeast = (what: string, value: number, limit: number) =>
  row(what, value.toFixed(0), `at least ${limit}`, value >= limit)

/** Waits until the page asks for nothing and has nothing to do, as it is when a user has read it. */
export async function rest(page: Page) {
  while (await page.waitForEvent('request', { timeout: 300 }).catch(() => false));
  // A page on which nothing moves may never be told that it is idle.
  await page.evaluate(() => new Promise((idle) => requestIdleCallback(idle, { timeout: 200 })))
}

/** The middle one of three tries, for what differs much from one to the next. */
export async function median(measure: () => Promise<number>) {
  const times = [await measure(), await measure(), await measure()]
  return times.sort((a, b) => a - b)[1]!
}

interface Awaited {
  /** A CSS selector of what the user waits for. */
  shown: string
  /** A text that it holds then. */
  text?: string
  /** How many of them there are then, at least. */
  count?: number
  /** Part of an address: the time counts from the last answer from there, and not from the last tap or key. */
  answer?: string | RegExp
}

/**
 * Milliseconds from the last tap or key of `act` until something is painted. It fails when that was on the screen
 * before, or never comes: a figure about what nobody sees would be worthless.
 */
export async function timeUntil(page: Page, awaited: Awaited, act: () => Promise<unknown>): Promise<number> {
  const watching = await page.evaluateHandle(({ shown, text = '', count = 1, answer }) => {
    const isShown = () =>
      [...document.querySelectorAll(shown)].filter(
        (one) => one.textContent.includes(text) && one.getClientRects().length,
      ).length >= count
    if (isShown()) throw new Error(`${shown} ${text} is on the screen already`)
    let begun = 0
    const stop = new AbortController()
    for (const input of ['click', 'input']) {
      addEventListener(input, () => (begun = performance.now()), { capture: true, signal: stop.signal })
    }
    performance.clearResourceTimings()

    async function watch() {
      const limit = performance.now() + 60_000
      while (!isShown()) {
        if (performance.now() > limit) throw new Error(`${shown} ${text} did not come`)
        await new Promise(requestAnimationFrame)
      }
      stop.abort()
      // This is the beginning of the frame that shows it; the next task runs when that frame is painted.
      await scheduler.postTask(() => {}, { priority: 'user-blocking' })
      const answers = (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
        .filter(({ name }) => answer && (typeof answer === 'string' ? name.includes(answer) : answer.test(name)))
        .map(({ responseEnd }) => responseEnd)
      const from = answer ? Math.max(0, ...answers) : begun
      if (!from) throw new Error(`Nothing came before ${shown} ${text} to count from`)
      return performance.now() - from
    }
    return { time: watch() }
  }, awaited)
  await act()
  return watching.evaluate(({ time }) => time)
}
