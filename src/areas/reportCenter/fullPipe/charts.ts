/*
 * Turns an evaluation into chart options: the share among the valid gauges, the bars of the
 * groups, and the classes within each group. The counts come from `tally` over judged rows, the
 * wording and colours from `criteria` under the chosen query method. Each exported builder returns
 * undefined when it has nothing to draw, so a caller must expect that.
 */
import type { BarSeriesOption } from 'echarts/charts'
import { barChart, lineChart } from '@/components/charts/axisCharts'
import type { ChartOption } from '@/components/charts/chartOption'
import { fontSize, lineHeight, widest } from '@/components/charts/labels'
import { pieChart, ringChart } from '@/components/charts/roundCharts'
import { byGrade, grades, percentText, tally, type Evaluation, type Tally } from './evaluation'
import { weighsGroups, wholeCity, type Settings } from './settings'

const [orange, blue, grey] = ['#d9690f', '#1479bd', '#d5e0e8']

/** Orange is for the gauges whose water stands high. */
export const criteria = {
  1: {
    matching: '低于控制水位监测点',
    other: '高于控制水位监测点',
    axis: '低于控制水位监测点占比',
    colors: [blue, orange],
  },
  2: { matching: '满管监测点', other: '非满管监测点', axis: '满管率', colors: [orange, blue] },
  3: {
    matching: '低于设计水位监测点',
    other: '高于设计水位监测点',
    axis: '低于设计水位监测点占比',
    colors: [blue, orange],
  },
}

/**
 * Keyed by the row field that is compared with `code`, so a key here must be both a `pipeClassify`
 * value and a field of the rows.
 */
const classes = {
  pipeLevel: grades.map((grade) => ({ code: grade, name: grade })),
  pipeType: [
    { code: 'pipe', name: '管线' },
    { code: 'canal', name: '沟渠' },
  ],
}

/** Matching and other gauges, each with its share in two decimals. */
function twoSlices(draw: typeof pieChart, { total, fullPipe }: Tally, { queryMethod }: Settings) {
  if (!total) return undefined
  const { matching, other, colors } = criteria[queryMethod]
  const slices = [
    { name: matching, value: fullPipe, color: colors[0] },
    { name: other, value: total - fullPipe, color: colors[1] },
  ]
  const chart = draw(slices, { unit: '个' })!
  // The key keeps the order of the slices, which is why the index finds the count that belongs to
  // an entry.
  const key = chart.frame!.key!.map((entry, at) => ({ ...entry, share: `${percentText(slices[at]!.value, total)}` }))
  return { ...chart, frame: { ...chart.frame!, key } }
}

export function shareChart({ valid, settings }: Evaluation): ChartOption | undefined {
  const { pipeClassify } = settings
  if (pipeClassify !== 'facilityTypeName') {
    // Rows of an unknown class drop out here, so the total can be smaller than the number of valid
    // gauges. `byGrade` differs: it counts them as branch pipes.
    const shown = valid.filter((row) => classes[pipeClassify].some(({ code }) => code === row[pipeClassify]))
    return twoSlices(ringChart, tally(shown), settings)
  }
  // With weighted groups the pie splits the matching gauges by grade instead of setting them
  // against the others.
  if (!weighsGroups(settings) || !valid.length) return twoSlices(pieChart, tally(valid), settings)
  return pieChart(
    byGrade(valid).map(({ fullPipe }, at) => ({ name: grades[at], value: fullPipe })),
    { name: '满管监测点', unit: '个' },
  )
}

/** The scale is fixed, so that bars of different periods can be compared. */
function axisMaximum([grouping, area]: Settings['querySystem']) {
  // Branches get 250 for the whole city and for a single one alike. Otherwise a single area gets
  // 50, and the whole city 200 by sewage system or 280 by district.
  if (grouping === '分公司') return 250
  return area !== wholeCity ? 50 : grouping === '污水系统' ? 200 : 280
}

/** What is left for the bars on the narrowest phone, in pixels. */
const plotWidth = 150

