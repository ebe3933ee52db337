/*
 * Checks the date helpers on texts alone: which ones are valid, which lie beyond the limits, where
 * a value outside them lands, and how a month is laid out in weeks.
 */
import { expect, test } from 'vitest'
import { daysOf, isBeyond, isDate, withinLimits } from './dates'

test.each([
  ['2028-02-29', 'date', true],
  ['2026-02-29', 'date', false],
  ['2026-2-3', 'date', false],
  ['2026-12-26 24:00', 'datetime', false],
  ['2026-12-26', 'datetime', false],
  ['2026-13', 'month', false],
  ['2026', 'year', true],
  ['08:30', 'time', true],
  ['08:60', 'time', false],
  ['', 'date', false],
] as const)('"%s" as %s: %s', (text, kind, valid) => expect(isDate(text, kind)).toBe(valid))

test('a day or month is offered if any part of it is within the limits', () => {
  const limits = { earliest: '2026-12-10 14:30:00', latest: '2027-01' }
  // Text and limit are compared only as far as both go: hour 13 falls before hour 14, while
  // 2027-01-31 23:59 counts as 2027-01 and stays inside.
  const texts = ['2026-12-09', '2026-12-10', '2026-12', '2026-12-10 13', '2027-01-31 23:59', '2027-02-01']
  expect(texts.map((text) => isBeyond(text, limits))).toEqual([true, false, false, true, false, true])
})

// A latest of 2026-02 ends on that month's real last day; filling it up from 9999-12-31 would give
// 2026-02-31.
test.each([
  ['2026-12-10 08:00', 'datetime', { earliest: '2026-12-10 14:30:20' }, '2026-12-10 14:30'],
  ['2026-12-27 08:00', 'datetime', { latest: '2026-12-26' }, '2026-12-26 23:59'],
  ['2026-03-05', 'date', { latest: '2026-02' }, '2026-02-28'],
  ['07:00', 'time', { earliest: '08:30' }, '08:30'],
  ['2026-12-26', 'date', { earliest: '', latest: '' }, '2026-12-26'],
] as const)('%s is brought within its limits', (text, kind, limits, nearest) => {
  expect(withinLimits(text, kind, limits)).toBe(nearest)
})

test('a month that begins on a Sunday begins in the last column', () => {
  // This month starts on a Sunday, day 0, so (0 + 6) % 7 puts six blanks before it.
  const days = daysOf('2026-02')
  expect([days.indexOf('2026-02-01'), days.at(-1)]).toEqual([6, '2026-02-28'])
})
