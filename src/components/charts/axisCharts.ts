import type { BarSeriesOption } from 'echarts/charts'
import { type Figure, numberOf, orDash, sumOf } from '../figures'
import { type ChartOption, type ChartValue, dots, type LineSeries } from './chartOption'
import { fontSize, lineHeight, widest, wrap } from './labels'
import { colorAt } from './palette'

export interface Series {
  name: string
  /** In the order of the categories. What is no number is a gap. */
  values: Figure[]
  color?: string
  /** Follows the value in the tooltip, where it is not the chart's unit. */
  unit?: string
  /** A line on a second axis: 'rate' runs from 0 to 100 %, 'own' as far as its values. */
  axis?: 'rate' | 'own'
}

type Category = string | number | null | undefined

/** What a card leaves for a drawing on the narrowest phone, and what a value axis takes of it. */
const narrowest = 272
const axisWidth = 40

const short = (value: number) =>
  Math.abs(value) >= 10_000 ? `${Number((value / 10_000).toFixed(2))}万` : String(value)
const barLabel = (value: unknown) => (numberOf(value) ? String(value) : '')

function prepare(categories: Category[], series: Series[], unit: string) {
  const names = categories.map(orDash)
  const all = series.map((one, index) => ({
    ...one,
    color: one.color ?? colorAt(index),
    data: names.map((_, at): ChartValue => numberOf(one.values[at]) ?? '-'),
    tooltip: {
      valueFormatter: (value: unknown) =>
        numberOf(value) === undefined ? '-' : `${value}${one.unit ?? (one.axis === 'rate' ? '%' : unit)}`,
    },
  }))
  const second = all.find(({ axis }) => axis)
  const isWhole = all.every(({ axis, data }) => axis || data.every((value) => value === '-' || Number.isInteger(value)))
  const valueAxis = {
    type: 'value' as const,
    name: unit,
    nameGap: 12,
    nameTextStyle: { fontSize, align: 'right' as const },
    splitNumber: 4,
    minInterval: isWhole ? 1 : 0,
    axisLabel: { fontSize, hideOverlap: true, formatter: short },
  }
  const secondAxis = {
    type: 'value' as const,
    splitLine: { show: false },
    ...(second?.axis === 'rate'
      ? { min: 0, max: 100, interval: 20, axisLabel: { fontSize, formatter: '{value}%' } }
      : { name: second?.unit, nameGap: 12, axisLabel: { fontSize, formatter: short } }),
  }
  return { names, all, valueAxis, valueAxes: second ? [valueAxis, secondAxis] : [valueAxis] }
}
type Prepared = ReturnType<typeof prepare>['all'][number]

const lineOf = ({ name, data, color, axis, tooltip }: Prepared): LineSeries => ({
  type: 'line',
  name,
  data,
  color,
  tooltip,
  yAxisIndex: axis ? 1 : 0,
  symbol: 'circle',
  ...(data.length <= 16 ? { showSymbol: true, showAllSymbol: true, symbolSize: 6 } : dots(data)),
})

const keyOf = (all: Prepared[], lines = false) =>
  all.length > 1 ? all.map(({ name, color, axis }) => ({ name, color, line: lines || Boolean(axis) })) : undefined

interface LineOptions {
  unit?: string
  /** Tints the ground under the lines. */
  area?: boolean
  smooth?: boolean
  /** The value axis begins near the values, not at 0: for levels. */
  scale?: boolean
}

/** Values over time. As many labels show as there is room for. */
export function lineChart(
  categories: Category[],
  series: Series[],
  { unit = '', area, smooth, scale }: LineOptions = {},
): ChartOption | undefined {
  if (!categories.length || !series.length) return undefined
  const { names, all, valueAxes } = prepare(categories, series, unit)
  return {
    tooltip: { trigger: 'axis' },
    legend: { show: false },
    grid: { top: unit ? 30 : 14, left: 2, right: 8, bottom: 2 },
    xAxis: {
      type: 'category',
      data: names,
      // Of the newest value, too, one wants to know when it was.
      axisLabel: { fontSize, hideOverlap: true, showMinLabel: true, showMaxLabel: true },
    },
    yAxis: valueAxes.map((axis) => ({ ...axis, scale })),
    series: all.map((one) => ({ ...lineOf(one), smooth, areaStyle: area ? { opacity: 0.12 } : undefined })),
    frame: { height: 220, key: keyOf(all, true) },
  }
}

