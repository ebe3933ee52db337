import type { ChartOption, ChartValue, MarkLine } from '@/components/charts/chartOption'
import type { MonitorItem } from '@/net/deviceIotService'
import { valueZoom } from './detailCharts'
import { measured } from './facilityModel'
import { assessedControl, dayLines, levelLine, markLevels, type ThreeDays } from './monitorChartOptions'

const grey = '#666'

/** Time over day. What has no time, such as a day alone, is left to the list below the chart. */
const twoLines = (label: string) => {
  const [day = '', time] = label.split(' ')
  return time ? `${time.slice(0, 5)}\n${day.slice(5)}` : ''
}

/** The readings of an item. */
export interface NormalLine {
  name: string
  /** The item's name with its unit. */
  axisName: string
  /** "YYYY-MM-DD HH:mm:ss", or days. */
  xData: string[]
  yData: ChartValue[]
  min?: number
  max?: number
  markLine?: MarkLine
}

/** An item of a plant, pump station or gauge over time; without a line an empty chart. */
export const loadNormalChart = (line?: NormalLine): ChartOption => ({
  tooltip: {
    trigger: 'axis',
    axisPointer: { type: 'cross', animation: false, label: { backgroundColor: '#505765' } },
  },
  grid: { left: 55, right: 60, top: 40, bottom: 30 },
  dataZoom: valueZoom,
  xAxis: { type: 'category', data: line?.xData ?? [], axisLabel: { color: grey, formatter: twoLines } },
  yAxis: {
    type: 'value',
    name: line?.axisName,
    nameTextStyle: { color: grey },
    axisLabel: { color: grey },
    min: line?.min ?? 0,
    max: line?.max,
  },
  series: line
    ? [{ type: 'line', name: line.name, data: line.yData, color: '#00EEFF', symbol: 'none', markLine: line.markLine }]
    : [],
})

const largest = (values: ChartValue[], least: number) => Math.max(least, ...values.map(Number).filter(Number.isFinite))
/** Where the axis ends for readings of a device. */
export const readingsEnd = (values: ChartValue[]) => Math.trunc(largest(values, 0) * 1.1 + 1)
/** Where it ends for samples taken by hand. */
export const samplesEnd = (values: ChartValue[]) => largest(values, -1) + 10

/**
 * The heights that a gauge's level is compared with, and where the axis ends with them. Stations of class 2
 * have a control level.
 */
export function levelMarks(
  { warningHeight, alarmHeight, controlHeight }: Pick<MonitorItem, 'warningHeight' | 'alarmHeight' | 'controlHeight'>,
  { name, checkPoint }: { name: string; checkPoint?: ChartValue },
): Pick<NormalLine, 'markLine' | 'max'> {
  const isControlled = Number(checkPoint) === 2
  return {
    markLine: markLevels(
      levelLine(warningHeight, `${warningHeight}\n管顶`, '#fea40d', 'start'),
      levelLine(alarmHeight, `地面${alarmHeight}`, '#fe291a', 'middle'),
      isControlled ? levelLine(controlHeight, `控制${name}${controlHeight}`, '#fe7026', 'middle') : [],
    ),
    max: Math.round(measured(alarmHeight) + 0.5) || undefined,
  }
}

/** The depth at a gauge on three days, one over the other. */
export function load3DaysChart(
  days: ThreeDays & {
    /** Labels of the day's slots. */
    xData: string[]
    warningHeight?: ChartValue
    alarmHeight?: ChartValue
    controlHeight?: ChartValue
    searchType: string
    min?: ChartValue
  },
): ChartOption {
  const { xData, warningHeight, alarmHeight, searchType, min } = days
  const marks = markLevels(
    levelLine(warningHeight, `${warningHeight} 管顶`, '#f2b817', 'end'),
    levelLine(alarmHeight, `${alarmHeight} 地面`, '#fe6c66', 'middle'),
    assessedControl(days, 'end'),
  )
  return {
    ...dayLines(days, marks),
    tooltip: { trigger: 'axis' },
    grid: { left: 45, right: 65, bottom: 30, top: 55 },
    dataZoom: valueZoom,
    xAxis: { type: 'category', boundaryGap: false, data: xData },
    yAxis: { type: 'value', name: `${searchType}(m)`, min: Number(min) || undefined, max: measured(alarmHeight) + 1 || undefined },
  }
}
