/*
 * Holds the choices of the influent comparison and turns its answer into tables and a chart.
 * `comparedPlants` sorts the periods, splits them by plant and titles them; `comparisonChart` then
 * joins one plant's tables into a single time axis with a series for each chosen content. The keys
 * in `chartContentList` are also the field names of the rows, so a new content needs the same key
 * in both.
 */
import type { ChartOption } from '@/components/charts/chartOption'
import type { ComparedPeriod } from '@/net/monitorStat/sewage'
import { plants } from '../plantNames'

/** What the periods of a comparison are. */
export const analysisList = [
  { value: 1, label: '按年' },
  { value: 2, label: '按月' },
  { value: 3, label: '按季度' },
] as const
export type AnalysisType = (typeof analysisList)[number]['value']

export const sewageList = plants.map(({ id, row }) => ({ value: id!, label: row }))
export const monthsList = Array.from({ length: 12 }, (_, at) => ({ value: at + 1, label: `${at + 1}月` }))
/**
 * Newest first: 2026 gives 2026 down to 2022.
 */
export const yearsUpTo = (year: number) =>
  Array.from({ length: 5 }, (_, at) => ({ value: year - at, label: `${year - at}年` }))

export const chartContentList = [
  { value: 'treatmentCapacity', label: '日处理量', unit: '万吨/日' },
  { value: 'cod', label: 'COD', unit: 'mg/L' },
  { value: 'ammonia', label: '氨氮', unit: 'mg/L' },
  { value: 'tn', label: '总氮', unit: 'mg/L' },
  { value: 'bod', label: 'BOD', unit: 'mg/L' },
  { value: 'rainfall', label: '雨量', unit: 'mm' },
] as const
export type Content = (typeof chartContentList)[number]
export type ContentValue = Content['value']

export interface ComparedRow extends Partial<Record<ContentValue, number | null>> {
  title: string
}
export interface ComparedPlant {
  factory: string
  /** A table for each year, or one for all years where these are compared. */
  dateList: { list: ComparedRow[] }[]
}

/**
 * Keyed by the analysis type: 3 is the third quarter under type 3 and March under type 2. Years
 * need no addition to their title.
 */
const periodName = { 1: () => '', 2: (month: number) => `${month}月`, 3: (quarter: number) => `${quarter}季度` }

/** The answer as one set of tables for each plant, in the order of the plants and of time. */
export function comparedPlants(periods: ComparedPeriod[], type: AnalysisType): ComparedPlant[] {
  // Sorted as a copy, so that the caller's answer keeps its order. A period without a number
  // counts as 0, which is enough for whole years.
  const inTime = [...periods].sort((a, b) => a.year - b.year || (a.period ?? 0) - (b.period ?? 0))
  return sewageList.flatMap(({ value: id, label: factory }) => {
    const own = inTime.filter(({ wasteWaterId }) => wasteWaterId === id)
    const rows = own.map((period) => ({ ...period, title: `${period.year}年${periodName[type](period.period ?? 0)}` }))
    // Whole years share one table, as each would otherwise have a single row. Months and quarters
    // get a table per year; the set keeps the order of first appearance, which is that of time
    // after the sorting above.
    const years =
      type === 1
        ? [rows]
        : [...new Set(own.map(({ year }) => year))].map((year) => rows.filter((row) => row.year === year))
    // An empty list disappears in `flatMap`, so plants without periods get no entry.
    return own.length ? { factory, dateList: years.map((list) => ({ list })) } : []
  })
}

/**
 * The check is for the type and not for truth, so that a measured 0 reads "0.00" and a missing
 * value "-".
 */
export const formatValue = (value: number | null | undefined, content: ContentValue) =>
  typeof value === 'number' ? value.toFixed(content === 'rainfall' ? 1 : 2) : '-'

/** Legible over lines and bars alike. */
const figures = (show: boolean) => ({
  show,
  color: '#14293a',
  backgroundColor: 'rgb(255 255 255 / 85%)',
  padding: [1, 3],
  borderRadius: 3,
})

/** One plant's figures over time. Rain hangs from above, as it falls, and leaves the lower half to the lines. */
export function comparisonChart({ dateList }: ComparedPlant, contents: Content[], withValues: boolean): ChartOption {
  const rows = dateList.flatMap(({ list }) => list)
  const raining = contents.some(({ value }) => value === 'rainfall')
  // Contents with the same unit name it once: COD with total nitrogen gives "mg/L". Rain is left
  // out because it has the second axis.
  const units = new Set(contents.filter(({ value }) => value !== 'rainfall').map(({ unit }) => unit))
  return {
    tooltip: { trigger: 'axis' },
    legend: { data: contents.map(({ label }) => label) },
    grid: { left: 50, right: raining ? 50 : 20, top: 84, bottom: 30 },
    xAxis: { type: 'category', data: rows.map(({ title }) => title.replace('年', '年\n')) },
    yAxis: [
      { type: 'value', name: [...units].join(' ') },
      {
        type: 'value',
        name: raining ? 'mm' : '',
        inverse: true,
        nameLocation: 'start',
        splitLine: { show: false },
        // Twice the highest rain, rounded up to steps of 50 first: 120 mm gives 3 steps and an end
        // at 300, so the longest bar covers less than half the height.
        max: ({ max }) => Math.ceil(max / 50) * 100,
      },
    ],
    series: contents.map(({ value, label }) => {
      // ECharts takes "-" as a gap, where a 0 would draw a false point.
      const series = { name: label, data: rows.map((row) => row[value] ?? '-'), label: figures(withValues) }
      return value === 'rainfall'
        ? { ...series, type: 'bar', yAxisIndex: 1, barMaxWidth: 24, color: '#a9c8e0' }
        : { ...series, type: 'line', showSymbol: true }
    }),
  }
}
