/*
 * Checks the helpers for waiting, pacing and copying, with fake timers so that the clock moves
 * only when a test advances it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { mapUtils } from './mapUtils'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a promise that somebody else fulfils', async () => {
  const map = mapUtils.customPromise<string>()
  expect(map.state).toBe('pending')
  map.resolve('ready')
  map.resolve('too late')
  expect(map.state).toBe('resolved')
  expect(await map).toBe('ready')
})

test('calls in a row: one after the last, or a few on the way and the last', () => {
  const [after, onTheWay] = [vi.fn(), vi.fn()]
  const calls = [mapUtils.debounce(after, 200), mapUtils.throttle(onTheWay, 100)]
  // Calls come at 0, 50, 100, 150 and 200. The throttle's rests end at 100, 200 and 300 and bring
  // the latest missed call each time: 50, then 150, which has replaced 100, then 200. The debounce
  // runs at 400.
  for (let time = 0; time < 250; time += 50) {
    for (const call of calls) call(time)
    vi.advanceTimersByTime(50)
  }
  expect(after).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  expect(after.mock.calls).toEqual([[200]])
  expect(onTheWay.mock.calls).toEqual([[0], [50], [150], [200]])
})

test('a copy shares no record and no list with what it was made from', () => {
  const bought = new Date()
  const form = reactive({ name: '甲', bought, parts: [{ size: 1 }] })
  const copy = mapUtils.deepClone(form)
  copy.parts[0]!.size = 2
  copy.parts.push({ size: 3 })
  expect(form).toEqual({ name: '甲', bought, parts: [{ size: 1 }] })
  expect(copy.bought).toEqual(bought)
})
