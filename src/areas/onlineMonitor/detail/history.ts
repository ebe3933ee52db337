import dayjs from 'dayjs'
import type { ChartOption, ChartValue } from '@/components/charts/chartOption'
import { deviceIotService, type FacilityType, type RainReading, type Reading } from '@/net/deviceIotService'
import { slots, timeOf, valuesByDay } from '../dayReadings'
import {
  rainLineChart,
  stressLineChart,
  waterLine3DaysChart,
  waterLineChart,
  wgChart,
  type WaterLineRecord,
} from '../detailCharts'
import { measured, type FlatFacility } from '../facilityModel'
import { askPressure, dayOf, hasControlLevel } from './realTime'

/** Which level of a gauge is looked at: above the city's zero, or the depth in the well. */
export type LevelKind = WaterLineRecord['searchType']
export const levelKinds: LevelKind[] = ['测量水深', '城建液位']

/** What a device measured on a day, whatever its type, ready to be shown. */
export interface History {
  /** Without readings there is nothing to draw. */
  option?: ChartOption
  /** The days that the chart tells apart, "YYYY-MM-DD", in the order of its colours. */
  days?: string[]
  summary?: { title: string; texts: string[] }[]
  /** The first column is the time. */
  table?: { head: string[]; rows: ChartValue[][] }
}

/** "1.25 (08:35)" */
const valueWithTime = (reading?: Reading) => {
  const time = reading && timeOf(reading)
  return time ? `${reading.value} (${time})` : '-'
}

/** Some records bear a time and no value. */
const hasValue = ({ value }: Reading) => !Number.isNaN(measured(value))

/** The first of the readings that no other one outdoes. */
const extreme = <T extends Reading>(readings: T[], isBetter: (value: number, best: number) => boolean) =>
  readings
    .filter(hasValue)
    .reduce<T | undefined>(
      (best, reading) => (!best || isBetter(measured(reading.value), measured(best.value)) ? reading : best),
      undefined,
    )
const highest = <T extends Reading>(readings: T[]) => extreme(readings, (value, best) => value > best)
const lowest = <T extends Reading>(readings: T[]) => extreme(readings, (value, best) => value < best)

function mean(readings: Reading[]): string {
  if (!readings.length) return '-'
  return (readings.reduce((total, { value }) => total + measured(value), 0) / readings.length).toFixed(2)
}

/** What a level is compared with. Without thresholds of its own a gauge has them at 2 m. */
export function referenceLevels(facility: FlatFacility, searchType: LevelKind) {
  const { information, elevation, wellDepth } = facility
  const isUrban = searchType === '城建液位'
  const item = isUrban ? facility.urbanWaterLine : facility.waterLine
  const threshold = (height: unknown) => (Number.isNaN(measured(height)) ? 2 : measured(height))
  return {
    searchType,
    warningHeight: threshold(item?.warningHeight),
    alarmHeight: threshold(item?.alarmHeight),
    controlHeight: hasControlLevel(facility) ? (item?.controlHeight ?? 0) : 0,
    elevation: isUrban ? elevation : (wellDepth ?? information?.wellDepth),
    min: isUrban ? measured(information?.downStartPipeHeight) || undefined : undefined,
  }
}

/** Up to three days of levels, side by side by the time of day. */
export function readThreeDays(readings: Reading[], levels: ReturnType<typeof referenceLevels>): History {
  const days = valuesByDay(readings.filter(hasValue))
  const names = days.map(({ name }) => name)
  const three = [0, 1, 2].map((day) => days[day]?.readings ?? [])
  const [yData1, yData2, yData3] = days.map(({ values }) => values)
  const [yData1Name, yData2Name, yData3Name] = names
  const record = { xData: slots, yData1, yData2, yData3, yData1Name, yData2Name, yData3Name, ...levels }
  return {
    option: days.length ? waterLine3DaysChart(record) : undefined,
    days: names,
    summary: [
      { title: '最大值', texts: three.map((day) => valueWithTime(highest(day))) },
      { title: '最小值', texts: three.map((day) => valueWithTime(lowest(day))) },
      { title: '平均值', texts: three.map(mean) },
    ],
    table: {
      head: ['时间', ...names.map((date) => date.slice(5))],
      rows: days.length ? slots.map((slot, at) => [slot, ...days.map(({ values }) => values[at]!)]) : [],
    },
  }
}

