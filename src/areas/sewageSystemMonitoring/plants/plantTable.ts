import type { Dayjs } from 'dayjs'
import type { PlantAverage, PlantDay, PlantLimit } from '@/net/monitorStat/sewage'
import { plantOf, plants } from '../plantNames'

export const modes = ['年', '月', '日'] as const
export type Mode = (typeof modes)[number]

type Value = number | string | null | undefined
const substances = ['cod', 'ammonia', 'tn', 'bod'] as const
export type Substance = (typeof substances)[number]

/** A line of the operation table; quantities in 10,000 tonnes a day, substances in mg/L. */
export interface PlantRow extends Partial<Record<Substance, Value>> {
  name: string
  capacity: number | string
  /** What was treated. */
  usage?: Value
  wasteWaterId?: number
}

export const summaryName = '中心城区'

const toDay = 'YYYY-MM-DD'

/** The newest record of each plant, whichever order they come in. */
export function newestByPlant(records: PlantDay[]): Map<string, PlantDay> {
  const newest = new Map<string, PlantDay>()
  for (const record of records) {
    const known = newest.get(record.wasteWater)
    if (!known || record.date > known.date) newest.set(record.wasteWater, record)
  }
  return newest
}

/** The day up to which all plants have reported. */
export const reportedUpTo = (newest: Iterable<PlantDay>, today: string) =>
  [...newest].reduce((earliest, { date }) => (date < earliest ? date : earliest), today)

/** These two are listed with zeros when they have not reported. */
const zeroWithoutRecord = ['均禾', '石井净']

/** The table of the plants' latest days, with the whole city below. */
export function dayTable(newest: Map<string, PlantDay>): PlantRow[] {
  const rows = plants.map(({ row: name, capacity, name: plantName }): PlantRow => {
    const record = newest.get(plantName)
    if (record) {
      const { treatmentCapacity: usage, cod, ammonia, bod, tn, wasteWaterId } = record
      return { name, capacity, usage, cod, ammonia, bod, tn, wasteWaterId }
    }
    const zeros = { usage: '0', cod: '0', ammonia: '0', bod: '0', tn: '0' }
    return { name, capacity, ...(zeroWithoutRecord.includes(name) && zeros) }
  })
  const volume = volumeOf(rows)
  const bodVolume = volumeOf(rows.filter(({ bod }) => Number(bod)))
  return [...rows, { ...summary(rows, volume, { bod: bodVolume }), usage: volume.toFixed(2) }]
}

/** The same plants with their averages over a month or year. The whole city is averaged by what was treated. */
export function averageTable(days: PlantRow[], averages: PlantAverage[]): PlantRow[] {
  const rows = days.slice(0, -1).map(({ name, capacity, wasteWaterId }): PlantRow => {
    const average = wasteWaterId && averages.find((one) => one.wasteWaterId === wasteWaterId)
    if (!average) return { name, capacity, wasteWaterId }
    const { treatmentAvg: usage, cod, ammonia, bod, tn } = average
    return { name, capacity, wasteWaterId, usage, cod, ammonia, bod, tn }
  })
  const volume = volumeOf(rows)
  return days.length ? [...rows, { ...summary(rows, volume), usage: volume || '-' }] : []
}

const volumeOf = (rows: PlantRow[]) => rows.reduce((sum, { usage }) => sum + (Number(usage) || 0), 0)

/** Averages weighted by volume. `divisors` holds those that count fewer plants than the rest. */
function summary(rows: PlantRow[], volume: number, divisors: Partial<Record<Substance, number>> = {}): PlantRow {
  const average = (substance: Substance) => {
    const total = rows.reduce((sum, row) => sum + (Number(row[substance]) || 0) * (Number(row.usage) || 0), 0)
    const divisor = divisors[substance] ?? volume
    return divisor ? total / divisor : '-'
  }
  return {
    name: summaryName,
    capacity: plants.reduce((sum, { capacity }) => sum + capacity, 0).toFixed(0),
    wasteWaterId: 0,
    ...Object.fromEntries(substances.map((substance) => [substance, average(substance)])),
  }
}

/**
 * What "this year" and "this month" average over, and how that is called. At their beginning there is next to
 * nothing yet, and the last ones count. The service takes day 31 for the end of any month.
 */
export function averagePeriod(mode: '年' | '月', now: Dayjs) {
  if (mode === '年') {
    const year = now.month() === 0 ? now.year() - 1 : now.year()
    return { dateStart: `${year}-01-01`, dateEnd: `${year}-12-31`, label: `${year}年平均值` }
  }
  const isOver = now.date() <= 3
  const month = isOver ? now.subtract(1, 'month') : now
  return {
    dateStart: month.format('YYYY-MM-01'),
    dateEnd: isOver ? month.format('YYYY-MM-31') : now.format(toDay),
    label: month.format('YYYY年M月平均值'),
  }
}

/* ---- Limits and colours ---- */

export const substanceNames: Record<Substance, string> = { cod: 'COD', ammonia: '氨氮', tn: '总氮', bod: 'BOD' }

/** A plant's limits under the names of the substances. */
export interface PlantLimits {
  sewageSystem: string
  limits: Record<string, PlantLimit>
}

export function limitsByPlant(records: PlantLimit[]): PlantLimits[] {
  const byPlant = new Map<string, PlantLimits>()
  for (const record of records) {
    const { sewageSystem } = record
    if (!byPlant.has(sewageSystem)) byPlant.set(sewageSystem, { sewageSystem, limits: {} })
    // The service keeps nitrogen under the name of phosphorus.
    byPlant.get(sewageSystem)!.limits[record.iid === '总磷' ? '总氮' : record.iid] = record
  }
  return [...byPlant.values()]
}

const isNumber = (value: unknown) => value !== null && value !== '' && Number.isFinite(Number(value))

/** Thin water below the lower limit is the alarming sign: something else than sewage reaches the plant. */
export function formatValueWarningClass(row: PlantRow, substance: Substance, limits: PlantLimits[]): string {
  const plant = limits.find(({ sewageSystem }) => plantOf(sewageSystem).row === row.name)
  const { grade3, grade5 } = plant?.limits[substanceNames[substance]] ?? {}
  const value = row[substance]
  if (!isNumber(grade3) || !isNumber(grade5) || !isNumber(value)) return 'noStatus'
  if (Number(value) < Number(grade3)) return 'dangerStatus'
  return Number(value) > Number(grade3) && Number(value) < Number(grade5) ? 'noStatus' : 'successStatus'
}

/* ---- Numbers ---- */

export function displayNumFormat(value: unknown): string {
  if (!isNumber(value)) return String(value ?? '')
  const number = Number(value)
  if (number > 99.999) return number.toFixed(0)
  return number.toFixed(number > 9.999 ? 1 : 2)
}

export const displayNumFormat2 = (value: unknown) => (isNumber(value) ? Number(value).toFixed(2) : String(value ?? ''))
