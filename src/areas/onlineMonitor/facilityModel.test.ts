/*
 * Checks how station records are flattened, grouped and filtered, and how levels, signals and ages
 * are judged. One spy stands in for the service that lists stations; each test that needs it sets
 * its answer first, and the answer is dropped afterwards so that it can't reach the next test. The
 * judging functions are called directly with tables of cases.
 */
import dayjs from 'dayjs'
import { afterEach, expect, test, vi } from 'vitest'
import { monitorStatService } from '@/net/monitorStatService'
import { facilityModel, isStale, levelState, signalOf } from './facilityModel'

const ask = vi.spyOn(monitorStatService, 'getCurrentUserFacilityMonitorByType')
afterEach(() => void ask.mockReset())

test('a station keeps its known items under their names, the last of a kind counting', () => {
  const item = (itemTypeName: string, dValue: number) => ({ itemTypeName, dValue })
  // The item 'state' has no field of its own and is left out, so the record's state stays 2 and
  // does not become 1.
  const items = [item('ultrasoundWaterLine', 1), item('ultrasoundWaterLine', 2), item('current', 3), item('state', 1)]
  const row = { imei: '1', state: 2 as const, items }
  expect(facilityModel.getFacility(row)).toEqual({ imei: '1', state: 2, waterLine: items[1], usage: items[2] })
  // Flattening makes a new object and leaves the row as it was.
  expect(row.items).toBe(items)
  expect(facilityModel.getFacility({ ...row, items: undefined })).toEqual({ imei: '1', state: 2 })
})

test('a plant stands where its first measuring station does', async () => {
  const [first, other, second] = ['甲', '乙', '甲'].map((UnitsName, at) => ({ UnitsName, imei: String(at) }))
  ask.mockResolvedValue([first, other, second] as never)
  expect(await facilityModel.getSewageData()).toEqual({
    data: [first, other],
    obj: { 甲: [first, second], 乙: [other] },
  })
})

test('pump stations are told by their names', async () => {
  // The word must come after at least one other character: at the start its index is 0, which is
  // not enough. A row without a name counts as ''.
  ask.mockResolvedValue([{ name: '东濠涌泵站' }, { name: '泵站进水口' }, { name: '格栅' }, {}] as never)
  expect(await facilityModel.getPumpData()).toEqual([{ name: '东濠涌泵站' }])
})

test('without an answer there are none', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The answers are used up in order: the plants meet the failure, the pump stations the null.
  ask.mockRejectedValueOnce(new Error()).mockResolvedValueOnce(null as never)
  expect((await facilityModel.getSewageData()).data).toEqual([])
  expect(await facilityModel.getPumpData()).toEqual([])
})

// Only a level above a threshold exceeds it, so 1.50 against 1.5 is still 0. An empty level is NaN
// rather than 0.
test.each([
  ['1.50', 1.5, 2.5, 0],
  ['1.51', 1.5, 2.5, 1],
  [2.51, 1.5, 2.5, 2],
  // Thresholds that are not there are not exceeded.
  [3, null, undefined, 0],
  ['', 0, 0, 0],
] as const)('a level of %s between %s and %s has state %i', (dValue, warningHeight, alarmHeight, state) => {
  expect(levelState({ dValue, warningHeight, alarmHeight } as never)).toBe(state)
})

// The capital K decides before anything else, even for a gauge that is offline. For the others,
// being offline or out of use hides the alarm state.
test.each([
  [{ imei: 'K0007', onlineState: 0 }, 'success'],
  [{ imei: 'k0007', onlineState: 1, state: 1 }, 'warning'],
  [{ imei: '7', onlineState: 1, state: 2 }, 'danger'],
  [{ imei: '7', onlineState: 1, isEnable: false, state: 2 }, 'offline'],
  [{ imei: '7', state: 2 }, 'offline'],
  [{ imei: '7', onlineState: 1, state: 0 }, ''],
] as const)('%o is shown as "%s"', (facility, signal) => expect(signalOf(facility)).toBe(signal))

test('a level tells nothing about now after two hours, or without a time', () => {
  // A fixed now keeps the limit exact: two hours to the second still count, one second more does
  // not.
  const now = dayjs('2024-05-03 12:00:00').valueOf()
  expect(['2024-05-03 10:00:00', '2024-05-03 09:59:59', '', undefined, '-'].map((time) => isStale(time, now))).toEqual([
    false,
    true,
    true,
    true,
    true,
  ])
})
