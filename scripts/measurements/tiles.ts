import { findAccount } from '../../sandbox/accounts'
import { readAll } from '../../sandbox/services/appHome/messages'
import { briefedFirst, goHome, mapModules, otherTiles } from '../../walks/support/tour'
import { openModule } from '../../walks/support/mapPage'
import { atMost, rest, slowdown, timeUntil, type Measurement } from '../bench'

const ownMaps = ['应急调度', '农污巡检', '管线迁改']

/** What answers the tap, unless the screen itself is as quick. */
const frame = '.upcomingScreen'
/** The screen itself, not the title that stands in for it meanwhile. */
const screen = '#app:not(:has(.appHome, .upcomingScreen))'

/** Opens every tile of the home for the first time, one after the other on one phone. */
export default (async ({ signedIn }) => {
  readAll(findAccount('chenjing')!)
  const page = await signedIn('chenjing')
  const phone = await page.context().newCDPSession(page)
  const setSlowdown = (rate: number) => phone.send('Emulation.setCPUThrottlingRate', { rate })

  async function open(tile: string) {
    await rest(page)
    await setSlowdown(slowdown)
    const shown = briefedFirst.includes(tile) ? '[role=dialog]' : screen
    let answered = 0
    const whole = await timeUntil(page, { shown }, async () => {
      answered = await timeUntil(page, { shown: `${frame}, ${shown}` }, () => openModule(page, tile))
    })
    await setSlowdown(1)
    await rest(page)
    await goHome(page)
    return { answered, whole }
  }

  for (const [kind, limit, tiles] of [
    ['without a map', 145, [...otherTiles.filter((tile) => !ownMaps.includes(tile)), ...briefedFirst]],
    ['with a map', 270, [...mapModules, ...ownMaps]],
  ] as const) {
    const times: Awaited<ReturnType<typeof open>>[] = []
    for (const tile of tiles) times.push(await open(tile))
    const tell = (part: keyof (typeof times)[number], what: string, most: number) => {
      const slowest = Math.max(...times.map((time) => time[part]))
      const tile = tiles[times.findIndex((time) => time[part] === slowest)]
      atMost(`${what} of ${tiles.length} tiles ${kind}, the slowest: ${tile}`, slowest, most)
    }
    tell('answered', 'First frame', 100)
    tell('whole', 'Whole screen', limit)
  }
}) satisfies Measurement
