/*
 * Pins the conversion to the city grid at one point, within half a centimetre, and checks the way
 * back.
 */
import { expect, test } from 'vitest'
import { gzToWgs84, wgs84ToGz } from './coordinates'

test('a place has its coordinates in the city grid, and gets back from there', () => {
  const place = { x: 113.315, y: 23.12 }
  const point = wgs84ToGz(place)
  expect(point).toEqual({ x: expect.closeTo(42585.11, 2), y: expect.closeTo(30327.39, 2) })
  expect(gzToWgs84(point)).toEqual({ x: expect.closeTo(place.x, 9), y: expect.closeTo(place.y, 9) })
})
