import type { Page, Route } from '@playwright/test'

/**
 * The server takes 20 seconds to answer the next request to `url`: so many pass for the app at once. What it asks
 * `beside` that is answered first.
 */
export async function answersSlowly(page: Page, url: RegExp, beside?: RegExp) {
  const isAnswered = (line: string) => line.startsWith('[成功]') && beside!.test(line)
  const answered = beside && page.waitForEvent('console', (message) => isAnswered(message.text()))
  const answer = async (route: Route) => {
    await answered
    await page.clock.fastForward(20_000)
    await route.continue()
  }
  await page.route(url, answer, { times: 1 })
}

/** The next answer to `url` lacks what `take` deletes of its data. */
export async function leavesOut<T>(page: Page, url: RegExp, take: (data: T) => void) {
  const answer = async (route: Route) => {
    const response = await route.fetch()
    const json = await response.json()
    take(json.data)
    await route.fulfill({ response, json })
  }
  await page.route(url, answer, { times: 1 })
}
