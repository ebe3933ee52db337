import { type Figure, numberOf, orDash, percentOf, sumOf } from '../figures'
import type { ChartOption } from './chartOption'
import { fontSize, lineHeight, wrap } from './labels'
import { colorAt } from './palette'

export interface Slice {
  name: string | null | undefined
  value: Figure
  color?: string
}

interface PieOptions {
  /** Heads the tooltip. */
  name?: string
  unit?: string
  /** Two fit side by side. */
  small?: boolean
}

const track = '#e6edf2'
/** Below this share a slice is too thin for its percentage. */
const labelledShare = 0.1

function round(slices: Slice[], { name, unit = '', small }: PieOptions, hole: boolean) {
  const data = slices.map((slice, index) => ({
    name: orDash(slice.name),
    value: numberOf(slice.value) ?? 0,
    itemStyle: { color: slice.color ?? colorAt(index) },
  }))
  const [inner, outer] = small ? [38, 54] : [56, 82]
  const total = sumOf(data.map(({ value }) => value))
  return {
    tooltip: { trigger: 'item', valueFormatter: (value) => `${value}${unit} (${percentOf(Number(value), total)})` },
    series: [
      {
        type: 'pie',
        name,
        radius: [hole ? inner : 0, outer],
        data: data.filter(({ value }) => value > 0),
        emptyCircleStyle: { color: track },
        itemStyle: { borderColor: '#fff', borderWidth: 2, borderRadius: hole ? 4 : 0 },
        emphasis: { scale: false },
        labelLine: { show: false },
        label: {
          show: !hole,
          position: 'inside',
          color: '#fff',
          fontSize,
          fontWeight: 600,
          formatter: ({ value }) => (Number(value) / total < labelledShare ? '' : percentOf(Number(value), total, 0)),
        },
      },
    ],
    frame: {
      height: 2 * outer + 16,
      key: data.map(({ name, value, itemStyle: { color } }) => ({
        name,
        color,
        value: `${value}${unit}`,
        share: small ? undefined : percentOf(value, total),
      })),
    },
  } satisfies ChartOption
}

/** Shares of a whole. Names, figures and percentages are listed below it. */
export const pieChart = (slices: Slice[], options: PieOptions = {}): ChartOption | undefined =>
  slices.length ? round(slices, options, false) : undefined

/** A pie with a figure in its middle: the sum, unless `total` is given. */
export function ringChart(
  slices: Slice[],
  { total, caption = '总数', ...options }: PieOptions & { total?: Figure; caption?: string } = {},
): ChartOption | undefined {
  if (!slices.length) return undefined
  const ring = round(slices, options, true)
  const value = orDash(total ?? sumOf(slices.map((slice) => slice.value)))
  return { ...ring, frame: { ...ring.frame, centre: { value, caption } } }
}

interface GaugeOptions {
  /** What fills the arc; 100 for a percentage. */
  max?: number
  /** Stands in the middle in place of the percentage. */
  text?: string
  caption?: string
  color?: string
}

/** One figure in an arc that is open at the bottom. Two fit side by side on the narrowest phone. */
export function gaugeRing(
  value: Figure,
  { max = 100, text, caption, color = colorAt(0) }: GaugeOptions = {},
): ChartOption {
  const number = numberOf(value)
  const share = number && max > 0 ? Math.min(1, Math.max(0, number / max)) : 0
  const none = { show: false }
  return {
    series: [
      {
        type: 'gauge',
        radius: '96%',
        max: 1,
        silent: true,
        data: [{ value: share }],
        progress: { show: share > 0, width: 10, roundCap: true, itemStyle: { color } },
        axisLine: { roundCap: true, lineStyle: { width: 10, color: [[1, track]] } },
        ...{ pointer: none, axisTick: none, splitLine: none, axisLabel: none, detail: none, title: none },
      },
    ],
    frame: { height: 128, centre: { value: text ?? (number === undefined ? '-' : percentOf(number, max)), caption } },
  }
}

/** Several qualities at once. A spoke without `max` reaches to the largest value of the chart. */
export function radarChart(
  spokes: (string | { name: string; max: number })[],
  series: { name: string; values: Figure[]; color?: string }[],
): ChartOption | undefined {
  if (!spokes.length || !series.length) return undefined
  const shapes = series.map(({ name, values, color }, index) => ({
    name,
    value: spokes.map((_, at) => numberOf(values[at]) ?? 0),
    color: color ?? colorAt(index),
  }))
  const max = Math.max(...shapes.flatMap(({ value }) => value)) || 1
  return {
    tooltip: { trigger: 'item' },
    legend: { show: false },
    radar: {
      radius: 68,
      splitNumber: 4,
      axisNameGap: 8,
      indicator: spokes.map((spoke) => (typeof spoke === 'string' ? { name: spoke, max } : spoke)),
      // Four characters are what the narrowest phone has room for beside the web.
      axisName: { fontSize, lineHeight, formatter: (name = '') => wrap(name, 4 * fontSize).join('\n') },
      axisLine: { lineStyle: { color: track } },
      splitLine: { lineStyle: { color: '#d5e0e8' } },
      splitArea: { areaStyle: { color: ['#fff', '#f5f9fb'] } },
    },
    series: [
      {
        type: 'radar',
        symbolSize: 5,
        data: shapes.map(({ name, value, color }) => ({
          name,
          value,
          itemStyle: { color },
          areaStyle: { opacity: 0.16 },
        })),
      },
    ],
    frame: { height: 236, key: shapes.length > 1 ? shapes.map(({ name, color }) => ({ name, color })) : undefined },
  }
}
