/*
 * Runs the two kept station lists against a test back end and tells by the station number in an
 * answer which load it came from. A table takes each list through calls with the clock moved in
 * between; the tests after it cover overlapping calls and a change of user.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)

const second = 1000
const minute = 60 * second
const failing = { success: false, code: 500, msg: '系统繁忙' }

let loads: number
/** The nth load answers station n, unless it is told otherwise. */
const answer = (others: Record<number, object> = {}) => {
  loads = 0
  backEnd.answers(() => {
    loads++
    return { body: others[loads] ?? { code: 200, data: [{ imei: String(loads) }] } }
  })
}

/** As at the start of the app. */
async function start() {
  // The kept lists and `distrusted` live in the module, so without a fresh import a failure in one
  // case would spoil the next. The session is imported after the reset too, so that `changeUser`
  // reaches this very facade.
  vi.resetModules()
  const { deviceIotFacade: facade } = await import('./deviceIotFacade')
  const { changeUser } = await import('@/shell/session')
  await changeUser('liwei')
  return {
    changeUser,
    full: facade.getCurrentUserFacilitysMonitor,
    rows: facade.getCurrentUserFacilitysMonitorMin,
  }
}

const numbers = (list: { imei: string }[]) => list.map(({ imei }) => Number(imei))

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  answer()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/**
 * `after` is in milliseconds and counts from the call before, not from the start.
 */
type Call = [after: number, answers: number[] | 'failure', force?: boolean]

// The limits differ by a millisecond: the full list still serves at an age of exactly 120,000, the
// rows no longer at 60,000. After the forced load at one minute, the last call comes three minutes
// after the first load but two after the second, so station 2 is still served.
test.each<[string, 'full' | 'rows', Record<number, object>, Call[]]>([
  [
    'serves for two minutes',
    'full',
    {},
    [
      [0, [1]],
      [2 * minute, [1]],
      [1, [2]],
    ],
  ],
  [
    'takes over what a forced load brings',
    'full',
    {},
    [
      [0, [1]],
      [minute, [2], true],
      [2 * minute, [2]],
    ],
  ],
  [
    'does not serve when it is empty',
    'full',
    { 1: { code: 200, data: [] } },
    [
      [0, []],
      [0, [2]],
    ],
  ],
  [
    'never serves again after a failure',
    'full',
    { 2: failing },
    [
      [0, [1]],
      [0, [], true],
      [0, [3]],
      [0, [4]],
    ],
  ],
  [
    'takes an answer without stations for a failure',
    'full',
    { 1: { success: true } },
    [
      [0, []],
      [0, [2]],
      [0, [3]],
    ],
  ],
  [
    'serves for a minute',
    'rows',
    {},
    [
      [0, [1]],
      [minute - 1, [1]],
      [1, [2]],
    ],
  ],
  ['leaves out empty rows', 'rows', { 1: { code: 200, data: [null, { imei: '1' }] } }, [[0, [1]]]],
  [
    'takes over what a forced load brings',
    'rows',
    {},
    [
      [0, [1]],
      [0, [2], true],
      [0, [2]],
    ],
  ],
  [
    'survives a failure',
    'rows',
    { 2: failing },
    [
      [0, [1]],
      [0, 'failure', true],
      [0, [1]],
    ],
  ],
])('the kept list %s (%s)', async (_, which, others, calls) => {
  answer(others)
  const facade = await start()
  for (const [after, answers, force] of calls) {
    vi.setSystemTime(Date.now() + after)
    // Only the short rows pass a failure on; the full list turns it into an empty list.
    if (answers === 'failure') await expect(facade[which](force)).rejects.toMatchObject({ msg: '系统繁忙' })
    else expect(numbers(await facade[which](force))).toEqual(answers)
  }
})

test('one load answers all who ask for the full list meanwhile, each with a list of their own', async () => {
  const { full } = await start()
  // Even the forced call joins the load under way.
  const lists = await Promise.all([full(), full(), full(true)])
  expect(lists.map(numbers)).toEqual([[1], [1], [1]])
  expect(loads).toBe(1)
  lists[0].pop()
  expect(numbers(await full())).toEqual([1])
})

test('the next user gets nothing that was kept or under way for the last one', async () => {
  const { changeUser, full, rows } = await start()
  await rows()
  // Loads 2 and 3 start here for the first user and are awaited only after the second has loads 4
  // and 5.
  const late = [full(), rows(true)]
  await changeUser('waibao')
  const own = await Promise.all([full(), rows()])
  await Promise.all(late)
  expect(loads).toBe(5)
  expect(await Promise.all([full(), rows()])).toEqual(own)
})
