/*
 * Checks the coordinate transform in both directions against known pairs.
 */
import { expect, test } from 'vitest'
import { gcj02towgs84Exactly, wgs84togcj02, type LonLat } from './coordinates'

/**
 * Nine decimals of a degree, since floating-point results rarely match to the last digit.
 */
const near = (point: LonLat) => point.map((degrees) => expect.closeTo(degrees, 9))

test('GCJ-02 is computed as everybody computes it, and exactly undone', () => {
  // The unmoved points cross different limits: 150 exceeds the longitude limit 137.8347, 60 the
  // latitude limit 55.8271.
  const known: [LonLat, LonLat][] = [
    [
      [116.404, 39.915],
      [116.41024449916938, 39.91640428150164],
    ],
    // Outside China nothing moves.
    [
      [150, 23],
      [150, 23],
    ],
    [
      [113, 60],
      [113, 60],
    ],
  ]
  for (const [wgs, gcj] of known) {
    expect(wgs84togcj02(...wgs)).toEqual(near(gcj))
    expect(gcj02towgs84Exactly(...gcj)).toEqual(near(wgs))
  }
})
