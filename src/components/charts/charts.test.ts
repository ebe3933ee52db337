/*
 * Checks the chart builders through the options they return, so nothing is drawn and no page is
 * needed. The cases pin the edges: missing figures, a maximum of zero, too many bars for a phone,
 * and names or times too long or too many to show.
 */
import { expect, test } from 'vitest'
import { barChart } from './axisCharts'
import { wrap } from './labels'
import { gaugeRing, ringChart } from './roundCharts'
import { roundTicks } from './timeTicks'

test('a ring lists every slice, also those without a figure', () => {
  const { frame } = ringChart([
    { name: '已完成', value: '3' },
    { name: '处理中', value: 1 },
    { name: null, value: null },
  ])!
  expect(frame?.centre?.value).toBe('4')
  expect(frame?.key?.map(({ name, value, share }) => [name, value, share].join(' '))).toEqual([
    '已完成 3 75%',
    '处理中 1 25%',
    '- 0 0%',
  ])
})

// A maximum of 0 must read as 0%, not as a failed division, whereas a missing value reads as a
// dash.
test.each([
  [86.5, 100, '86.5%'],
  [5, 0, '0%'],
  [null, 100, '-'],
])('a gauge at %s of %s reads %s', (value, max, text) =>
  expect(gaugeRing(value, { max }).frame?.centre?.value).toBe(text),
)

// Each name needs 32 pixels, so four take 4 × 32 + 40 = 168 of the 272 there are, and twelve take
// 424. A rate adds a second axis: 12 × 32 + 80 = 464.
test('bars stand while they fit the phone, then lie; with a line they stand and scroll', () => {
  const names = (count: number) => Array.from({ length: count }, () => '东区分公司')
  const bars = { name: '隐患数', values: [120] }
  expect(barChart(names(4), [bars])?.xAxis).toMatchObject({ type: 'category' })
  expect(barChart(names(12), [bars])?.yAxis).toMatchObject({ type: 'category' })
  const withRate = barChart(names(12), [bars, { name: '完成率', values: [50], axis: 'rate' }])!
  expect(withRate.xAxis).toMatchObject({ type: 'category' })
  expect(withRate.frame?.minWidth).toBeGreaterThan(320)
})

// At 48 pixels four characters would fit, but lines are evened out to 40.8, which gives three and
// two.
test.each([
  ['东区分公司', ['东区分', '公司']],
  ['2026-12-26', ['2026-12-26']],
])('%s is broken into %j', (name, lines) => expect(wrap(name, 48)).toEqual(lines))

test.each([
  [
    ['00:00', '03:35', '06:00', '09:10', '12:05', '23:55'],
    ['00:00', '06:00', '12:05', '23:55'],
  ],
  [
    ['2026-12-24 10:00:00', '2026-12-25 00:00:00', '2026-12-25 13:00:00', '2026-12-27 00:00:00'],
    ['2026-12-25 00:00:00', '2026-12-27 00:00:00'],
  ],
  [
    ['2026-12-24', '2026-12-25'],
    ['2026-12-24', '2026-12-25'],
  ],
])('of %j, %j are labelled', (times, labelled) => {
  // Without an `interval` every time counts as labelled.
  const { interval = () => true } = roundTicks(times)
  expect(times.filter((_, index) => interval(index))).toEqual(labelled)
})
