import { dots, type ChartOption, type ChartValue, type LineSeries } from '@/components/charts/chartOption'
import { roundTicks } from '@/components/charts/timeTicks'
import { measured } from './facilityModel'
import {
  get3DaysWaterLineChartsOpts,
  getWaterLineChartsOpts,
  levelMark,
  markLevels,
  orNone,
  type ThreeDays,
} from './monitorChartOptions'

/** A time, "YYYY-MM-DD HH:mm:ss", and what was measured then. */
export type TimedValue = [time: string, value: ChartValue]

/** What the chart of a level gauge shows. Heights in metres. */
export interface WaterLineRecord extends ThreeDays {
  /** Labels of the day's slots, from "00:00" to "23:55". */
  xData: string[]
  /** A single day's values. */
  yData?: ChartValue[]
  warningHeight?: ChartValue
  alarmHeight?: ChartValue
  /** 0 where there is none. */
  controlHeight?: ChartValue
  /** The ground's elevation, or the well's depth. */
  elevation?: ChartValue
  /** Where the axis begins; 0 or empty leaves it to the chart. */
  min?: ChartValue
  searchType: '城建液位' | '测量水深'
}

/** "HH:mm" of a time. */
const hourOf = (time: string) => time.split(' ')[1]?.slice(0, 5) ?? time

/** To one decimal; undefined when there is none. */
const rounded = (height?: ChartValue) => {
  const value = measured(height)
  return Number.isNaN(value) ? undefined : Math.round(value * 10) / 10
}

const between = (chart: ChartOption, min?: ChartValue, max?: number): ChartOption => ({
  ...chart,
  yAxis: { ...chart.yAxis, min: Number(min) || undefined, max: max || undefined } as ChartOption['yAxis'],
})

/** Three days of a level gauge, one over the other. */
export function waterLine3DaysChart(record: WaterLineRecord): ChartOption {
  const { warningHeight, alarmHeight, elevation, min } = record
  const heights = { warningHeight: rounded(warningHeight), alarmHeight: rounded(alarmHeight) }
  const ground = Number(elevation)
  return between(
    get3DaysWaterLineChartsOpts({ ...record, ...heights }),
    min,
    ground ? Math.trunc(ground) + 1 : undefined,
  )
}

/** One day of a level gauge; without values its levels alone. */
export const waterLineChart = (record: WaterLineRecord): ChartOption =>
  between(getWaterLineChartsOpts(record), record.min, measured(record.alarmHeight) + 1)

/** Rain hangs down from the top while its sum rises from the bottom. */
export const rainLineChart = (rain: {
  /** Rain of each reading, in mm. */
  yData1: TimedValue[]
  /** Rain of the day so far, in mm. */
  yData2: TimedValue[]
}): ChartOption => ({
  tooltip: { trigger: 'axis' },
  xAxis: { type: 'time', boundaryGap: [0, 0], axisLabel: { formatter: '{HH}:{mm}', hideOverlap: true } },
  yAxis: [
    { type: 'value', name: '降雨量(mm)', inverse: true, nameLocation: 'start', splitNumber: 4, max: 15 },
    { type: 'value', name: '累计降雨量(mm)', splitNumber: 4, splitLine: { show: false } },
  ],
  series: [
    { type: 'bar', name: '降雨量(mm)', barWidth: 6, data: rain.yData1 },
    {
      type: 'line',
      name: '累计降雨量(mm)',
      yAxisIndex: 1,
      smooth: true,
      showSymbol: true,
      symbol: 'diamond',
      symbolSize: 4,
      data: rain.yData2,
    },
  ],
})

/** Lets the value axis be stretched; what lies outside leaves a gap. */
export const valueZoom: ChartOption['dataZoom'] = [
  { type: 'slider', yAxisIndex: 0, filterMode: 'empty' },
  { type: 'inside', yAxisIndex: 0, filterMode: 'empty' },
]

/** Leaves room for the slider. */
const besideZoom = { right: 36 }

const timeAxis = (times: string[]) => ({
  type: 'category' as const,
  data: times,
  axisLabel: { ...roundTicks(times), formatter: hourOf },
})

/** A day of a pressure gauge. */
export function stressLineChart({ xData, yData }: { xData: string[]; yData: ChartValue[] }): ChartOption {
  const max = Math.round(Math.max(0, ...yData.map(Number).filter(Number.isFinite)) * 1.2)
  return {
    tooltip: { trigger: 'axis' },
    dataZoom: valueZoom,
    grid: besideZoom,
    xAxis: timeAxis(xData),
    yAxis: {
      type: 'value',
      name: '压力(Pa)',
      min: 0,
      max,
      // At high pressure so many ticks would cover the axis.
      interval: max <= 120 ? 10 : undefined,
      axisLabel: { formatter: '{value}Pa' },
    },
    series: { type: 'line', name: '压力(Pa)', data: yData, ...dots(yData) },
  }
}

/** A day of a water-logging point. */
export function wgChart(levels: {
  seriesData: TimedValue[]
  yMax?: ChartValue
  yMin?: ChartValue
  yAxisName: string
  /** Levels of warning, overflow and alarm. */
  grade3?: ChartValue
  grade4?: ChartValue
  grade5?: ChartValue
}): ChartOption {
  const { seriesData, yMax, yMin, yAxisName, grade3, grade4, grade5 } = levels
  const marks = markLevels(
    { type: 'average', label: { formatter: '平均值:{c}', position: 'insideMiddleTop', backgroundColor: '#fff' } },
    levelMark(orNone(grade3), `${grade3} 预警`, 'end', '#f2b817'),
    levelMark(orNone(grade5), `${grade5} 报警`, 'end', '#fe5240'),
    levelMark(orNone(grade4), `${grade4} 溢流`, 'end', '#ff8000'),
  )
  const data = seriesData.map(([, value]) => value)
  const series: LineSeries = { type: 'line', name: yAxisName, data, ...dots(data), areaStyle: {}, markLine: marks }
  return {
    tooltip: { trigger: 'axis' },
    dataZoom: valueZoom,
    grid: besideZoom,
    xAxis: { ...timeAxis(seriesData.map(([time]) => time)), boundaryGap: false },
    yAxis: {
      type: 'value',
      name: yAxisName,
      min: Number(yMin) || 0,
      max: grade5 ? Math.trunc(1.3 * Number(grade5)) : Number(yMax) || 10,
    },
    series,
  }
}
