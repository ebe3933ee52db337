import { expect, test } from 'vitest'
import { isSignInRecent } from './deviceCheck'

test.each([
  // signed in, now, spares the code
  ['2024-05-06 20:59', '2024-05-06 20:59', true],
  ['2024-05-06 20:59', '2024-05-06 23:59', true],
  ['2024-05-06 20:59', '2024-05-07 00:01', false],
  ['2024-05-06 21:00', '2024-05-06 22:00', false],
  ['2024-05-06 21:00', '2024-05-07 00:01', true],
  ['2024-05-06 21:00:00', '2024-05-07 23:59', true],
  ['2024-05-06 21:00', '2024-05-08 00:00', false],
  ['2024-04-30 21:30', '2024-05-01 08:00', true],
  ['', '2024-05-06 08:00', false],
  [undefined, '2024-05-06 08:00', false],
  ['gestern', '2024-05-06 08:00', false],
])('signed in %s, now %s: %s', (signedIn, now, recent) => {
  expect(isSignInRecent(signedIn, new Date(now))).toBe(recent)
})
