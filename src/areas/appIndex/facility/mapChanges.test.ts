/*
 * Checks the circle that is examined again after a change.
 */
import { expect, test } from 'vitest'
import { entry } from './featuresForTests'
import { changedPlaceOf, recheckCircle } from './mapChanges'

test('problems are examined anew around a point, or around the first stretch of a line', () => {
  expect(recheckCircle(changedPlaceOf(entry('well')))).toEqual({ center: { x: 10, y: 20 }, radius: 10 })
  const line = changedPlaceOf(entry('pipe', {}, 'LINESTRING (0 0,10 4,90 90)'))
  // The centre is halfway between (0, 0) and (10, 4), and the radius is the length 35.5 plus 10.
  expect(recheckCircle({ ...line, length: '35.5' })).toEqual({ center: { x: 5, y: 2 }, radius: 45.5 })
  expect(recheckCircle(changedPlaceOf(entry('pipe', {}, '')))).toBeUndefined()
})
