/*
 * Checks that typed text is cut down, not rounded, to the beginning of a number, full-width
 * characters included.
 */
import { expect, test } from 'vitest'
import { numberText } from './numberText'

test.each([
  ['1.', {}, '1.'],
  ['-1.256', { decimals: 2 }, '-1.25'],
  ['-3', { min: 0 }, '3'],
  ['2.5', { decimals: 0 }, '2'],
  ['１２。５米', {}, '12.5'],
  ['1.2.3', {}, '1.2'],
])('typing %s with %j leaves %s', (typed, limits, text) => expect(numberText(typed, limits)).toBe(text))
