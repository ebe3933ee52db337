import type { ECharts } from 'echarts/core'

/**
 * Copies the values of both axes out of a drawing that is wider than its place, so that they stay in sight while the
 * bars between them are scrolled.
 */
export function pinAxes(chart: ECharts, drawing: SVGSVGElement, [before, after]: [SVGSVGElement, SVGSVGElement]) {
  const names = (chart.getOption().xAxis as { data?: unknown[] }[] | undefined)?.[0]?.data
  if (!names) return
  const [first, second, last] = [0, 1, names.length - 1].map((at) =>
    Number(chart.convertToPixel({ xAxisIndex: 0 }, at)),
  )
  const halfBar = (second! - first!) / 2
  const [start, end, width, height] = [first! - halfBar, last! + halfBar, chart.getWidth(), chart.getHeight()]

  const { left } = drawing.getBoundingClientRect()
  const texts = [...drawing.querySelectorAll('text')].map((text) => {
    const box = text.getBoundingClientRect()
    return { text, middle: (box.left + box.right) / 2 - left }
  })
  for (const { axis, from, to } of [
    { axis: before, from: 0, to: start },
    { axis: after, from: end, to: width },
  ]) {
    const own = texts.filter(({ middle }) => middle > from && middle < to)
    axis.style.width = `${own.length ? to - from : 0}px`
    axis.style.height = `${height}px`
    axis.setAttribute('viewBox', `${from} 0 ${to - from} ${height}`)
    axis.replaceChildren(...own.map(({ text }) => text.cloneNode(true)))
  }
}
