import dayjs from 'dayjs'
import type { ChartOption } from '@/components/charts/chartOption'
import type { Reading } from '@/net/deviceIot/facilityRecords'
import { monitorStatService } from '@/net/monitorStatService'
import { loadNormalChart, type LineChart } from '../sewageChartOptions'

/** Times as "YYYY-MM-DD HH:mm", the day as "YYYY-MM-DD". */
export interface HistoryWindow {
  startDate: string
  endDate: string
  /** The last of the days that are compared. */
  searchDate: string
}

/** What a search brings: a chart, and its values as a list. */
export interface HistoryDrawing {
  option: ChartOption
  rows: { time: string; value: unknown }[]
}

/** Something that can be charted. Each kind knows where its values are and how they are drawn. */
export interface HistoryItem {
  name: string
  /** How far its history reaches back whenever it is chosen. Without it the window stays. */
  lookBack?: 'day' | 'threeMonths'
  /** It is asked for by a day instead of a window. */
  byDay?: boolean
  /** Nothing when there are no values. */
  load: (window: HistoryWindow) => Promise<HistoryDrawing | undefined>
}

/** A station or point with what can be charted of it. */
export interface HistoryPoint {
  name: string
  items: HistoryItem[]
}

const minuteForm = 'YYYY-MM-DD HH:mm'

export const windowUpToNow = (now = dayjs()): HistoryWindow => ({
  startDate: now.subtract(1, 'day').format(minuteForm),
  endDate: now.format(minuteForm),
  searchDate: now.format('YYYY-MM-DD'),
})

export function lookedBack(window: HistoryWindow, item: HistoryItem): HistoryWindow {
  if (!item.lookBack) return window
  const end = dayjs(window.endDate)
  const start = item.lookBack === 'day' ? end.subtract(1, 'day') : end.subtract(3, 'month')
  return { ...window, startDate: start.format(minuteForm) }
}

const threeDays = 259_200_000

/** What is wrong with a window, in words for the user. */
export function windowFault({ startDate, endDate }: HistoryWindow): string | undefined {
  const length = dayjs(endDate).valueOf() - dayjs(startDate).valueOf()
  if (length > threeDays) return '查询日期不得超过3天'
  return length < 0 ? '开始日期比结束日期晚' : undefined
}

/** Where the value axis ends, a little above the highest reading. */
export const topOf = (readings: Reading[]) =>
  Math.floor(readings.reduce((top, { value }) => Math.max(top, Number(value) || 0), 0) * 1.1 + 1)

export const lineDrawing = (chart: LineChart): HistoryDrawing => ({
  option: loadNormalChart(chart),
  rows: chart.times.map((time, at) => ({ time, value: chart.values[at] })),
})

/** The readings of an item as a line. The axis ends above them, unless the chart says where. */
export async function drawReadings(
  itemId: string,
  { startDate, endDate }: HistoryWindow,
  chart: Omit<LineChart, 'times' | 'values'>,
  timeOf = (time: string) => time,
): Promise<HistoryDrawing | undefined> {
  const period = { dateStart: `${startDate}:00`, dateEnd: `${endDate}:00` }
  const readings = (await monitorStatService.getHistoricalDataByItemId({ itemId, ...period })) ?? []
  if (!readings.length) return undefined
  return lineDrawing({
    max: topOf(readings),
    ...chart,
    times: readings.map(({ deviceUpdateTime }) => (deviceUpdateTime ? timeOf(deviceUpdateTime) : '-')),
    values: readings.map(({ value }) => value),
  })
}
