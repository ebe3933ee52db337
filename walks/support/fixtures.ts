import { resolve } from 'node:path'
import { test as base, type Page } from '@playwright/test'
import type { PhoneEvent } from '../../src/plugins/bridge'
import type { AnswersChange } from '../../src/plugins/browser/answers'
import { resetAt } from '../../sandbox/clock'
import { startSandbox } from '../../sandbox/server'
import { site } from './build'

export { expect } from '@playwright/test'

interface Phone {
  /** Sets what the phone's plug-ins answer, before the app is opened. */
  answers: (change: AnswersChange) => Promise<void>
  /** This phone has been used before: its VPN was started once. */
  used: () => Promise<void>
  /** Somebody presses the back key, or the app returns from the background. */
  happens: (event: PhoneEvent) => Promise<void>
}

/**
 * Each worker has a sandbox of its own, so that walks side by side don't meet. It runs in the same
 * process: a walk may read and change its state by import.
 */
export const test = base.extend<{ phone: Phone; anotherPhone: () => Promise<Page> }, { sandbox: string }>({
  sandbox: [
    // eslint-disable-next-line no-empty-pattern -- the runner wants the pattern
    async ({}, use) => {
      const sandbox = await startSandbox({ port: 0, host: '127.0.0.1', site: resolve(site) })
      await use(sandbox.address)
      sandbox.close()
    },
    { scope: 'worker' },
  ],
  baseURL: ({ sandbox }, use) => use(sandbox),
  page: async ({ page }, use) => {
    // Ten in the morning on the phone and for whoever measures, whatever the hour: some rules change in the evening.
    const today = new Date().toISOString().slice(0, 10)
    resetAt(`${today} 10:00`)
    await prepare(page, new Date(`${today}T10:00:00+08:00`).getTime())
    await use(page)
  },
  /** Hands out phones of colleagues who work at the same time. */
  anotherPhone: async ({ page, browser }, use) => {
    const others: Page[] = []
    await use(async () => {
      const other = await browser.newPage()
      others.push(other)
      await prepare(other, await page.evaluate(() => Date.now()))
      return other
    })
    await Promise.all(others.map((other) => other.close()))
  },
  phone: async ({ page }, use) => {
    await use({
      answers: (change) => onFirstLoad(page, 'browserPhone', JSON.stringify(change)),
      used: () => onFirstLoad(page, 'vpnInited', 'true'),
      happens: (event) => page.evaluate((name) => void window.dispatchEvent(new CustomEvent(`phone:${name}`)), event),
    })
  },
})

async function prepare(page: Page, time: number) {
  await page.clock.install({ time })
  // Under this clock an event gets its time when that is first read. Read late, two taps would seem hasty.
  await page.addInitScript(() => addEventListener('click', (event) => void event.timeStamp, { capture: true }))
}

/** Puts a text into the phone's storage once, so that a later reload finds what the app has made of it. */
async function onFirstLoad(page: Page, name: string, text: string) {
  await page.addInitScript(
    ([key, value]) => {
      const mark = `walk:${key}`
      if (localStorage.getItem(mark)) return
      localStorage.setItem(mark, 'set')
      localStorage.setItem(key!, value!)
    },
    [name, text],
  )
}
