/*
 * Checks that merging keeps the first of two entries with one `usid`, and that chips tell a single
 * tap from a double one by time alone, which fake timers make exact.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { chipTaps, withAdded } from './selection'

afterEach(() => void vi.useRealTimers())

it('keeps what was picked first', () =>
  expect(
    withAdded(
      [{ usid: 'a', at: 1 }],
      [
        { usid: 'b', at: 2 },
        { usid: 'a', at: 3 },
      ],
    ),
  ).toEqual([
    { usid: 'a', at: 1 },
    { usid: 'b', at: 2 },
  ]))

// At 499 ms the first timer still waits, so the second tap removes. At 500 ms it has just fired,
// so the second tap counts as a new first one. Another chip has a timer of its own.
it.each([
  ['a', 499, ['remove a']],
  ['a', 500, ['locate a', 'locate a']],
  ['b', 100, ['locate a', 'locate b']],
])('answers a tap on a, and one on %s after %i ms', (usid, pause, expected) => {
  vi.useFakeTimers()
  const done: string[] = []
  const chips = chipTaps(
    (one) => done.push(`locate ${one.usid}`),
    (one) => done.push(`remove ${one.usid}`),
  )
  chips.tap({ usid: 'a' })
  vi.advanceTimersByTime(pause)
  chips.tap({ usid })
  vi.runAllTimers()
  expect(done).toEqual(expected)
})
