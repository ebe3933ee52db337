/*
 * Pins down how a day's or three days' readings become summary texts, table rows and chart
 * options, and how the chosen date follows the clock. One gauge with both kinds of level serves
 * the three-day and reference tests; `at` builds readings of May 2024 and `days` runs them through
 * the three-day reader.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { FlatFacility } from '../facilityModel'
import { readRainDay, readThreeDays, readWaterLoggingDay, referenceLevels } from './history'
import { historyChoice } from './historyChoice'

const gauge = {
  imei: '1',
  elevation: 9.5,
  wellDepth: 3.5,
  waterLine: { itemTypeName: 'ultrasoundWaterLine', warningHeight: 1.5, controlHeight: 2 },
  urbanWaterLine: { itemTypeName: 'urbanWaterLine', warningHeight: 7, alarmHeight: 8, controlHeight: 7.6 },
  information: { itemTypeName: 'information', checkPoint: 2, downStartPipeHeight: 6 },
} satisfies FlatFacility

const at = (time: string, value: number | string) => ({ deviceUpdateTime: `2024-05-${time}:00`, value })
const days = (...readings: ReturnType<typeof at>[]) => readThreeDays(readings, referenceLevels(gauge, '城建液位'))

test('a day is summed up from the readings that there are', () => {
  // The 00:07 reading fits no five-minute slot, so the table lacks it, yet it counts in the
  // summary: it is the minimum, and the mean is (-0.5 - 0.2 - 0.8) / 3 = -0.50.
  const {
    days: dates,
    summary,
    table,
  } = days(at('01 00:00', -0.5), at('01 00:05', '-0.2'), at('01 00:07', -0.8), at('03 08:35', 120), at('03 08:35', 0))
  // Days without readings are skipped, not left blank. The summary still has three columns, the
  // last one filled with '-'.
  expect(dates).toEqual(['2024-05-01', '2024-05-03'])
  expect(summary!.map(({ texts }) => texts)).toEqual([
    ['-0.2 (00:05)', '120 (08:35)', '-'],
    ['-0.8 (00:07)', '0 (08:35)', '-'],
    ['-0.50', '60.00', '-'],
  ])
  expect(table!.head).toEqual(['时间', '05-01', '05-03'])
  expect(table!.rows).toHaveLength(288)
  expect(table!.rows.slice(0, 3)).toEqual([
    ['00:00', -0.5, '-'],
    ['00:05', '-0.2', '-'],
    ['00:10', '-', '-'],
  ])
  // Slot 103 is 8 * 12 + 7, or 08:35. Of two readings in one slot the later one stays, here 0 over
  // 120.
  expect(table!.rows[103]).toEqual(['08:35', '-', 0])
})

test('a record without a value outdoes nothing', () => {
  const silent = { deviceUpdateTime: '2024-05-01 00:00:00', value: null as unknown as string }
  const { summary } = readRainDay([
    { ...silent, changeValue: 0 },
    { ...at('01 00:05', 1.2), changeValue: 1.2 },
  ])
  expect(summary![0]!.texts).toEqual(['1.2 (00:05)'])
  // The axis leaves 30% above the highest value: 1.3 * 20 = 26, over the floor of 10.
  expect(readWaterLoggingDay([silent, at('01 00:05', 20)]).option).toMatchObject({ yAxis: { max: 26, name: '' } })
})

test('nothing measured is nothing drawn', () => {
  expect(days()).toMatchObject({ option: undefined, days: [], table: { rows: [] } })
  expect(readWaterLoggingDay([]).option).toBeUndefined()
})

test('each kind of level has references of its own', () => {
  expect(referenceLevels(gauge, '城建液位')).toMatchObject({
    alarmHeight: 8,
    controlHeight: 7.6,
    elevation: 9.5,
    min: 6,
  })
  // `waterLine` has no `alarmHeight`, so the default of 2 applies, and the elevation is the well's
  // depth.
  expect(referenceLevels(gauge, '测量水深')).toMatchObject({
    warningHeight: 1.5,
    alarmHeight: 2,
    controlHeight: 2,
    elevation: 3.5,
    min: undefined,
  })
})

test('rain is never less than nothing, and the last sum is the day’s', () => {
  const { summary, table } = readRainDay([
    { ...at('01 00:00', -1), changeValue: 0 },
    { ...at('01 00:05', 1.2), changeValue: 1.2 },
    { ...at('01 00:10', 1.2), changeValue: 2.4 },
  ])
  expect(summary!.map(({ texts }) => texts[0])).toEqual(['1.2 (00:05)', '2.4'])
  expect(table!.rows.map(([, rain]) => rain)).toEqual([0, 1.2, 1.2])
})

// Fake time would otherwise leak into later tests.
afterEach(() => void vi.useRealTimers())

test('an app left open over midnight comes into the next day', () => {
  vi.useFakeTimers({ now: new Date(2024, 4, 1, 23) })
  const { choice, begin, step, choose } = historyChoice()
  vi.setSystemTime(new Date(2024, 4, 2, 1))
  begin()
  expect(choice.date).toBe('2024-05-02')
  step(-1)
  // Yesterday was chosen on purpose, so `begin` renews only `today`.
  begin()
  expect(choice).toMatchObject({ date: '2024-05-01', today: '2024-05-02' })
  // The second step and the date in June are cut back to today, and an empty date changes nothing.
  step(1)
  step(1)
  choose('2024-06-01')
  choose('')
  expect(choice.date).toBe('2024-05-02')
})
