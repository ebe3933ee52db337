/*
 * Builds the options for horizontal bars in which a part covers the start of its whole. Both
 * series share one row per category, and the part comes second in the list so that it is painted
 * on top. Notes are matched to categories by index, so both must keep the same order.
 */
import type { BarSeriesOption } from 'echarts/charts'
import { numberOf, orDash } from '../figures'
import type { Series } from './axisCharts'
import type { ChartOption } from './chartOption'
import { fontSize, lineHeight, widest, wrap } from './labels'

interface OverlaidOptions {
  /** What stands behind the bar of the whole, for each category. */
  notes: string[]
  noteColor?: string
  unit?: string
  /** A tap on the legend hides a series. */
  switchable?: boolean
}

/** Lying bars, from the top down, of a whole with its part drawn over it. */
export function overlaidBars(
  categories: (string | undefined)[],
  [whole, part]: [Series, Series],
  { notes, noteColor = '#333', unit = '', switchable = false }: OverlaidOptions,
): ChartOption | undefined {
  if (!categories.length) return undefined
  // A value that is no number becomes 0 here, not a gap. The gap of -100% moves the second bar
  // fully onto the first.
  const bar = ({ name, color, values }: Series): BarSeriesOption => ({
    type: 'bar',
    name,
    color,
    data: values.map((value) => numberOf(value) ?? 0),
    barWidth: 18,
    barGap: '-100%',
    itemStyle: { borderRadius: [0, 9, 9, 0] },
    tooltip: { valueFormatter: (value) => `${value}${unit}` },
  })
  const label = { show: true, position: 'right', color: noteColor, fontSize, fontWeight: 'bold' } as const
  // The longest bar reaches the plot's edge, so the right margin has to hold the notes: '60%'
  // measures 22 pixels and gets 36.
  return {
    tooltip: { trigger: 'axis', confine: true, axisPointer: { type: 'shadow' } },
    legend: { top: 0, selectedMode: switchable },
    grid: { top: 30, left: 2, right: widest(notes) + 14, bottom: 2 },
    xAxis: { type: 'value', show: false, max: 'dataMax' },
    yAxis: {
      type: 'category',
      inverse: true,
      data: categories.map(orDash),
      axisTick: { show: false },
      axisLabel: {
        ...{ fontSize, lineHeight, interval: 0 },
        // Six Chinese characters fit on a line; a name of eight is split four and four.
        formatter: (name: string) => wrap(name, 6 * fontSize).join('\n'),
      },
    },
    series: [{ ...bar(whole), label: { ...label, formatter: ({ dataIndex }) => notes[dataIndex] ?? '' } }, bar(part)],
    frame: { height: 40 + categories.length * 36 },
  }
}
