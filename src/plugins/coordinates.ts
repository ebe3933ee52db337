/**
 * Public maps and the phone's positioning in China speak GCJ-02, which is WGS-84 moved by some hundred metres,
 * differently at every place. Points are [longitude, latitude] in degrees.
 */
export type LonLat = [longitude: number, latitude: number]

const { PI, abs, cos, sin, sqrt } = Math
const radians = PI / 180

/** The ellipsoid of the transform: semi-major axis in metres, and its eccentricity squared. */
const axis = 6378245
const ee = 0.006693421622965943

const isOutsideChina = (longitude: number, latitude: number) =>
  longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271

/** Waves of the given heights, each with its own frequency in half turns per degree. */
const waves = (at: number, heights: [height: number, frequency: number][]) =>
  (heights.reduce((sum, [height, frequency]) => sum + height * sin(at * frequency * PI), 0) * 2) / 3

/** How far GCJ-02 lies from a point of WGS-84. */
function offset(longitude: number, latitude: number): LonLat {
  const x = longitude - 105
  const y = latitude - 35
  const common =
    0.1 * x * y +
    waves(x, [
      [20, 6],
      [20, 2],
    ])
  // In metres.
  const east =
    300 +
    x +
    2 * y +
    0.1 * x ** 2 +
    0.1 * sqrt(abs(x)) +
    common +
    waves(x, [
      [20, 1],
      [40, 1 / 3],
      [150, 1 / 12],
      [300, 1 / 30],
    ])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y ** 2 +
    0.2 * sqrt(abs(x)) +
    common +
    waves(y, [
      [20, 1],
      [40, 1 / 3],
      [160, 1 / 12],
      [320, 1 / 30],
    ])
  const curve = 1 - ee * sin(latitude * radians) ** 2
  return [
    east / ((axis / sqrt(curve)) * cos(latitude * radians) * radians),
    north / (((axis * (1 - ee)) / curve ** 1.5) * radians),
  ]
}

/** Outside China both systems are the same. */
export function wgs84togcj02(longitude: number, latitude: number): LonLat {
  if (isOutsideChina(longitude, latitude)) return [longitude, latitude]
  const [east, north] = offset(longitude, latitude)
  return [longitude + east, latitude + north]
}

/** The point that the transform takes to this one. */
export function gcj02towgs84Exactly(longitude: number, latitude: number): LonLat {
  let guess: LonLat = [longitude, latitude]
  // Each round leaves less than a hundredth of the error.
  for (let round = 0; round < 6; round++) {
    const [x, y] = wgs84togcj02(...guess)
    guess = [guess[0] + longitude - x, guess[1] + latitude - y]
  }
  return guess
}