/** For each group its matching gauges laid over all its gauges, and the rate at the end. */
export function overallChart({ columns, settings }: Evaluation): ChartOption | undefined {
  if (!columns.length) return undefined
  const { matching, colors } = criteria[settings.queryMethod]
  const max = axisMaximum(settings.querySystem)
  // Whether a count fits into a bar of this length with 6 pixels to spare. On an axis to 200, a
  // length of 40 gets 40 / 200 * 150 = 30 pixels, which leaves 24 for the digits.
  const holds = (length: number, count: number) => (length / max) * plotWidth >= widest([String(count)]) + 6
  // Counts that would not fit into their bars stand below the rate.
  const fits = columns.map(
    ({ total, fullPipe }) => holds(fullPipe, fullPipe) && holds(Math.min(max, total) - fullPipe, total),
  )
  // The gap of -100% puts the series on top of each other, so the totals must come first in
  // `series` or they would cover the matching gauges.
  const bar = (name: string, field: keyof Tally, color: string, letters: string): BarSeriesOption => ({
    ...{ type: 'bar', name, color, barWidth: 18, barGap: '-100%', itemStyle: { borderRadius: [0, 9, 9, 0] } },
    data: columns.map((column, at) => ({ value: column[field], label: { show: fits[at] } })),
    label: { position: 'insideRight', distance: 4, fontSize, color: letters },
  })
  // An invisible bar, one longer than the total, that carries the rate to the right of the visible
  // bars. It is capped at the axis maximum, so the label starts within the plot and runs into the
  // 52 pixels kept free on the right.
  const rates: BarSeriesOption = {
    ...{ type: 'bar', color: 'transparent', barWidth: 18, barGap: '-100%', silent: true, tooltip: { show: false } },
    data: columns.map(({ total }) => Math.min(max, total + 1)),
    label: {
      show: true,
      position: 'right',
      fontSize: 11,
      rich: { rate: { color: '#b25c00', fontSize: 13, fontWeight: 700, lineHeight: 16 } },
      // With 3 matching gauges of 5 that do not fit, "60%" gets a second line "3/5".
      formatter({ dataIndex }) {
        const { label, fullPipe, total } = columns[dataIndex]!
        return `{rate|${label}}${fits[dataIndex] ? '' : `\n${fullPipe}/${total}`}`
      },
    },
  }
  return {
    tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
    legend: { show: false },
    grid: { top: 0, left: 2, right: 52, bottom: 0 },
    xAxis: { type: 'value', show: false, max },
    yAxis: {
      type: 'category',
      data: columns.map(({ name }) => name),
      inverse: true,
      axisTick: { show: false },
      axisLabel: {
        fontSize,
        lineHeight,
        interval: 0,
        // Breaks a name after every five characters; the lookahead spares a name of exactly five
        // an empty second line. "中区片区十一" becomes "中区片区十" and "一".
        formatter: (name: string) => name.replace(/(.{5})(?=.)/g, '$1\n'),
      },
    },
    series: [bar('监测点', 'total', grey, '#14293a'), bar(matching, 'fullPipe', colors[0]!, '#fff'), rates],
    frame: {
      height: 8 + 38 * columns.length,
      key: [
        { name: matching, color: colors[0]! },
        { name: '监测点', color: grey },
      ],
    },
  }
}

/** For each group the share of matching gauges in each class. */
export function classifiedChart({ columns, settings }: Evaluation, asLines = false): ChartOption | undefined {
  const { pipeClassify, queryMethod } = settings
  if (pipeClassify === 'facilityTypeName') return undefined
  // Indexed by class first and by group second, the same way as the series and their data points,
  // on which the tooltip relies.
  const tallies = classes[pipeClassify].map(({ code }) =>
    columns.map(({ rows }) => tally(rows.filter((row) => row[pipeClassify] === code))),
  )
  const names = columns.map(({ name }) => name)
  const shares = classes[pipeClassify].map(({ name }, at) => ({
    name,
    values: tallies[at]!.map(({ total, fullPipe }) => total && Math.round((100 * fullPipe) / total)),
  }))
  // The bars are built even when lines are wanted, because the rest of the options is taken from
  // them and only the series are exchanged.
  const bars = barChart(names, shares, { direction: 'up' })
  if (!bars) return undefined
  const series = [(asLines ? lineChart(names, shares)! : bars).series ?? []].flat()
  const told = ({ total, fullPipe }: Tally) => `${criteria[queryMethod].matching}:${fullPipe} 监测点总量:${total}`
  return {
    ...bars,
    tooltip: { ...bars.tooltip, extraCssText: 'max-width: 80vw; white-space: normal' },
    yAxis: { type: 'value', min: 0, max: 100, interval: 20, axisLabel: { fontSize, formatter: '{value}%' } },
    series: series.map((one, at) => ({
      ...one,
      tooltip: { valueFormatter: (_: unknown, group: number) => told(tallies[at]![group]!) },
    })) as ChartOption['series'],
  }
}