interface BarOptions {
  unit?: string
  /** Without it bars stand while all fit the phone, and lie otherwise. With a line they always stand. */
  direction?: 'up' | 'right'
  /** On top of each other, labelled with their sum; otherwise side by side. */
  stacked?: boolean
  /** The value at the end of each bar, unless it is 0. */
  labels?: boolean
  /** A colour for each category, where there is one series. */
  colors?: string[]
}

/** Values by category. Every name is shown whole: the chart grows downwards, or scrolls sideways. */
export function barChart(
  categories: Category[],
  series: Series[],
  { unit = '', direction, stacked, labels = true, colors }: BarOptions = {},
): ChartOption | undefined {
  if (!categories.length || !series.length) return undefined
  const { names, all, valueAxis, valueAxes } = prepare(categories, series, unit)
  const bars = all.filter(({ axis }) => !axis)
  const lines = all.filter(({ axis }) => axis)
  const sums = names.map((_, at) => sumOf(bars.map(({ data }) => data[at])))
  const labelWidth = labels ? widest((stacked ? sums : bars.flatMap(({ data }) => data)).map(barLabel)) : 0
  const abreast = stacked ? 1 : bars.length

  const axesWidth = axisWidth * valueAxes.length
  // A standing bar needs room for its value, and for its name in at most three lines.
  const nameWidth = Math.max(
    2 * fontSize,
    widest(names) / 3 + fontSize / 2,
    widest(names.flatMap((name) => wrap(name, fontSize))),
  )
  const needed = Math.ceil(Math.max(nameWidth + 6, abreast * Math.max(12, labelWidth + 2) * 1.25))
  const minWidth = names.length * needed + axesWidth
  const stands = lines.length > 0 || (direction ? direction === 'up' : minWidth <= narrowest)

  const room = stands ? Math.max(needed, (narrowest - axesWidth) / names.length) - 6 : 7 * fontSize
  const nameHeight = lineHeight * Math.max(...names.map((name) => wrap(name, room).length))
  const categoryAxis = {
    type: 'category' as const,
    data: names,
    axisTick: { show: false },
    axisLabel: { fontSize, lineHeight, interval: 0, formatter: (name: string) => wrap(name, room).join('\n') },
  }
  const label = { show: labels, position: stands ? 'top' : 'right', distance: 3, fontSize } as const
  const barSeries = bars.map(({ name, data, color, tooltip }): BarSeriesOption => ({
    type: 'bar',
    name,
    color,
    tooltip,
    data: colors ? data.map((value, at) => ({ value, itemStyle: { color: colors[at] } })) : data,
    stack: stacked ? 'all' : undefined,
    barMaxWidth: stands ? Math.max(24, abreast > 1 ? labelWidth : 0) : 16,
    barGap: '12%',
    barCategoryGap: stands ? '20%' : '30%',
    itemStyle: { borderRadius: stacked ? 0 : stands ? [3, 3, 0, 0] : [0, 3, 3, 0] },
    label: { ...label, show: labels && !stacked, formatter: ({ value }) => barLabel(value) },
  }))
  // A bar without length at the end of each stack carries the sum.
  if (stacked && labels) {
    barSeries.push({
      type: 'bar',
      stack: 'all',
      silent: true,
      tooltip: { show: false },
      data: sums.map(() => 0),
      label: { ...label, formatter: ({ dataIndex }) => barLabel(sums[dataIndex]) },
    })
  }

  const shared: ChartOption = {
    tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
    legend: { show: false },
    series: [...barSeries, ...lines.map(lineOf)],
  }
  const key = keyOf([...bars, ...lines])
  if (stands) {
    return {
      ...shared,
      grid: { top: unit ? 32 : 20, left: 2, right: 2, bottom: 2 },
      xAxis: categoryAxis,
      yAxis: valueAxes,
      frame: { height: 200 + nameHeight, minWidth, key },
    }
  }
  return {
    ...shared,
    grid: { top: 4, left: 2, right: labelWidth + 8, bottom: 2 },
    xAxis: {
      ...valueAxis,
      name: '',
      splitNumber: 3,
      axisLabel: { ...valueAxis.axisLabel, showMinLabel: !unit, formatter: (value: number) => short(value) + unit },
    },
    yAxis: { ...categoryAxis, inverse: true },
    frame: { height: 32 + names.length * Math.max(nameHeight + 8, abreast * 18 + 12), key },
  }
}
