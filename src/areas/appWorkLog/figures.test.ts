/*
 * Pins the work log's figures at their edges: colour steps, rounding, day groups and the wording
 * of the approval. Rates and lengths come as numbers or as text, and both must work.
 */
import { expect, test } from 'vitest'
import { approvalQuestion, percentage, receptionDays, zoneColour } from './figures'

// 10 still belongs to the first step, while 21 is lifted to the least opacity of 0.3.
test.each([
  [0, '#eaeaea'],
  [10, 'rgba(68, 204, 0, 0.15)'],
  [10.5, 'rgba(68, 204, 0, 0.25)'],
  [21, 'rgba(68, 204, 0, 0.3)'],
  ['45', 'rgba(68, 204, 0, 0.45)'],
])('a zone that has received %s per cent is %s', (rate, colour) => expect(zoneColour(rate)).toBe(colour))

test('rates are rounded to whole percentages, halves upwards', () => {
  expect([0.125, 0.285, 0, 1, null].map(percentage)).toEqual(['13%', '29%', '0%', '100%', '-'])
})

test('receptions are grouped by day in the order of the answer', () => {
  const entry = (receiveTime: string, length: number | string) => ({ receiveTime, length, objcectId: 1 })
  const days = receptionDays([
    entry('2026-05-01 08:00:00', 2.5),
    entry('2026-05-01 17:30:00', '1.25'),
    entry('2026-05-02 09:00:00', ''),
    entry('2026-05-01 18:00:00', 4),
  ])
  // The last entry returns to the first day but opens a third group, because another day stands
  // between. Empty length text adds 0.
  expect(days.map(({ date, len, log }) => [date, len, log.length])).toEqual([
    ['2026-05-01', 3.75, 2],
    ['2026-05-02', 0, 1],
    ['2026-05-01', 4, 1],
  ])
  expect(receptionDays([])).toEqual([{ date: '', len: 0, log: [] }])
})

test('the approval names the day, and the count where it is known', () => {
  expect(approvalQuestion('2026-05-01', 12)).toBe('2026年5月1日12条运行图操作是否通过审批？')
  expect(approvalQuestion('2026-05-01')).toBe('2026年5月1日条运行图操作是否通过审批？')
})
