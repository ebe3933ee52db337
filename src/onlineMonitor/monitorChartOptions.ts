import type { ChartOption, ChartValue, LineSeries, MarkLine } from '@/components/charts/chartOption'
import { measured } from './facilityModel'

/** The lines of three days, the earliest first. Texts that name a day bear its colour. */
export const dayColors = ['#29afed', '#34ed9a', '#d5ed6d'] as const

type MarkedLine = NonNullable<MarkLine['data']>[number]
type LabelPlace = 'start' | 'middle' | 'end'
const places = { start: 'insideStartTop', middle: 'insideMiddleTop', end: 'insideEndTop' } as const

/** A level that readings are compared with. Without a height there is no line. */
export function levelLine(height: unknown, label: string, color: string, place: LabelPlace): MarkedLine[] {
  const yAxis = measured(height)
  if (Number.isNaN(yAxis)) return []
  // In front of the plot letters need a ground of their own.
  const letters = { formatter: label, position: places[place], backgroundColor: color }
  return [{ yAxis, label: letters, lineStyle: { color } }]
}

export const markLevels = (...lines: MarkedLine[][]): MarkLine => ({
  data: lines.flat(),
  lineStyle: { color: '#FA8565', width: 2 },
})

/** Heights in metres. Only stations that the water authority assesses have a `controlHeight`. */
interface Levels {
  /** Top of the pipe. */
  warningHeight?: ChartValue
  alarmHeight?: ChartValue
  controlHeight?: ChartValue
}

const pipeTop = ({ warningHeight }: Levels, place: LabelPlace) =>
  levelLine(warningHeight, `${warningHeight} 管顶`, '#f2b817', place)
const control = ({ alarmHeight }: Levels, place: LabelPlace) =>
  levelLine(alarmHeight, `${alarmHeight} 控制`, '#fe6c66', place)
/** 0 is no height here. */
export const assessedControl = ({ controlHeight }: Levels, place: LabelPlace) =>
  Number(controlHeight) ? levelLine(controlHeight, `${controlHeight}控制`, '#fe0018', place) : []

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
      axisLine: { lineStyle: { width: 6, color: [[share, color], [1, '#ccc']] } },
      ...{ splitLine: hidden, axisTick: hidden, axisLabel: hidden, pointer: hidden },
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
  xAxis: { type: 'category', boundaryGap: false, data: xData, axisLine: { lineStyle: { color: 'whitesmoke' } } },
  yAxis: { type: 'value', name: `${searchType}(m)`, axisLine: { lineStyle: { color: 'white' } } },
})

export const getWaterLineChartsOpts = (chart: LevelChart & { yData?: ChartValue[] }): ChartOption => ({
  ...levelAxes(chart),
  series: {
    type: 'line',
    name: `${chart.searchType}(m)`,
    data: chart.yData ?? [],
    color: '#29afed',
    areaStyle: { color: '#59C3E4' },
    markLine: markLevels(pipeTop(chart, 'start'), control(chart, 'start'), assessedControl(chart, 'start')),
  },
})

export interface ThreeDays {
  yData1?: ChartValue[]
  yData2?: ChartValue[]
  yData3?: ChartValue[]
  /** "YYYY-MM-DD"; a day that is missing has no name. */
  yData1Name?: string
  yData2Name?: string
  yData3Name?: string
}

/** A line per day, and their legend. The levels to compare with belong to the first. */
export function dayLines(days: ThreeDays, markLine: MarkLine): Pick<ChartOption, 'legend' | 'series'> {
  const lines = [
    [days.yData1Name, days.yData1],
    [days.yData2Name, days.yData2],
    [days.yData3Name, days.yData3],
  ] as const
  const series = lines.map(
    ([name = '', data = []], day): LineSeries => ({
      type: 'line',
      name,
      data: [...data],
      color: dayColors[day],
      ...(day === 0 && { markLine }),
    }),
  )
  const names = lines.flatMap(([name], day) => (name ? [{ name, itemStyle: { color: dayColors[day] } }] : []))
  return { legend: { data: names, borderColor: 'whitesmoke', borderWidth: 1 }, series }
}

/** Leaves room for the legend and the name of the axis. */
const belowLegend = { top: 55 }

export function get3DaysWaterLineChartsOpts(
  chart: LevelChart & ThreeDays & { elevation?: ChartValue },
): ChartOption {
  const assessed = assessedControl(chart, 'end')
  const { elevation } = chart
  const ground = Number(elevation) ? levelLine(elevation, `${elevation} 地面`, '#ffdfad', 'middle') : []
  const marks = markLevels(pipeTop(chart, 'end'), assessed.length ? assessed : control(chart, 'middle'), ground)
  return { ...levelAxes(chart), ...dayLines(chart, marks), grid: belowLegend }
}
