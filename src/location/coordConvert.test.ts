/*
 * Checks conversions between WGS-84, GCJ-02, BD-09 and Mercator metres, largely by going there and
 * back, and then the distances. The order of arguments differs: the `coordConvert` conversions
 * take longitude first, whereas `distance`, `gcj_encrypt` and the Mercator functions take latitude
 * first.
 */
import { expect, test } from 'vitest'
import type { LonLat } from '@/plugins/coordinates'
import { $arcgisUtils, coordConvert } from './coordConvert'

const { bd09togcj02, gcj_decrypt_exact, gcj_encrypt, mercator_decrypt, mercator_encrypt } = $arcgisUtils

/**
 * Nine digits allow half a billionth of a degree, far less than a millimetre on the ground.
 */
const near = (point: number[], digits = 9) => point.map((degrees) => expect.closeTo(degrees, digits))

const centre: LonLat = [113.322456, 23.116094]

test('the ways of a position, there and back', () => {
  const wgs = coordConvert.gcj02towgs84(...centre)
  const exact = gcj_decrypt_exact(...centre)
  // One step leaves some metres.
  const missed = coordConvert.distance(wgs[1], wgs[0], exact.y, exact.x)
  // The lower bound shows that the two ways back really differ; the upper one limits the error of
  // the quick way to 2 metres.
  expect(missed).toBeGreaterThan(0.01)
  expect(missed).toBeLessThan(2)
  expect(coordConvert.wgs84togcj02(exact.x, exact.y)).toEqual(near(centre))
  expect(gcj_encrypt(exact.y, exact.x)).toEqual({
    lat: expect.closeTo(centre[1], 9),
    lon: expect.closeTo(centre[0], 9),
  })

  // As text, the way records bring them.
  expect(coordConvert.gcj02tobd09('116.404', '39.915')).toEqual(near([116.41036949371029, 39.92133699351021]))
  expect(coordConvert.wgs84tobd09(exact.x, exact.y)).toEqual(near(coordConvert.gcj02tobd09(...centre)))
  // Five digits here, as this way back is compared less strictly: about half a metre.
  expect(bd09togcj02(...coordConvert.gcj02tobd09(...centre))).toEqual(near(centre, 5))

  const metres = mercator_encrypt(45, 180)
  expect(metres).toEqual({ lon: expect.closeTo(20037508.34, 2), lat: expect.closeTo(5621521.48, 1) })
  expect(mercator_decrypt(metres.lat, metres.lon)).toEqual({ lat: expect.closeTo(45, 9), lon: expect.closeTo(180, 9) })
})

test('abroad, and in the metres of a grid, GCJ-02 moves nothing', () => {
  expect(coordConvert.gcj02towgs84(150, 23)).toEqual([150, 23])
  // Numbers far outside the range of degrees come back as they are.
  expect(coordConvert.gcj02towgs84(42795.25, 30184.5)).toEqual([42795.25, 30184.5])
  expect(gcj_encrypt(60, 113)).toEqual({ lat: 60, lon: 113 })
})

test('distances', () => {
  expect(coordConvert.distance(23.1, 113.3, 23.1, 113.3)).toBe(0)
  // One degree along a meridian, on a sphere with a radius of 6371 km.
  expect(coordConvert.distance(23, 113, 24, 113)).toBeCloseTo(111194.93, 2)
  // Sides of 300 and 400 give 500, with text and numbers mixed.
  expect(coordConvert.calcLocalDistance(0, '0', '300', 400)).toBe(500)
})
