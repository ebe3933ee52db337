/*
 * Runs `useDuty` inside a mounted app, because its poll starts on mount and stops with the scope.
 * Time is faked and the service mocked, so tests steer it through `turnOut`, the clock and bus
 * events, then look at duty, trip, requests or dialogs.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, type App } from 'vue'
import { emergencyService, type TurnOutState } from '@/net/emergencyService'
import { setToken } from '@/net/requestLayer'
import { shown } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { storedTrip } from '../handedOver'
import { useDuty, type Duty } from './useDuty'

const ok = <T>(data: T) => ({ success: true, data })
const payload = { dutyNavigationRoutes: [], durationSeconds: 60, carName: '粤A·D1001' }
let turnOut: TurnOutState
let duty: Duty
let app: App

beforeEach(async () => {
  vi.useFakeTimers()
  setToken('token')
  turnOut = '未出勤'
  vi.spyOn(emergencyService, 'queryReserveStart').mockResolvedValue(ok({ reserve: 'yes', startId: 1 }))
  vi.spyOn(emergencyService, 'getBeforeTurnOut').mockResolvedValue(ok({ teamType: '标准组' }))
  vi.spyOn(emergencyService, 'updateDistanceState').mockResolvedValue(ok(false))
  // Reads `turnOut` at each call, so a test can change the server's answer midway.
  vi.spyOn(emergencyService, 'toGetTurnOutInfo').mockImplementation(async () => ok({ turnOut, toReportArrival: 1 }))
  app = createApp({
    setup() {
      duty = useDuty(() => {})
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(0)
})

afterEach(() => {
  app.unmount()
  for (const dialog of shown.dialogs) dialog.answer(false)
  localStorage.clear()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('an answer from before the turn-out does not take the duty away', async () => {
  let answerLate = () => {}
  // Holds back one answer, which the poll's round at six seconds takes. The event then outdates
  // that read, so its '未出勤' is discarded when it arrives.
  vi.mocked(emergencyService.toGetTurnOutInfo).mockReturnValueOnce(
    new Promise((answer) => (answerLate = () => answer(ok({ turnOut: '未出勤' })))),
  )
  await vi.advanceTimersByTimeAsync(6000)
  turnOut = '已出勤未到位'
  eventBus.emit('ec-startPlan-startReport', payload)
  answerLate()
  await vi.advanceTimersByTimeAsync(0)
  expect([duty.state.warningHandleMode, duty.trip.route.showDutyNavigation]).toEqual(['onDuty', true])
})

test('a restart takes up the drive, and the arrival is announced once', async () => {
  turnOut = '已出勤未到位'
  storedTrip.set(payload)
  // The poll calls only `read`, so this is the first visit and it finds the stored trip.
  await duty.initInterface()
  vi.mocked(emergencyService.updateDistanceState).mockResolvedValue(ok('true'))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(emergencyService.updateDistanceState).toHaveBeenCalledOnce()
  expect(shown.dialogs.map(({ message }) => message)).toEqual(['已到达目的地附近，请上报到位情况'])
})

test('the drive ends when the server says that the duty was handed over', async () => {
  turnOut = '已出勤未到位'
  storedTrip.set(payload)
  await duty.initInterface()
  turnOut = '无需出勤'
  await vi.advanceTimersByTimeAsync(6000)
  // The warning still runs, so the one timer left is the poll's; the drive has none.
  expect([duty.trip.route.showDutyNavigation, storedTrip.get(), vi.getTimerCount()]).toEqual([false, undefined, 1])
})

test('nothing is asked while nobody is signed in', async () => {
  setToken('')
  // Forgets the calls made during set-up but keeps the mocked answer.
  vi.mocked(emergencyService.queryReserveStart).mockClear()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(emergencyService.queryReserveStart).not.toHaveBeenCalled()
})
