/*
 * Tests how the day's check-ins follow the clock, the user and late answers. A spy stands for the
 * request, so each test decides what the server knows, while the list behind userStore is the real
 * one. All tests share that list, so a change of user empties it between them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { monitorStatService } from '@/net/monitorStatService'
import { changeUser } from '@/shell/session'
import { loadDayPunches } from './dayPunches'
import { userStore } from './userStore'

const history = vi.spyOn(monitorStatService, 'getMonitorCheckHistory')
const done = () => userStore.getUserPunchCardRecord().map(({ checkPoint }) => checkPoint)
const answer = (...points: string[]) => ({ records: points.map((checkPoint) => ({ checkPoint })) })

beforeEach(async () => {
  // Months count from 0: this is 1 May, a minute before midnight. Only Date is faked, so the
  // timers behind vi.waitFor keep running.
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 23, 59), toFake: ['Date'] })
  await changeUser('liwei')
  history.mockReset().mockResolvedValue(answer('猎德'))
})
afterEach(async () => {
  await changeUser('nobody')
  vi.useRealTimers()
})

test('at midnight every point is due again, and what was done since is asked for', async () => {
  await loadDayPunches('liwei')
  expect(done()).toEqual(['猎德'])
  vi.setSystemTime(new Date(2026, 4, 2, 0, 1))
  history.mockResolvedValue(answer('沥滘'))
  expect(userStore.getUserHasPunchCard('猎德')).toBe(false)
  await vi.waitFor(() => expect(done()).toEqual(['沥滘']))
  expect(history.mock.lastCall![0]).toMatchObject({ reportTimeStart: '2026-05-02', loginName: 'liwei' })
  // Polling done() reads the outdated list repeatedly, but a request equal to the one under way is
  // not sent again.
  expect(history).toHaveBeenCalledTimes(2)
})

test('who checks in before the list has come has done so', async () => {
  const loading = loadDayPunches('liwei')
  userStore.setUserPunchCardRecord({ checkPoint: '大坦沙' })
  await loading
  expect(done()).toEqual(['猎德', '大坦沙'])
})

test('an answer for another user or for yesterday counts for nobody', async () => {
  // This request has its answer 猎德 before the mock is changed below.
  const forLast = loadDayPunches('liwei')
  await changeUser('chenjing')
  history.mockResolvedValue(answer())
  await Promise.all([forLast, loadDayPunches('chenjing')])
  expect(done()).toEqual([])

  // Once only: the last done() finds a list of 1 May, asks anew and gets the empty answer.
  history.mockResolvedValueOnce(answer('猎德'))
  const forYesterday = loadDayPunches('chenjing')
  vi.setSystemTime(new Date(2026, 4, 2, 0, 1))
  await forYesterday
  expect(done()).toEqual([])
})
