/*
 * Drives the start chain on fake timers, with a device that becomes ready only when the test calls
 * arrive, and watches the overlay that reports a missing shell.
 */
import { expect, test, vi } from 'vitest'
import { startChain } from './startChain'

/**
 * Hoisted because the mock factories run before the module's ordinary constants exist.
 */
const { overlay, shell } = vi.hoisted(() => ({
  overlay: { fail: vi.fn(), close: vi.fn() },
  shell: { arrive: () => {} },
}))
vi.mock('@/shell/dialogs', async (original) => ({ ...(await original<object>()), lock: () => overlay }))
vi.mock('@/plugins/device', async (original) => {
  // A platform without further steps, so that the chain ends there.
  const deviceReady = new Promise((resolve) => (shell.arrive = () => resolve('other')))
  return { ...(await original<object>()), deviceReady }
})

test('the user is told when the shell does not come, and the message goes when it does', async () => {
  vi.useFakeTimers()
  startChain()
  // The splash takes 1 second before the 10-second limit begins, so the message is due at 11
  // seconds.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(overlay.fail).not.toHaveBeenCalled()

  await vi.advanceTimersByTimeAsync(1000)
  expect(overlay.fail).toHaveBeenCalledWith('无法使用手机功能，请退出后从手机桌面重新打开APP')
  expect(overlay.close).not.toHaveBeenCalled()

  shell.arrive()
  await vi.advanceTimersByTimeAsync(0)
  expect(overlay.close).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
