import { BarChart, GaugeChart, LineChart, PieChart, RadarChart } from 'echarts/charts'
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
import { brightPalette, palette } from './palette'

use([
  LineChart,
  BarChart,
  GaugeChart,
  PieChart,
  RadarChart,
  SVGRenderer,
  GridComponent,
  TooltipComponent,
  LegendPlainComponent,
  MarkLineComponent,
  DataZoomInsideComponent,
  DataZoomSliderComponent,
])

/** Stretches the value axis: by knobs that a thumb can take, or by two fingers. One finger scrolls the page. */
const zoom = (color: string, pale: string) => ({
  right: 10,
  width: 6,
  handleIcon: 'circle',
  handleSize: 22,
  moveHandleSize: 0,
  showDetail: false,
  showDataShadow: false,
  brushSelect: false,
  moveOnMouseMove: false,
  preventDefaultMouseMove: false,
  borderColor: 'transparent',
  backgroundColor: pale,
  fillerColor: `${color}66`,
  handleStyle: { color, borderColor: '#fff', borderWidth: 2 },
})

interface Sizes {
  contentSize: [width: number, height: number]
}

/** For a chart that is wider than its place: beside the finger, in the part that is in sight. */
const besideFinger =
  (place: HTMLElement) =>
  ([x, y]: [number, number], _params: unknown, _box: unknown, _shape: unknown, { contentSize: [width] }: Sizes) => {
    const { scrollLeft, scrollWidth, clientWidth } = place.parentElement!
    if (scrollWidth <= clientWidth) return undefined
    const end = scrollLeft + clientWidth - width
    const beside = x + 20 <= end ? x + 20 : x - 20 - width
    return [Math.max(scrollLeft, Math.min(beside, end)), y + 20]
  }

/** The looks of every chart, from the styles of its place. Only the plot can be dark: the letters stay on white. */
function looksOf(place: HTMLElement, dark: boolean) {
  const style = getComputedStyle(place)
  const token = (name: string) => style.getPropertyValue(name).trim()
  const fontSize = parseFloat(style.fontSize)
  const [ink, soft, deep] = [token('--ink'), token('--ink-soft'), token('--brand-deep')]
  const letters = { fontFamily: style.fontFamily, fontSize, color: ink }

  const axis = {
    // Where values run below 0 or down from the top, too, times stand below the plot.
    axisLine: { show: true, onZero: false, lineStyle: { color: token('--line') } },
    axisTick: { lineStyle: { color: token('--line') } },
    axisLabel: { ...letters, color: soft },
    nameTextStyle: letters,
    splitLine: { lineStyle: { color: dark ? 'rgb(255 255 255 / 16%)' : token('--chart-grid') || '#e6edf2' } },
  }
  return {
    animation: false,
    color: dark ? brightPalette : palette,
    textStyle: letters,
    categoryAxis: { ...axis, splitLine: { show: false } },
    timeAxis: { ...axis, splitLine: { show: false } },
    valueAxis: { ...axis, axisLine: { show: false } },
    radar: { axisName: { color: ink } },
    grid: { show: dark, backgroundColor: deep, borderWidth: 0, left: 8, right: 8, top: 3 * fontSize, bottom: 8 },
    legend: { top: 0, icon: 'roundRect', itemWidth: fontSize, itemHeight: fontSize, itemGap: 8, textStyle: letters },
    tooltip: { confine: true, position: besideFinger(place), backgroundColor: token('--paper'), textStyle: letters },
    bar: { label: { color: ink } },
    dataZoom: zoom(token('--brand'), token('--brand-pale')),
    line: { lineStyle: { width: 2 }, showSymbol: false },
    markLine: { silent: true, symbol: 'none', label: { fontSize, color: ink, padding: [2, 4], borderRadius: 3 } },
  }
}

/** A browser compiles code when it first runs, which makes the first chart several times as slow as the next. */
export function rehearse() {
  const chart = init(null, { animation: false }, { ssr: true, renderer: 'svg', width: 300, height: 200 })
  const label = { show: true }
  chart.setOption({
    xAxis: { type: 'category', data: ['一', '二'] },
    yAxis: { type: 'value' },
    series: ['bar', 'line', 'pie', 'gauge'].map((type) => ({ type, label, data: [1, 2] })),
  })
  chart.renderToSVGString()
  chart.dispose()
}

/**
 * Reads what the chart needs of its place, and answers how to make it. The page is not touched: the chart's element has
 * yet to be put there.
 */
export function chartFor(place: HTMLElement, size: { width: number; height: number }, dark = false) {
  const looks = looksOf(place, dark)
  return () => init(document.createElement('div'), looks, size)
}
