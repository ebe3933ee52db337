import type { Page } from '@playwright/test'

/** Frames a second while a finger flings the list in the middle of the screen by so many pixels; downwards if positive. */
export async function framesWhileFlinging(page: Page, distance: number): Promise<number> {
  // A list tells of its scrolling once in each frame.
  const frames = await page.evaluateHandle(() => {
    const times: number[] = []
    addEventListener('scroll', () => times.push(performance.now()), { capture: true })
    return times
  })
  const phone = await page.context().newCDPSession(page)
  await phone.send('Input.synthesizeScrollGesture', { x: 180, y: 400, yDistance: -distance, speed: 4000 })
  const times = await frames.jsonValue()
  if (times.length < 2) throw new Error('No list has scrolled')
  return ((times.length - 1) * 1000) / (times.at(-1)! - times[0]!)
}
