import type { BarSeriesOption } from 'echarts/charts'
import type { ChartOption, LineSeries } from '@/components/charts/chartOption'
import { numberOf } from '@/components/figures'
import type { ProblemPipe } from '@/net/problemPointService'
import { fixed, type Fact } from './problems'

const earth = '#8b6829'
const belowSea = '#e30834'
const waterColours: Record<string, string> = { 雨水: '#00ff00', 污水: '#ff7f00' }

/**
 * A missing height counts as 0. The rounded text is turned back into a number so that it can be
 * added up.
 */
const tenth = (metres: unknown) => Number((numberOf(metres) ?? 0).toFixed(1))
/**
 * The height ds2 counts where there is one; a missing or zero ds2 falls back to ds1, the diameter.
 */
const sectionOf = ({ ds1, ds2 }: ProblemPipe) => numberOf(ds2) || numberOf(ds1)

/**
 * Pipes must come in the order in which they join. Lengths and facilities have one entry more than
 * there are pipes, because they describe the nodes: two pipes have three.
 */
export function formatAnalyzeResult(pipes: ProblemPipe[]) {
  const bottoms = pipes.map(({ startHeight, endHeight }) => [tenth(startHeight), tenth(endHeight)])
  // Rounded again after adding, since 1.2 + 0.6 gives 1.7999999999999998.
  const tops = bottoms.map((ends, at) => ends.map((bottom) => tenth(bottom + tenth(sectionOf(pipes[at]!)))))
  // A running total of whole metres: each pipe is cut before it is added, so the labels of the
  // axis are the sums of what is shown.
  let metres = 0
  return {
    bottoms,
    tops,
    maxHeight: tenth(Math.max(0, ...tops.flat()) + 0.5),
    minHeight: tenth(Math.min(...bottoms.flat()) - 0.5),
    lengths: [0, ...pipes.map(({ length }) => (metres += Math.trunc(numberOf(length) ?? 0)))],
    facilities: ['', ...pipes.map(({ endMntid, endLayerId }) => (endMntid ? '监测点' : (endLayerId ?? '')))],
  }
}

/** One series for all segments that look alike, with a gap behind each: a series for every segment is slow to draw. */
function segments(name: string, z: number, width: number, heights: number[][], lookOf: (at: number) => string[]) {
  const byLook = new Map<string, (number | string)[][]>()
  heights.forEach(([start, end], at) => {
    // The colours of line and area joined by a comma serve as the key and are split again below,
    // so a colour must not contain a comma itself, as rgb() would.
    const look = lookOf(at).join()
    if (!byLook.has(look)) byLook.set(look, [])
    // Positions are node numbers. Segment 1 runs from [1, start] to [2, end], and '-' is the
    // chart's sign for no value, which breaks the line before the next segment with the same look.
    byLook.get(look)!.push([at, start!], [at + 1, end!], [at + 1, '-'])
  })
  return [...byLook].map(([look, data]): LineSeries => {
    const [line, area] = look.split(',')
    // Fills down to the lower edge of the chart and not just to zero, which matters when heights
    // are negative.
    const areaStyle = { color: area, opacity: 1, origin: 'start' as const }
    return { type: 'line', name, z, data, color: line, symbol: 'none', lineStyle: { width }, areaStyle }
  })
}

/**
 * A section along the pipes. Each top line is filled downwards in the colour of its water, and each bottom line over
 * that in the colour of the earth: the band that stays in sight is the pipe.
 */
