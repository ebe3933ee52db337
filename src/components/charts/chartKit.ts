import { BarChart, GaugeChart, LineChart } from 'echarts/charts'
import {
  DataZoomInsideComponent,
  DataZoomSliderComponent,
  GridComponent,
  LegendPlainComponent,
  MarkLineComponent,
  TooltipComponent,
} from 'echarts/components'
import { init, use } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'

use([
  ...[LineChart, BarChart, GaugeChart, SVGRenderer],
  ...[GridComponent, TooltipComponent, LegendPlainComponent, MarkLineComponent],
  ...[DataZoomInsideComponent, DataZoomSliderComponent],
])

export const createChart = (place: HTMLElement) => init(place)
