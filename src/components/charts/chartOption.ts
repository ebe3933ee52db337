import type {
  BarSeriesOption,
  GaugeSeriesOption,
  LineSeriesOption,
  PieSeriesOption,
  RadarSeriesOption,
} from 'echarts/charts'
import type {
  DataZoomComponentOption,
  GridComponentOption,
  LegendComponentOption,
  MarkLineComponentOption,
  RadarComponentOption,
  TooltipComponentOption,
} from 'echarts/components'
import type { ComposeOption } from 'echarts/core'

/** What a chart shows. Its looks come from the app's styles, so only colours that mean something stand here. */
export type ChartOption = ComposeOption<
  | LineSeriesOption
  | BarSeriesOption
  | GaugeSeriesOption
  | PieSeriesOption
  | RadarSeriesOption
  | RadarComponentOption
  | GridComponentOption
  | TooltipComponentOption
  | LegendComponentOption
  | DataZoomComponentOption
> & { frame?: ChartFrame }

/** A series or a slice, as the key below a chart names it. */
export interface KeyEntry {
  name: string
  color: string
  line?: boolean
  value?: string
  share?: string
}

/** What the page lays out around a drawing: it wraps long names, where the drawing would cut or overlap them. */
export interface ChartFrame {
  /** Of the drawing, in pixels. */
  height: number
  /** A drawing that needs more than the phone's width scrolls sideways. */
  minWidth?: number
  key?: KeyEntry[]
  centre?: { value: string; caption?: string; color?: string }
}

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
