/*
 * Builds chart options from small records and looks only at what a reader of the chart would
 * notice: the marks, the ends of the axes, dots and the filled share of a ring. marksOf and axisOf
 * reduce an option to short lists, so the tests don't depend on the rest of its styling. Nothing
 * is drawn.
 */
import { expect, test } from 'vitest'
import type { ChartOption } from '@/components/charts/chartOption'
import { load3DaysChart } from '@/areas/sewageSystemMonitoring/sewageChartOptions'
import { rainLineChart, stressLineChart, waterLine3DaysChart, waterLineChart, wgChart } from './detailCharts'
import { getWarningChartOpts } from './monitorChartOptions'

/** What a chart compares its values with, as "height: label" in the order drawn. */
function marksOf({ series }: ChartOption) {
  // series may be one object or a list; flat makes both a list. The marks are read from the first
  // series alone.
  const [first] = [series].flat() as { markLine: { data: { yAxis?: number; label: { formatter: string } }[] } }[]
  return first!.markLine.data.map(({ yAxis, label }) => `${yAxis}: ${label.formatter}`)
}
const axisOf = ({ yAxis }: ChartOption) => {
  const { min, max } = yAxis as { min?: number; max?: number }
  return [min, max]
}

const day = { xData: ['00:00'], yData1: [1], yData1Name: '2024-05-01', searchType: '测量水深' } as const
/**
 * One height is text and the other a number, as both forms have to work.
 */
const heights = { warningHeight: '1.52', alarmHeight: 2.5 }
/**
 * Repeats the two lists because those in day are readonly through "as const".
 */
const gauge = { ...day, ...heights, yData1: [1], xData: ['00:00'] }

// Three days round 1.52 to 1.5. A ground of 9.5 ends the axis at 9 + 1 = 10. A control level of
// 1.9 takes the place of the alarm mark, while 0 counts as none; an empty elevation and a min of 0
// leave the axis to the chart.
test.each([
  ['its ground', { elevation: 9.5, min: 6 }, ['1.5: 1.5 管顶', '2.5: 2.5 控制', '9.5: 9.5 地面'], [6, 10]],
  ['a control level', { controlHeight: 1.9 }, ['1.5: 1.5 管顶', '1.9: 1.9控制'], [undefined, undefined]],
  ['neither', { controlHeight: 0, elevation: '', min: 0 }, ['1.5: 1.5 管顶', '2.5: 2.5 控制'], [undefined, undefined]],
])('three days of a gauge are compared with %s', (_, more, marks, axis) => {
  const chart = waterLine3DaysChart({ ...gauge, ...more })
  expect(marksOf(chart)).toEqual(marks)
  expect(axisOf(chart)).toEqual(axis)
  // Days that are missing have no line.
  expect(chart.series).toHaveLength(1)
})

test('a gauge without readings shows its levels', () => {
  // A single day keeps 1.52 unrounded and shows the control level beside the alarm height. The
  // axis ends one metre above the alarm: 2.5 + 1 = 3.5.
  const chart = waterLineChart({ xData: ['00:00'], searchType: '城建液位', ...heights, controlHeight: 1.9 })
  expect(marksOf(chart)).toEqual(['1.52: 1.52 管顶', '2.5: 2.5 控制', '1.9: 1.9控制'])
  expect(axisOf(chart)).toEqual([undefined, 3.5])
})

test('in a sewage system the days are compared with the heights that are known', () => {
  const chart = load3DaysChart({
    xData: [],
    days: [{ name: '2024-05-01', values: [] }],
    alarmHeight: 2,
    searchType: '水深',
  })
  // The warning height is not given, so it leaves no mark.
  expect(marksOf(chart)).toEqual(['2: 2 地面'])
  expect(axisOf(chart)).toEqual([undefined, 3])
})

test('readings between gaps are dots, since a line has to lead somewhere', () => {
  const dotted = (yData1: (number | string)[]) =>
    ([waterLine3DaysChart({ ...gauge, yData1 }).series].flat()[0] as { showSymbol?: boolean }).showSymbol ?? false
  // In the first list each reading has a neighbour to be joined to. A lone reading would be
  // invisible without its dot.
  expect([[1, 2, '-', 3, 4], ['-', 1, '-'], [1], []].map(dotted)).toEqual([false, true, true, false])
})

// The axis ends at 1.2 times the highest reading: 80 gives 96, with '80' read as a number and '-'
// passed over. Ticks of 10 are kept up to an end of 120.
test.each([
  [[60, '80', '-'], 96, 10],
  [[0], 0, 10],
  // Ticks every 10 Pa would be thousands.
  [[101_325], 121_590, undefined],
])('the axis of the pressures %j ends at %i', (yData, max, interval) => {
  expect(stressLineChart({ xData: [], yData }).yAxis).toMatchObject({ min: 0, max, interval })
})

test('water on the street is compared with its mean, and with the levels that are known', () => {
  const seriesData: [string, number][] = [['2024-05-03 08:00:00', 4]]
  // Empty limits fall back to 0 and 10. The mean has no height of its own, hence "undefined" in
  // its mark.
  const plain = wgChart({ seriesData, yAxisName: '水位/cm', yMax: '', yMin: '' })
  expect([marksOf(plain), axisOf(plain)]).toEqual([['undefined: 平均值:{c}'], [0, 10]])
  // With an alarm level yMax no longer counts: 1.3 times 9 is 11.7, cut to 11. The overflow level
  // is left out and gets no mark.
  const graded = wgChart({ seriesData, yAxisName: '水位/cm', yMax: 26, grade3: 5, grade5: 9 })
  expect([marksOf(graded).slice(1), axisOf(graded)]).toEqual([
    ['5: 5 预警', '9: 9 报警'],
    [0, 11],
  ])
})

test('rain hangs from the top of an axis that never grows', () => {
  expect(rainLineChart({ yData1: [], yData2: [] }).yAxis).toMatchObject([{ inverse: true, max: 15 }, {}])
})

// The share is rounded to tenths, so 87 fills 0.9 and 84 fills 0.8.
test.each([
  [87, 0.9],
  [84, 0.8],
  [0, 0],
])('%i of 100 fills %f of the ring', (value, share) => {
  const ring = getWarningChartOpts({ total: 100, value, color: 'red', title: '在线时间率', detail: `${value}%` })
  expect(ring.series).toMatchObject({
    axisLine: {
      lineStyle: {
        color: [
          [share, 'red'],
          [1, '#ccc'],
        ],
      },
    },
  })
})
