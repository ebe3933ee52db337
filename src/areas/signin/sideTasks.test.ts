/*
 * Tests the side jobs of a sign-in against spied services: the alias an account gets, the update
 * record, and the retry of a refused alias. The last two depend on state kept outside the
 * functions, in localStorage, signinState and the alias wanted last.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { logService } from '@/net/logService'
import { push } from '@/plugins/push'
import { checkAndSaveAppUpdateLog, initJPush, pushAlias } from './sideTasks'
import { signinState } from './signinState'

beforeEach(() => {
  vi.restoreAllMocks()
  vi.spyOn(console, 'log').mockImplementation(() => {})
})

test.each([
  ['liwei', 'debug', 'liwei'],
  ['debug_liwei', 'debug', 'liwei'],
  ['debugliwei', 'debug', 'debugliwei'],
  // Without a debug word no account is a test account.
  ['li_wei', '', 'li_wei'],
])('%s, debug word "%s": messages go to %s', (account, debugWord, alias) => {
  expect(pushAlias(account, debugWord)).toBe(alias)
})

test('an update is logged until the server has taken the record, and then never again', async () => {
  localStorage.setItem('appVersion', '2.9.0')
  signinState.appVersion = '2.10.0'
  // The first save fails and leaves 2.9.0 stored, so the second sign-in saves again and stores
  // 2.10.0. The third finds nothing newer, which makes two calls.
  const save = vi.spyOn(logService, 'saveSystemLog').mockRejectedValueOnce(new Error('offline')).mockResolvedValue(null)
  for (let signIns = 0; signIns < 3; signIns++) await checkAndSaveAppUpdateLog()
  expect(save).toHaveBeenCalledTimes(2)
  expect(save).toHaveBeenLastCalledWith(
    expect.objectContaining({ clientBrowser: 'Android:2.9.0更新至2.10.0', clientVersion: 'Android-2.9.0' }),
  )
  expect(localStorage.getItem('appVersion')).toBe('2.10.0')
})

test('messages reach the user of now: a refused alias is tried once more, but not over the next user', async () => {
  vi.useFakeTimers()
  // A rejection in debug, init or getRegistrationId would end initJPush before it reaches the
  // alias.
  for (const answer of ['debug', 'init', 'isStopped', 'areNoticesAllowed', 'getRegistrationId'] as const) {
    vi.spyOn(push, answer).mockResolvedValue('' as never)
  }
  vi.spyOn(push, 'isAvailable').mockResolvedValue(true)
  const setAlias = vi.spyOn(push, 'setAlias').mockRejectedValue(new Error('busy'))

  void initJPush('liwei')
  // Each attempt waits 5 seconds first, so the calls fall at 5 and 10 seconds, and then no retry
  // is left.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(setAlias.mock.calls).toEqual([['liwei'], ['liwei']])

  void initJPush('liwei')
  await vi.advanceTimersByTimeAsync(6000)
  // At 6 seconds the first attempt has failed and its retry is waiting. The new name makes that
  // retry return without a call.
  void initJPush('chenjing')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(setAlias.mock.calls.slice(2)).toEqual([['liwei'], ['chenjing'], ['chenjing']])
  vi.useRealTimers()
})