export function profileChart(type: string | undefined, pipes: ProblemPipe[]): ChartOption {
  const { bottoms, tops, maxHeight, minHeight, lengths, facilities } = formatAnalyzeResult(pipes)
  const everywhere = (height: number) => lengths.map(() => height)
  // The look is spread last, so it can override what all levels share.
  const level = (name: string, z: number, height: number, look: LineSeries): LineSeries => ({
    ...{ type: 'line', name, z, data: everywhere(height), symbol: 'none', silent: true },
    ...look,
  })
  // A bar at each node marks a well. The gap of -100% lays the bars above and below zero over each
  // other instead of side by side.
  const wells = (name: string, height: number, opacity: number): BarSeriesOption => ({
    ...{ type: 'bar', name, z: 99, data: everywhere(height), barWidth: 10, barGap: '-100%', silent: true },
    itemStyle: { color: 'grey', borderColor: '#000', opacity },
  })
  const areaStyle = { color: earth, opacity: 1, origin: 'start' as const }
  // One end below zero is enough: bottoms of -0.1 and 0.2 colour the whole segment as below the
  // sea.
  const groundOf = (at: number) => (Math.min(...bottoms[at]!) < 0 ? belowSea : earth)
  // The line's colour comes first, then the area's. On a 逆坡 the line follows the ground; otherwise
  // the first pipe is red and the later ones purple.
  const bottomLook = (at: number) => [type === '逆坡' ? groundOf(at) : at ? '#8B008B' : 'red', groundOf(at)]
  // Line and area share the water's colour; any other sort, or none, is blue.
  const topLook = (at: number) => Array(2).fill(waterColours[pipes[at]!.sort ?? ''] ?? '#0000ff')
  // With onZero off, the axes stay at the edge of the chart when heights drop below zero.
  const axis = {
    type: 'category',
    boundaryGap: false,
    containShape: false,
    axisTick: { show: false },
    axisLine: { onZero: false },
  } as const
  // A phone has room for six labels. Left to the chart, it would measure all of them first.
  const interval = Math.ceil(lengths.length / 6) - 1

  // The z values make the picture work: the bottoms at 10 cover the tops at 8 with earth, and the
  // wells at 99 stand before both.
  return {
    animation: false,
    grid: { top: 44, left: '9%', right: '8%', bottom: 60 },
    legend: { bottom: 10, data: ['管线剖面'], selectedMode: false },
    tooltip: {
      trigger: 'axis',
      confine: true,
      // Numbers only: nothing of the server's words gets into this markup.
      formatter: (pointed) => {
        // Only a series with one value for each node gives the node's number. The segments have
        // three entries for each pipe, so their index would point elsewhere.
        const node = [pointed].flat().find(({ seriesName }) => seriesName === '地底')?.dataIndex ?? 0
        // Where two pipes meet there are two heights, the end of one and the start of the next.
        // Ends of 1.3 and 1.2 read 1.3 → 1.2; equal ones are shown once, and the outer nodes have
        // just one.
        const heights = new Set([bottoms[node - 1]?.[1], bottoms[node]?.[0]].filter((one) => one !== undefined))
        return `${lengths[node]}m处 管底高度 ${[...heights].join(' → ')}m`
      },
    },
    xAxis: [
      { ...axis, data: lengths.map(String), axisLabel: { interval, margin: 10, fontSize: 14 } },
      { ...axis, data: facilities, axisLabel: { interval }, axisPointer: { show: false } },
    ],
    yAxis: { type: 'value', name: 'm', min: minHeight, max: maxHeight, axisTick: { show: false } },
    series: [
      level('地底', 1, minHeight, { color: earth, lineStyle: { width: 1 }, areaStyle }),
      level('地面', 6, maxHeight, { color: '#999', lineStyle: { type: 'dashed' }, areaStyle }),
      ...segments('管线剖面', 8, 1, tops, topLook),
      ...segments('管底高度', 10, 3, bottoms, bottomLook),
      wells('topPipe', maxHeight, 1),
      ...(minHeight < 0 ? [wells('bottomPipe', minHeight, 0.6), level('海平面', 99, 0, { smooth: true })] : []),
    ],
    frame: { height: 280 },
  }
}

export function pipeFacts(type: string | undefined, pipe: ProblemPipe): Fact[] {
  const { usid, aliasName, material, ds1, ds2 } = pipe
  const size = fixed(sectionOf(pipe), 0, 1000)
  // A canal is a rectangle, 2 by 1.5 giving 3; anything else is a circle, a diameter of 1 giving
  // 0.785.
  const area = aliasName === '沟渠' ? Number(ds2) * Number(ds1) : (Number(ds1) / 2) ** 2 * 3.14
  // Used only for what is not a 排水管道, which shows its diameter whatever the problem is.
  const otherSize: Fact = type === '大管接小管' ? ['显示面积m²', fixed(area, 4)] : ['渠高/宽(mm)', size]
  const heights: Fact[] = [
    ['起点管底高程', fixed(pipe.startHeight)],
    ['终点管底高程', fixed(pipe.endHeight)],
  ]
  return [
    ['管(渠)编号', usid],
    ...(type === '逆坡' ? heights : []),
    aliasName === '排水管道' ? ['管径(mm)', size] : otherSize,
    ['材质', material],
  ]
}