export function readRainDay(readings: RainReading[]): History {
  // A gauge that is being emptied reports less than nothing.
  const rain = readings.map(({ deviceUpdateTime, value }): [string, number] => [
    deviceUpdateTime,
    Math.max(0, Number(value)),
  ])
  const sums = readings.map(({ deviceUpdateTime, changeValue }): [string, ChartValue] => [
    deviceUpdateTime,
    changeValue,
  ])
  return {
    option: readings.length ? rainLineChart({ yData1: rain, yData2: sums }) : undefined,
    summary: [
      { title: '最大值(mm)', texts: [valueWithTime(highest(readings))] },
      { title: '累计降雨量(mm)', texts: [String(readings.at(-1)?.changeValue ?? '-')] },
    ],
    table: { head: ['时间', '实时降雨量(mm)'], rows: rain },
  }
}

export function readWaterLoggingDay(
  readings: Reading[],
  { name, measureUnit }: { name?: string; measureUnit?: string } = {},
) {
  const rows = readings.map(({ deviceUpdateTime, value }): [string, ChartValue] => [deviceUpdateTime, value])
  const max = measured(highest(readings)?.value)
  const yMax = Math.max(10, Number((1.3 * max).toFixed(2)))
  const option = rows.length
    ? wgChart({ seriesData: rows, yMax, yAxisName: [name, measureUnit].filter(Boolean).join('/') })
    : undefined
  return { option, table: { head: ['时间', '积水速度'], rows } } satisfies History
}

function readPressureDay(readings: Reading[]): History {
  const xData = readings.map(({ deviceUpdateTime }) => deviceUpdateTime)
  return { option: xData.length ? stressLineChart({ xData, yData: readings.map(({ value }) => value) }) : undefined }
}

interface Question {
  imei: string
  facility: FlatFacility
  /** "YYYY-MM-DD" */
  date: string
  kind: LevelKind
}

const questions: Partial<Record<FacilityType, (question: Question) => Promise<History>>> = {
  async WD({ imei, facility, date, kind }) {
    const [station] =
      (await deviceIotService.getHourlyDataStatsByItemId({
        imeis: imei,
        itemCustom: kind === '城建液位' ? 'urbanWaterLine' : 'ultrasoundWaterLine',
        facilityTypeName: 'WD',
        dateStart: dayjs(date).subtract(2, 'day').format('YYYY-MM-DD'),
        dateEnd: date,
        stepMinute: 5,
      })) ?? []
    return readThreeDays(station?.data ?? [], referenceLevels(facility, kind))
  },
  /** A river's gauge shows its levels alone. */
  WP: async ({ facility, kind }) => ({ option: waterLineChart({ xData: slots, ...referenceLevels(facility, kind) }) }),
  RF: async ({ imei, date }) =>
    readRainDay((await deviceIotService.getRFDataHistoryByImei({ imei, ...dayOf(date) })) ?? []),
  async WG({ imei, facility: { waterLine }, date }) {
    const itemId = `${imei}_${waterLine?.itemTypeName ?? 'ultrasoundWaterLine'}`
    return readWaterLoggingDay((await deviceIotService.getCommonHistory({ itemId, ...dayOf(date) })) ?? [], waterLine)
  },
  Pressure: async ({ imei, date }) => readPressureDay(await askPressure(imei, date)),
}

/** Whether devices of a type keep what they measured. */
export const hasHistory = (type?: FacilityType) => Boolean(type && questions[type])

export const askHistory = (type: FacilityType, question: Question) => questions[type]!(question)
