import {
  dots,
  type ChartOption,
  type ChartValue,
  type LineSeries,
  type MarkLine,
} from '@/components/charts/chartOption'
import { roundTicks } from '@/components/charts/timeTicks'
import { measured } from './facilityModel'

/** The lines of three days, the earliest first. Texts that name a day bear its colour. */
export const dayColors = ['#29afed', '#34ed9a', '#d5ed6d'] as const

/** Where a level is named: over its line. Under it, the lowest keeps clear of the next, and the highest in the plot. */
const places = {
  start: 'insideStartTop',
  middle: 'insideMiddleTop',
  end: 'insideEndTop',
  startBelow: 'insideStartBottom',
  middleBelow: 'insideMiddleBottom',
  endBelow: 'insideEndBottom',
} as const

/** A level that readings are compared with. Over the plot its letters need a ground of their own. */
export const levelMark = (height: unknown, text: string, place: keyof typeof places, color: string) => ({
  yAxis: measured(height),
  label: { formatter: text, position: places[place], backgroundColor: '#fff', borderColor: color, borderWidth: 1.5 },
  lineStyle: { color },
})

/** Lines across the chart. A height that nobody knows has none. */
export const markLevels = (...marks: NonNullable<MarkLine['data']>): MarkLine => ({
  data: marks.filter((mark) => !('yAxis' in mark) || !Number.isNaN(mark.yAxis)),
  lineStyle: { color: '#FA8565', width: 2 },
})

/** For heights of which 0 says that there is none. */
export const orNone = (height?: ChartValue) => Number(height) || NaN

/** Heights in metres. Only stations that the water authority assesses have a `controlHeight`. */
interface Levels {
  /** Top of the pipe. */
  warningHeight?: ChartValue
  alarmHeight?: ChartValue
  controlHeight?: ChartValue
}

/** A share of a whole as a ring, filled by tenths. */
export function getWarningChartOpts(gauge: {
  total: number
  value: number
  color: string
  title: string
  /** Stands in the ring, such as "87%". */
  detail: string
  fontSize?: number
}): ChartOption {
  const { total, value, color, title, detail, fontSize = 16 } = gauge
  const share = total ? Math.round((value / total) * 10) / 10 : 0
  const hidden = { show: false }
  return {
    tooltip: { formatter: '{a}<br/>{b} : {c}%' },
    series: {
      type: 'gauge',
      name: title,
      startAngle: 200,
      endAngle: -20,
      radius: '100%',
      center: ['50%', '52%'],
      max: total,
      axisLine: {
        lineStyle: {
          width: 6,
          color: [
            [share, color],
            [1, '#ccc'],
          ],
        },
      },
      splitLine: hidden,
      axisTick: hidden,
      axisLabel: hidden,
      pointer: hidden,
      title: { offsetCenter: [0, '35%'], color, fontSize: 12, borderColor: color, borderWidth: 1, padding: 3 },
      detail: { offsetCenter: [0, '-25%'], color, fontSize, formatter: detail },
      data: [{ value, name: title }],
    },
  }
}

/** Values of water quality, a series against its labels. */
export const getWQChartsOpts = (series: {
  xData: string[]
  yData: ChartValue[]
  name: string
  legend: string[]
  palette: string[]
}): ChartOption => ({
  color: series.palette,
  tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
  legend: { data: series.legend, left: 'left', top: '15%' },
  grid: { top: '28%' },
  xAxis: { type: 'category', data: series.xData, axisTick: { alignWithLabel: true } },
  yAxis: { type: 'value' },
  series: { type: 'line', name: series.name, data: series.yData },
})

interface LevelChart extends Levels {
  /** Labels of the day's slots. */
  xData: string[]
  /** What is measured: names the axis. */
  searchType: string
  backgroundColor?: string
}

/** Levels against the slots of a day. */
const levelAxes = ({ xData, searchType, backgroundColor = 'transparent' }: LevelChart): ChartOption => ({
  backgroundColor,
  tooltip: { trigger: 'axis' },
  xAxis: {
    type: 'category',
    boundaryGap: false,
    data: xData,
    axisLabel: roundTicks(xData),
    axisLine: { lineStyle: { color: 'whitesmoke' } },
  },
  yAxis: { type: 'value', name: `${searchType}(m)`, axisLine: { lineStyle: { color: 'white' } } },
})

export function getWaterLineChartsOpts(chart: LevelChart & { yData?: ChartValue[] }): ChartOption {
  const { warningHeight, alarmHeight, controlHeight, searchType, yData = [] } = chart
  const marks = markLevels(
    levelMark(warningHeight, `${warningHeight} 管顶`, 'startBelow', '#f2b817'),
    levelMark(alarmHeight, `${alarmHeight} 控制`, 'start', '#fe6c66'),
    levelMark(orNone(controlHeight), `${controlHeight}控制`, 'start', '#fe0018'),
  )
  const name = `${searchType}(m)`
  const area = { areaStyle: { color: '#59C3E4' } }
  return {
    ...levelAxes(chart),
    series: { type: 'line', name, data: yData, color: '#29afed', ...area, markLine: marks },
  }
}

/** A line per day, the levels to compare with on the first. */
export const dayLines = (days: { name: string; values: ChartValue[] }[], markLine: MarkLine) =>
  days.map(({ name, values }, day): LineSeries => ({
    type: 'line',
    name,
    data: values,
    color: dayColors[day],
    ...dots(values),
    ...(day === 0 && { markLine }),
  }))
/** In the colours of the lines that it names, and small enough for three dates in one line on a narrow phone. */
export const dayLegend: ChartOption['legend'] = {
  borderColor: 'whitesmoke',
  borderWidth: 1,
  itemWidth: 10,
  itemHeight: 10,
  itemGap: 6,
  textStyle: { fontSize: 11 },
}

export interface ThreeDays {
  yData1?: ChartValue[]
  yData2?: ChartValue[]
  yData3?: ChartValue[]
  /** "YYYY-MM-DD"; a day that is missing has no name. */
  yData1Name?: string
  yData2Name?: string
  yData3Name?: string
}

export function get3DaysWaterLineChartsOpts(chart: LevelChart & ThreeDays & { elevation?: ChartValue }): ChartOption {
  const { warningHeight, alarmHeight, controlHeight, elevation } = chart
  const marks = markLevels(
    levelMark(warningHeight, `${warningHeight} 管顶`, 'endBelow', '#f2b817'),
    Number(controlHeight)
      ? levelMark(controlHeight, `${controlHeight}控制`, 'end', '#fe0018')
      : levelMark(alarmHeight, `${alarmHeight} 控制`, 'middle', '#fe6c66'),
    levelMark(orNone(elevation), `${elevation} 地面`, 'middleBelow', '#ffdfad'),
  )
  const days = [
    { name: chart.yData1Name, values: chart.yData1 },
    { name: chart.yData2Name, values: chart.yData2 },
    { name: chart.yData3Name, values: chart.yData3 },
  ].flatMap(({ name, values = [] }) => (name ? [{ name, values }] : []))
  // Room for the legend and, below it, the name of the axis.
  return { ...levelAxes(chart), grid: { top: 55 }, legend: dayLegend, series: dayLines(days, marks) }
}
