/*
 * Checks what a step does when its answer is lost. Fake timers carry the clock, and `outcome`
 * turns a piece of work into its result or message and the seconds it took. `busyServer` and
 * `setUp` play servers that are slow, lose answers or cannot be reached. In `setUp` the tests
 * switch `line` between saves, while `records` shows what was really stored.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RequestFailure } from './requestFailure'
import { changed, createSteps, takeStep } from './steps'

const lost = () => new RequestFailure('请求超时', { unanswered: true })
const silence = () => new Promise<never>(() => {})

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 26, 10) }))
afterEach(() => void vi.useRealTimers())

/** How it ends, and after how many seconds. */
async function outcome<T>(work: Promise<T>) {
  const start = Date.now()
  // The handlers are attached before the clock moves, so a rejection is caught, and the seconds
  // are read when the work settles, not after the whole minute.
  const settled = work.then(
    (result) => [result, Math.round((Date.now() - start) / 1000)],
    (error: unknown) => [(error as Error).message, Math.round((Date.now() - start) / 1000)],
  )
  await vi.advanceTimersByTimeAsync(60_000)
  return settled
}

/** A server that works on for `late` seconds after the gateway has given up. */
function busyServer(late: number) {
  const start = Date.now()
  // With pauses that grow by a second, the looks fall at 0, 1, 3, 6 and 10 seconds, so a server
  // that is done after 8 is found out at 10. With `Infinity` the patience of 15 seconds runs out.
  return async () => (Date.now() - start >= late * 1000 ? 7 : undefined)
}

test.each([
  ['was taken at once', () => busyServer(0), [7, 0]],
  ['is taken after eight seconds', () => busyServer(8), [7, 10]],
  ['never arrived', () => busyServer(Infinity), ['请求超时', 15]],
  ['nobody can tell of', () => silence, ['请求超时', 15]],
])('a step that %s', async (_, findOn, expected) => {
  const find = findOn()
  expect(await outcome(takeStep({ run: () => Promise.reject(lost()), find }))).toEqual(expected)
})

test('only a change proves a step', async () => {
  const isOver = ({ state }: { state: string }) => state === 'over'
  const provedBy = (before: string, now: string) =>
    changed({ state: before }, () => Promise.resolve({ state: now }), isOver)()
  expect(await provedBy('open', 'over')).toEqual({ state: 'over' })
  // A record that was 'over' before proves nothing, whatever it is now.
  expect([await provedBy('open', 'refused'), await provedBy('over', 'over')]).toEqual([undefined, undefined])
})

/** A server that can lose its answers, and can be out of reach when it is asked afterwards. */
function setUp({ canUpdate = true } = {}) {
  const records: string[] = []
  const line = { losesAnswer: false, isDown: false }
  const steps = createSteps()
  const save = (record: string) =>
    steps.take<number>('hazard', {
      entered: record,
      async run() {
        records.push(record)
        // Thrown after the push, so the record is stored and just the answer is lost.
        if (line.losesAnswer) throw lost()
        return records.length
      },
      // The position plus one is the number that `run` answers. A 0 has to become undefined, or it
      // would count as found.
      find: async () => (line.isDown ? silence() : records.indexOf(record) + 1 || undefined),
      ...(canUpdate && {
        async update(number) {
          records[number - 1] = record
          if (line.losesAnswer) throw lost()
        },
      }),
    })
  return { records, line, save: async (record: string) => (await outcome(save(record)))[0] }
}

test('a record whose answer was lost is found again, and stored once', async () => {
  const { records, line, save } = setUp()
  line.losesAnswer = true
  expect(await save('hazard')).toBe(1)
  expect([await save('hazard'), records]).toEqual([1, ['hazard']])
})

test.each([
  ['the same again is the record that is there', {}, 'hazard', 1, ['hazard']],
  ['what has changed since is brought up to date', {}, 'worse hazard', 1, ['worse hazard']],
  ['or stored as another', { canUpdate: false }, 'worse hazard', 2, ['hazard', 'worse hazard']],
])('while nobody can look, nothing is sent: %s', async (_, options, second, number, stored) => {
  const { records, line, save } = setUp(options)
  Object.assign(line, { losesAnswer: true, isDown: true })
  expect([await save('hazard'), await save(second), records]).toEqual(['请求超时', '请求超时', ['hazard']])
  // The doubt still looks for 'hazard' and finds number 1. A second entry that differs then
  // overwrites record 1, or without `update` is pushed as number 2.
  Object.assign(line, { losesAnswer: false, isDown: false })
  expect([await save(second), records]).toEqual([number, stored])
})

test('who goes back to what he had entered first, after a lost answer, has that stored again', async () => {
  const { records, line, save } = setUp()
  await save('hazard')
  line.losesAnswer = true
  // A lost answer to an update makes the steps forget what was entered, so 'hazard' is sent again
  // below instead of being answered from memory.
  expect([await save('worse hazard'), records]).toEqual(['请求超时', ['worse hazard']])
  line.losesAnswer = false
  expect([await save('hazard'), records]).toEqual([1, ['hazard']])
})

test('a second try repeats only the steps that had not succeeded', async () => {
  const steps = createSteps()
  const save = vi.fn(async () => undefined)
  const dispatch = vi.fn(async () => 'sent').mockRejectedValueOnce(new RequestFailure('系统繁忙'))
  async function submit() {
    // `save` answers undefined and still counts as taken, since that is kept apart from the
    // result.
    await steps.take('save', save)
    return steps.take('dispatch', dispatch)
  }
  await expect(submit()).rejects.toThrow('系统繁忙')
  expect(await submit()).toBe('sent')
  expect(save).toHaveBeenCalledOnce()
})
