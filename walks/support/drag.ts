/*
 * Drags by raw touch events over a DevTools session, which only Chromium offers.
 */
import type { Page } from '@playwright/test'

/** A finger that is put down, moved and lifted again. */
export async function drag(page: Page, from: { x: number; y: number }, by: { x?: number; y?: number }, steps = 10) {
  const screen = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', from)
  for (let step = 1; step <= steps; step++) {
    // Reckoned from the start, not from the last point: with `by.x` 100 and 10 steps, the third
    // move is 30 along.
    await touch('touchMove', { x: from.x + ((by.x ?? 0) * step) / steps, y: from.y + ((by.y ?? 0) * step) / steps })
  }
  await touch('touchEnd')
}
