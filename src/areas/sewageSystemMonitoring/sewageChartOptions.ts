/*
 * Turns readings into ECharts options for two line charts: one quantity over time, and the same
 * quantity on several days laid over each other. The functions only build objects from their
 * arguments; zooming, legends and level marks come from the helpers shared with online monitoring.
 */
import { dots, type ChartOption, type ChartValue, type MarkLine } from '@/components/charts/chartOption'
import { roundTicks } from '@/components/charts/timeTicks'
import { valueZoom, measured, dayLegend, dayLines, levelMark, markLevels, orNone } from '@/areas/onlineMonitor'

const grey = '#666'

/** "YYYY-MM-DD HH:mm:ss" as time over day. Days alone say nothing here: the list below has them. */
const timeLabel = (text: string) => {
  // "2026-05-01 10:05:00" becomes "10:05" above "05-01"; a text without a space has no time and
  // gives an empty label.
  const [day, time] = text.split(' ')
  return time ? `${time.slice(0, 5)}\n${day!.slice(5)}` : ''
}

/**
 * A value belongs to the time at the same index, so both lists must keep the same length and
 * order.
 */
export interface LineChart {
  name: string
  axisName: string
  times: string[]
  values: ChartValue[]
  min?: number
  max?: number
  /** Levels to compare the values with. */
  marks?: MarkLine
}

/** One quantity over time. */
export const loadNormalChart = ({ name, axisName, times, values, min = 0, max, marks }: LineChart): ChartOption => ({
  tooltip: { trigger: 'axis', axisPointer: { type: 'cross', animation: false, label: { backgroundColor: '#505765' } } },
  grid: { left: 8, right: 36, top: 40, bottom: 30 },
  dataZoom: valueZoom,
  xAxis: { type: 'category', data: times, axisLabel: { ...roundTicks(times), color: grey, formatter: timeLabel } },
  yAxis: { type: 'value', name: axisName, min, max, nameTextStyle: { color: grey }, axisLabel: { color: grey } },
  series: [{ type: 'line', name, data: values, color: '#00EEFF', ...dots(values), markLine: marks }],
})

export interface DayComparison {
  /** Labels of the day's slots. */
  xData: string[]
  days: { name: string; values: ChartValue[] }[]
  warningHeight?: number
  alarmHeight?: number
  controlHeight?: number
  searchType: string
  min?: number
}

/** The same quantity on up to three days, one above the other. */
export function load3DaysChart({ xData, days, searchType, min, ...heights }: DayComparison): ChartOption {
  const { warningHeight, alarmHeight, controlHeight } = heights
  const marks = markLevels(
    levelMark(warningHeight, `${warningHeight} 管顶`, 'endBelow', '#f2b817'),
    levelMark(alarmHeight, `${alarmHeight} 地面`, 'middle', '#fe6c66'),
    levelMark(orNone(controlHeight), `${controlHeight}控制`, 'end', '#fe0018'),
  )
  // The axis ends one metre above the alarm height, 5.2 giving 6.2. A sum that is NaN or 0 becomes
  // undefined, which leaves the upper end to ECharts.
  return {
    tooltip: { trigger: 'axis' },
    legend: dayLegend,
    grid: { left: 8, right: 36, bottom: 30, top: 55 },
    dataZoom: valueZoom,
    xAxis: { type: 'category', boundaryGap: false, data: xData, axisLabel: roundTicks(xData) },
    yAxis: { type: 'value', name: `${searchType}(m)`, min, max: measured(alarmHeight) + 1 || undefined },
    series: dayLines(days, marks),
  }
}
