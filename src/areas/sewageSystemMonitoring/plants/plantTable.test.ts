/*
 * Checks the operation table from raw records to colours. The cases of days and averages share one
 * small set of records: it goes through `newestByPlant` and `dayTable`, and the averages build on
 * the table of days, as they take names and plant numbers from it.
 */
import dayjs from 'dayjs'
import { describe, expect, it } from 'vitest'
import type { PlantDay } from '@/net/monitorStat/sewage'
import {
  averagePeriod,
  averageTable,
  dayTable,
  displayNumFormat,
  formatValueWarningClass,
  limitsByPlant,
  newestByPlant,
  reportedUpTo,
  type PlantRow,
} from './plantTable'

const day = (wasteWater: string, wasteWaterId: number, date: string, values: Partial<PlantDay> = {}): PlantDay => ({
  wasteWater,
  wasteWaterId,
  date,
  treatmentCapacity: 100,
  cod: 200,
  ammonia: 20,
  tn: 30,
  bod: 100,
  ...values,
})

/**
 * The older record has a COD of 999, which would show up if it were taken for the newest. The
 * third lacks COD and BOD, to tell the two ways of weighting apart.
 */
const records = [
  day('猎德净水厂', 1, '2026-05-08', { cod: 999 }),
  day('猎德净水厂', 1, '2026-05-09'),
  day('沥滘净水厂', 3, '2026-05-06', { treatmentCapacity: 50, cod: null, bod: null }),
]
const newest = newestByPlant(records)
const rowOf = (rows: PlantRow[], name: string) => rows.find((row) => row.name === name)!

describe('the latest days', () => {
  const rows = dayTable(newest)

  it('hold the newest record of each plant, and say up to which day all have reported', () => {
    // Thirteen plants and the line of the city.
    expect(rows).toHaveLength(14)
    expect(rowOf(rows, '猎德')).toMatchObject({ usage: 100, cod: 200, wasteWaterId: 1 })
    // The plant that is furthest behind decides: 05-06 comes before 05-09 and today.
    expect(reportedUpTo(newest.values(), '2026-05-10')).toBe('2026-05-06')
  })

  it('keep plants without a record blank, but for the two that read zero', () => {
    expect(rowOf(rows, '西朗')).toEqual({ name: '西朗', capacity: 50 })
    expect(displayNumFormat(rowOf(rows, '均禾').cod)).toBe('0.00')
  })

  it('sum up the city: COD by the volume of all plants, BOD by that of plants that measure it', () => {
    // Volumes are 100 and 50. BOD is divided by the 100 of the one plant that has it, so it stays
    // 100.
    expect(rowOf(rows, '中心城区')).toMatchObject({ capacity: '496', usage: '150.00', bod: 100 })
    // The missing COD counts as 0 but its volume of 50 still divides, which gives about 133.33.
    expect(Number(rowOf(rows, '中心城区').cod)).toBeCloseTo((200 * 100) / 150)
    expect(rowOf(dayTable(new Map()), '中心城区')).toMatchObject({ cod: '-', bod: '-' })
  })
})

describe('averages', () => {
  it('leave nothing of the day in plants that have none', () => {
    const rows = averageTable(dayTable(newest), [{ wasteWaterId: 3, treatmentAvg: 40, cod: 150, bod: 60 }])
    expect(rowOf(rows, '沥滘')).toMatchObject({ usage: 40, cod: 150 })
    // This plant has a number but no average, and the next has no number in the table of days.
    // Both must lose the day's values.
    expect(rowOf(rows, '猎德').cod).toBeUndefined()
    expect(rowOf(rows, '均禾').cod).toBeUndefined()
    // With a single averaged plant the city equals it: 150 × 40 / 40.
    expect(rowOf(rows, '中心城区')).toMatchObject({ usage: 40, cod: 150, bod: 60 })
    expect(rowOf(averageTable(dayTable(newest), []), '中心城区')).toMatchObject({ usage: '-', cod: '-' })
  })

  // The cases lie on both sides of the turns: January still shows the past year, and days 1 to 3
  // the past month. 04-31 is meant as text and is no real date.
  it.each([
    ['年', '2026-01-15', '2025-01-01', '2025-12-31', '2025年平均值'],
    ['年', '2026-02-01', '2026-01-01', '2026-12-31', '2026年平均值'],
    ['月', '2026-05-03', '2026-04-01', '2026-04-31', '2026年4月平均值'],
    ['月', '2026-05-04', '2026-05-01', '2026-05-04', '2026年5月平均值'],
    ['月', '2026-01-02', '2025-12-01', '2025-12-31', '2025年12月平均值'],
  ] as const)('of the %s on %s run from %s to %s', (mode, now, dateStart, dateEnd, label) => {
    expect(averagePeriod(mode, dayjs(now))).toEqual({ dateStart, dateEnd, label })
  })
})

describe('colours', () => {
  // The limits given for 总磷 are looked up as total nitrogen, and BOD lacks its upper limit.
  const limits = limitsByPlant([
    { sewageSystem: '均禾', iid: 'COD', grade3: 180, grade5: 240 },
    { sewageSystem: '均禾', iid: '总磷', grade3: 25, grade5: 35 },
    { sewageSystem: '均禾', iid: 'BOD', grade3: 80 },
  ])
  // Both limits themselves, 180 and 240, count as success; strictly between them there is no
  // status.
  it.each([
    [{ cod: 179 }, 'dangerStatus'],
    [{ cod: 180 }, 'successStatus'],
    [{ cod: 200 }, 'noStatus'],
    [{ cod: 240 }, 'successStatus'],
    [{ cod: '-' }, 'noStatus'],
    [{ tn: 20 }, 'dangerStatus'],
    [{ bod: 20 }, 'noStatus'],
  ])('%o is %s', (values, tone) => {
    const [substance] = Object.keys(values) as ['cod' | 'tn' | 'bod']
    expect(formatValueWarningClass({ name: '均禾', capacity: 30, ...values }, substance, limits)).toBe(tone)
  })
})
