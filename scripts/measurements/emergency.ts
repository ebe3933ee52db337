/*
 * Measures the emergency map with 300 cars and 1,000 points: the work of drawing a poll's answers,
 * the frames while panning, and what piles up in two hours of polls. The page's clock is a played
 * one, so the script brings on each poll by moving the clock forward. The city is crowded before
 * the page opens, and the timers are wrapped before the module is opened, so that those it sets
 * are counted.
 */
import type { CDPSession, Page, Route } from '@playwright/test'
import { startWarning } from '../../sandbox/services/appEmergencyCommand/command'
import { addTurnOut } from '../../sandbox/services/appEmergencyCommand/crews'
import { cars } from '../../sandbox/services/appEmergencyCommand/fleet'
import { notices } from '../../sandbox/services/appEmergencyCommand/notices'
import { crossing, places, pointWkt } from '../../sandbox/services/appEmergencyCommand/places'
import { needWarning } from '../../sandbox/services/appEmergencyCommand/records'
import { gzToBd09 } from '../../sandbox/services/common/coordinates'
import { enter } from '../../walks/support/signIn'
import { atLeast, atMost, slowdown, type Measurement } from '../bench'
import { effort } from '../effort'
import { dragging } from './map'

/**
 * Milliseconds that the clock moves for one poll. Both requests have to fall due within them, or
 * the waits for their answers would time out.
 */
const poll = 6000
/** The answers of a poll that are drawn. */
const drawn = ['getCarInfosByNums', 'getAllDefenceAndWaterPoint']

/** A warning with 300 cars on the move and 1,000 points. */
function crowdTheCity() {
  startWarning()
  notices.value = []
  // Lays a grid, row by row. With 14 in a row, index 15 is column 1 - 7 = -6 and row 1 - 12 = -11.
  const spot = (index: number, perRow: number) =>
    crossing((index % perRow) - perRow / 2, Math.floor(index / perRow) - 12)
  const plates = Array.from({ length: 300 }, (_, index) => `粤B·${index}`)
  cars.value.push(...plates.map((plate, index) => ({ ...cars.value[1]!, plate, depot: spot(index, 14) })))
  addTurnOut({ startId: needWarning().startId, userId: 2156, otherCars: plates.join() })
  for (let index = 0; index < 1000; index++) {
    const place = gzToBd09(spot(index, 32))
    // What comes after the copied place replaces its values, so coordinates and wkt both tell of
    // the new spot.
    places.value.push({ ...places.value[0]!, ...place, oid: 1000 + index, type: '新增风险点', wkt: pointWkt(place) })
  }
}

/** Lets the time of one poll pass, and waits until its answers are there. */
async function nextPoll(page: Page) {
  // The waits begin before the clock moves; a quick answer could be missed otherwise.
  const answers = drawn.map(async (name) => (await page.waitForResponse(new RegExp(name))).finished())
  await page.clock.fastForward(poll)
  await Promise.all(answers)
}

/** Milliseconds of processor time from the answers of a poll to the frame in which the cars have moved. */
async function drawingOfPoll(page: Page, phone: CDPSession) {
  // Catches the next request of each kind and holds it back. After that one the route is used up,
  // and later polls pass freely.
  const held = drawn.map((name) => new Promise<Route>((hold) => void page.route(new RegExp(name), hold, { times: 1 })))
  // The promise is wrapped in an object, since evaluateHandle would wait for a bare one and the
  // clock would never move on.
  const watching = await page.evaluateHandle(() => ({
    painted: new Promise((done) => {
      const observer = new MutationObserver(() => {
        observer.disconnect()
        // The page's clock is played, its frames too; an observer of intersections follows a real one.
        const afterFrame = new IntersectionObserver(() => done(afterFrame.disconnect()))
        afterFrame.observe(document.body)
      })
      for (const car of document.querySelectorAll('[data-type=marker_emergencyCar]')) {
        // A change of any car's style counts as movement. If a poll moved no car, the promise
        // would stay open.
        observer.observe(car, { attributeFilter: ['style'] })
      }
    }),
  }))
  await page.clock.fastForward(poll)
  const routes = await Promise.all(held)
  return effort(phone, async () => {
    // The requests are let go only within the measured span, so the work of asking is not counted.
    await Promise.all(routes.map((route) => route.continue()))
    await Promise.all(routes.map(async (route) => (await route.request().response())!.finished()))
    await watching.evaluate(({ painted }) => painted)
  })
}

/** Keeps count of the timers that are waiting. */
function countTimers() {
  const waiting = new Set<number | undefined>()
  // The page's own functions are kept, since the new ones still have to call them. Timers set
  // earlier are not in the count.
  const { setTimeout: set, clearTimeout: clear } = window
  Object.assign(window, {
    waiting,
    setTimeout(run: (...given: unknown[]) => void, delay?: number, ...given: unknown[]) {
      // A timer leaves the set just before it runs, so one that sets itself again is still counted
      // once.
      const id: number = set(() => waiting.delete(id) && run(...given), delay)
      waiting.add(id)
      return id
    },
    clearTimeout(id?: number) {
      waiting.delete(id)
      clear(id)
    },
  })
}

export default (async ({ usedPhone, addresses }) => {
  crowdTheCity()
  const page = await usedPhone('yingjizhiban')
  await page.clock.install()
  await page.goto(addresses.app)
  await enter(page, 'yingjizhiban')
  await page.evaluate(() => localStorage.removeItem('browserPhone'))
  await page.evaluate(countTimers)
  await page.getByRole('button', { name: '应急调度' }).click()
  await page.locator('[data-type=marker_emergencyCar]').nth(299).waitFor({ state: 'attached' })
  await page.locator('[data-type=marker_polyline_userDuty]').nth(999).waitFor({ state: 'attached' })
  await page.locator('.ecMap[data-ready=true]').waitFor()
  const phone = await page.context().newCDPSession(page)

  const polls = async (count: number) => {
    for (let done = 0; done < count; done++) await nextPoll(page)
  }
  await polls(5)
  let drawing = 0
  // Adds up tenths, which makes the mean of ten polls. Five polls have passed uncounted by then.
  for (let done = 0; done < 10; done++) drawing += (await drawingOfPoll(page, phone)) / 10
  atMost('Emergency: 300 cars and 1,000 points after the answers', drawing * slowdown, 100)
  atLeast('Emergency: frames a second while panning', await dragging(page, phone), 50)

  async function held() {
    // Without this, garbage not yet collected would count as memory in use.
    await phone.send('HeapProfiler.collectGarbage')
    const { usedSize } = await phone.send('Runtime.getHeapUsage')
    const { nodes } = await phone.send('Memory.getDOMCounters')
    const timers = await page.evaluate(() => (window as unknown as { waiting: Set<number> }).waiting.size)
    return { megabytes: usedSize / 1e6, nodes, timers }
  }
  await polls(20)
  const before = await held()
  // 7,200,000 ms / 6000 ms = 1200 polls. The state before them is taken after 20 others, so that
  // what the panning and the first polls leave behind is in both counts.
  await polls((2 * 3_600_000) / poll)
  const after = await held()
  atMost('Emergency: more elements after two hours of polls', after.nodes - before.nodes, 0, '')
  atMost('Emergency: more timers after two hours of polls', after.timers - before.timers, 0, '')
  atMost('Emergency: more memory after two hours of polls', after.megabytes - before.megabytes, 2, 'MB')
  await page.close()
}) satisfies Measurement
