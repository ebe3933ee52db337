import type { BarSeriesOption, GaugeSeriesOption, LineSeriesOption } from 'echarts/charts'
import type {
  DataZoomComponentOption,
  GridComponentOption,
  LegendComponentOption,
  MarkLineComponentOption,
  TooltipComponentOption,
} from 'echarts/components'
import type { ComposeOption } from 'echarts/core'

/** What a chart shows. Its looks come from the app's styles, so only colours that mean something stand here. */
export type ChartOption = ComposeOption<
  | LineSeriesOption
  | BarSeriesOption
  | GaugeSeriesOption
  | GridComponentOption
  | TooltipComponentOption
  | LegendComponentOption
  | DataZoomComponentOption
>

export type LineSeries = LineSeriesOption
export type MarkLine = MarkLineComponentOption
/** Values in the order of their labels; '-' is a gap. */
export type ChartValue = number | string

const isGap = (value?: ChartValue) => value === undefined || value === '-'

/** A reading between two gaps is a line without length. A series that has one shows its readings as dots. */
export const dots = (values: ChartValue[]): LineSeries =>
  values.some((value, at) => !isGap(value) && isGap(values[at - 1]) && isGap(values[at + 1]))
    ? { showSymbol: true, showAllSymbol: true, symbolSize: 4 }
    : {}
