import { gzipSync } from 'node:zlib'
import type { Response } from '@playwright/test'
import { submit, typeSmsCode } from '../../walks/support/signIn'
import { atMost, slowDown, timeUntil, type Measurement } from '../bench'

/** Up to the form, the app waits this long on purpose: the splash stays for a second. */
const splash = 1000

export default (async ({ usedPhone, addresses }) => {
  const page = await usedPhone('chenjing')
  await slowDown(page)
  const loaded: Response[] = []
  page.on('response', (response) => loaded.push(response))

  await page.goto(addresses.app)
  // Usable is what a finger would hit: no mask and no overlay lies on the field any more.
  const usable = await page.evaluate(
    () =>
      new Promise<number>((done) => {
        const watch = setInterval(() => {
          const field = document.querySelector('.appLogin input')
          const { x = 0, y = 0 } = field?.getBoundingClientRect() ?? {}
          if (!field || document.elementFromPoint(x + 5, y + 5) !== field) return
          clearInterval(watch)
          done(performance.now())
        }, 10)
      }),
  )

  const kilobytes = async (type: string) => {
    const parts = loaded.filter((response) => response.request().resourceType() === type)
    const sizes = await Promise.all(parts.map(async (part) => gzipSync(await part.body()).length))
    return sizes.reduce((sum, size) => sum + size, 0) / 1000
  }
  atMost('Scripts up to the sign-in form, compressed', await kilobytes('script'), 130, 'kB')
  atMost('Styles up to the sign-in form, compressed', await kilobytes('stylesheet'), 30, 'kB')
  atMost('Sign-in form usable, less the splash', usable - splash, 1500)

  await submit(page, 'chenjing')
  const tiles = await timeUntil(page, { shown: '.menuGrid button', answer: 'getUserMenu' }, () => typeSmsCode(page))
  atMost('Tiles after the answer with the menu', tiles, 500)
}) satisfies Measurement
