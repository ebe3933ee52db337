import type { Page } from '@playwright/test'

/** Keeps the next request to `url` from the server until the returned function is called. */
export async function holdRequest(page: Page, url: string | RegExp): Promise<() => void> {
  let letThrough = () => {}
  const held = new Promise<void>((done) => (letThrough = done))
  await page.route(url, (route) => held.then(() => route.continue()), { times: 1 })
  return letThrough
}
