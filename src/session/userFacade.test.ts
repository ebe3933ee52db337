/*
 * Tests the session's refresh timer and the menu kept between screens, with userApi's requests
 * replaced by spies. Fake timers let half hours pass at once. The facade keeps one timer for the
 * whole module, so it is stopped after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RequestFailure } from '@/net/requestLayer'
import { changeUser } from '@/shell/session'
import { userApi } from './userApi'
import { userFacade } from './userFacade'

const halfAnHour = 30 * 60 * 1000

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  // Goes first, while the fake clock that made the timer is still in place.
  userFacade.stopRefreshToken()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('one timer refreshes a session, however often somebody signs in', async () => {
  const refresh = vi.spyOn(userApi, 'refreshToken').mockResolvedValue({ success: true })
  const failed = vi.fn()
  userFacade.startRefreshTokenInterval(failed)
  userFacade.startRefreshTokenInterval(failed)
  await vi.advanceTimersByTimeAsync(2 * halfAnHour)
  // Two half hours give two refreshes; a second timer left running would make it four.
  expect(refresh).toHaveBeenCalledTimes(2)
  expect(failed).not.toHaveBeenCalled()
})

test.each([
  ['that does not get through is told once', new RequestFailure('网络连接失败'), 1],
  ['in an ended session is told by other means', new RequestFailure('权限验证失败', { expired: true }), 0],
])('a refresh %s', async (_, failure, times) => {
  vi.spyOn(userApi, 'refreshToken').mockRejectedValue(failure)
  const failed = vi.fn()
  userFacade.startRefreshTokenInterval(failed)
  // Three periods pass, but the first failure stops the timer, so failed is called once at most.
  await vi.advanceTimersByTimeAsync(3 * halfAnHour)
  expect(failed).toHaveBeenCalledTimes(times)
})

test('a menu that comes late is not kept for the next user', async () => {
  // Replaced by the promise's own resolver below, so the test chooses when the first menu arrives.
  let answer = (_: { data: { funUrl: string }[] }) => {}
  vi.spyOn(userApi, 'getUserMenu')
    .mockReturnValueOnce(new Promise((done) => (answer = done)))
    .mockResolvedValueOnce({ data: [{ funUrl: 'aqsc' }] })
  userFacade.setToken('first')
  await changeUser('liwei')
  const late = userFacade.getUserMenu()
  // The token tells the sessions apart: the late menu was asked for under the first one, so it is
  // returned but not kept.
  userFacade.setToken('second')
  await changeUser('waibao')
  answer({ data: [{ funUrl: 'yjdd' }] })
  await late
  expect(await userFacade.getUserMenu()).toEqual([{ funUrl: 'aqsc' }])
})
