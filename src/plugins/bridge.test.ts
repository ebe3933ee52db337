/*
 * Checks on fake timers that a plug-in call stays pending until a shell appears, then gets that
 * shell's answer.
 */
import { expect, test, vi } from 'vitest'
import { callPlugin } from './bridge'

// With `standInPhone` undefined, `findShell` goes to its polling loop.
vi.mock('@settings', () => ({ default: {} }))

test('a deployment for phones waits for the shell and never answers from the stand-in', async () => {
  vi.useFakeTimers()
  const answered = vi.fn()
  void callPlugin('vpnPlugin', 'conn').then(answered, answered)
  await vi.advanceTimersByTimeAsync(60_000)
  await vi.dynamicImportSettled()
  expect(answered).not.toHaveBeenCalled()

  window.nativeShell = { has: () => true, exec: (_, __, ___, success) => success('tunnel'), on: () => () => {} }
  await vi.advanceTimersByTimeAsync(100)
  expect(answered).toHaveBeenCalledWith('tunnel')
  vi.useRealTimers()
})
