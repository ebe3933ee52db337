import { findAccount } from '../../sandbox/accounts'
import { readAll } from '../../sandbox/services/appHome/messages'
import { briefedFirst, goHome, mapModules, otherTiles } from '../../walks/support/tour'
import { openModule } from '../../walks/support/mapPage'
import { atMost, rest, slowdown, timeUntil, type Measurement } from '../bench'

const ownMaps = ['应急调度', '农污巡检', '管线迁改']

/** The screen itself, not the title that stands in for it while its code comes. */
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
    const time = await timeUntil(page, { shown }, () => openModule(page, tile))
    await setSlowdown(1)
    await rest(page)
    await goHome(page)
    return time
  }

  for (const [kind, tiles] of [
    ['without a map', [...otherTiles.filter((tile) => !ownMaps.includes(tile)), ...briefedFirst]],
    ['with a map', [...mapModules, ...ownMaps]],
  ] as const) {
    const times: number[] = []
    for (const tile of tiles) times.push(await open(tile))
    const slowest = Math.max(...times)
    atMost(`Slowest of ${tiles.length} tiles ${kind}: ${tiles[times.indexOf(slowest)]}`, slowest, 100)
  }
}) satisfies Measurement
