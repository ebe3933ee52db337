import type { Page } from '@playwright/test'

/** Opens a screen as other screens do, with what they hand over. */
export async function openScreen(page: Page, path: string, query: Record<string, unknown> = {}) {
  const texts = Object.entries(query).map(([name, value]) => [
    name,
    typeof value === 'string' ? value : JSON.stringify(value),
  ])
  const address = `#${path}?${new URLSearchParams(Object.fromEntries(texts))}`
  await page.evaluate((hash) => void (location.hash = hash), address)
}
