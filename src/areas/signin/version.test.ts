import { expect, test } from 'vitest'
import { isNewerVersion } from './version'

test.each([
  ['2.15.48', '2.15.47', true],
  ['2.15.47', '2.15.47', false],
  ['2.9.0', '2.10.0', false],
  ['3.0.0', '2.15.47', true],
  // What cannot be compared counts as newer …
  ['2.16', '2.15.47', true],
  ['', '2.15.47', true],
  ['2.15.47', '', true],
  // … but not on the strength of a part that is no number.
  ['2.x.48', '2.15.47', false],
])('%j against %j: newer is %j', (candidate, current, newer) => {
  expect(isNewerVersion(candidate, current)).toBe(newer)
})
