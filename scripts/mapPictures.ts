import type { Page } from '@playwright/test'
import { timeUntil } from './bench'

/**
 * Milliseconds from the last tap of `act` until the map has its last tile and picture and, on the map page, the module
 * is open. It fails when the map stays empty.
 */
export async function firstPicture(page: Page, act: () => Promise<unknown>): Promise<number> {
  const watching = await page.evaluateHandle(() => {
    /** A module asks for its own layers a moment after the map is there: only a longer rest means that it is done. */
    const rest = 1500
    let tapped = 0
    let changed = 0
    const note = () => void (changed = performance.now())
    addEventListener('click', () => (tapped = performance.now()), { capture: true })
    window.eventHelper.on('changeModule', note)
    const observer = new MutationObserver((changes) => {
      if (changes.some(({ target }) => (target as Element).matches('.zelkMap'))) note()
    })
    observer.observe(document.body, { subtree: true, attributeFilter: ['aria-busy'] })

    async function watch() {
      const limit = performance.now() + 60_000
      while (!document.querySelector('.zelkMap[aria-busy=false]') || performance.now() - changed < rest) {
        if (performance.now() > limit) throw new Error('The map did not come to rest')
        await new Promise((later) => setTimeout(later, 100))
      }
      observer.disconnect()
      const pictures = [...document.querySelectorAll<HTMLImageElement>('.zelkMap .ol-layers img')]
      const isShown = (picture: HTMLImageElement) => picture.naturalWidth && picture.getClientRects().length
      if (!pictures.length || !pictures.every(isShown)) throw new Error('The map is not on the screen')
      return changed - tapped
    }
    return { time: watch() }
  })
  await act()
  return watching.evaluate(({ time }) => time)
}

/** Milliseconds from the last tap of `act`, or from an answer, until the map shows a new picture of a map service. */
export async function nextPicture(page: Page, service: string, act: () => Promise<unknown>, answer?: RegExp) {
  const picture = `.zelkMap[aria-busy=false] img[src*="${service}/MapServer/export"]`
  const before = await page.locator(picture).getAttribute('src')
  return timeUntil(page, { shown: `${picture}:not([src=${JSON.stringify(before)}])`, answer }, act)
}
