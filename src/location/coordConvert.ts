import { gcj02towgs84Exactly, wgs84togcj02, type LonLat } from '../plugins/coordinates'

/**
 * The phone reports positions in GCJ-02, the back end turns WGS-84 into the city's grid, and Baidu has its own BD-09.
 * All angles are degrees.
 */

const { PI, asin, atan, atan2, cos, exp, hypot, log, min, sin, sqrt, tan } = Math
const radians = PI / 180

/** In one step, which misses the true place by up to two metres. */
function gcj02towgs84(longitude: number, latitude: number): LonLat {
  const [x, y] = wgs84togcj02(longitude, latitude)
  return [2 * longitude - x, 2 * latitude - y]
}

const bdFactor = 3000 * radians
const bdShift: LonLat = [0.0065, 0.006]

function gcj02tobd09(longitude: number, latitude: number): LonLat {
  const distance = hypot(longitude, latitude) + 0.00002 * sin(latitude * bdFactor)
  const angle = atan2(latitude, longitude) + 0.000003 * cos(longitude * bdFactor)
  return [distance * cos(angle) + bdShift[0], distance * sin(angle) + bdShift[1]]
}

function bd09togcj02(longitude: number, latitude: number): LonLat {
  const [x, y] = [longitude - bdShift[0], latitude - bdShift[1]]
  const distance = hypot(x, y) - 0.00002 * sin(y * bdFactor)
  const angle = atan2(y, x) - 0.000003 * cos(x * bdFactor)
  return [distance * cos(angle), distance * sin(angle)]
}

const mercatorDegree = 20037508.34 / 180

/** Web Mercator, in metres. */
const toMercator = (longitude: number, latitude: number): LonLat => [
  longitude * mercatorDegree,
  (log(tan(((90 + latitude) * radians) / 2)) / radians) * mercatorDegree,
]
const fromMercator = (x: number, y: number): LonLat => [
  x / mercatorDegree,
  (2 * atan(exp((y / mercatorDegree) * radians)) - PI / 2) / radians,
]

/** Records of the back end hold numbers as text. */
type Numeric = number | string

/** Metres over the sphere. */
function distance(...place: [latA: Numeric, lonA: Numeric, latB: Numeric, lonB: Numeric]): number {
  const [latA, lonA, latB, lonB] = place.map((degrees) => Number(degrees) * radians) as [number, number, number, number]
  const chord = sin((latB - latA) / 2) ** 2 + cos(latA) * cos(latB) * sin((lonB - lonA) / 2) ** 2
  return 2 * 6371000 * asin(min(1, sqrt(chord)))
}

type Conversion = (longitude: number, latitude: number) => LonLat

const byPair = (convert: Conversion) => (longitude: Numeric, latitude: Numeric) =>
  convert(Number(longitude), Number(latitude))

const byRecord = (convert: Conversion) => (lat: Numeric, lon: Numeric) => {
  const [x, y] = convert(Number(lon), Number(lat))
  return { lat: y, lon: x }
}

const pairs = {
  wgs84togcj02: byPair(wgs84togcj02),
  gcj02towgs84: byPair(gcj02towgs84),
  gcj02tobd09: byPair(gcj02tobd09),
}

/** Points are [longitude, latitude]; only `distance` takes the latitude first. */
export const coordConvert = {
  ...pairs,
  wgs84tobd09: byPair((longitude, latitude) => gcj02tobd09(...wgs84togcj02(longitude, latitude))),
  /** In the city's grid, in metres. */
  calcLocalDistance: (x1: Numeric, y1: Numeric, x2: Numeric, y2: Numeric) =>
    hypot(Number(x1) - Number(x2), Number(y1) - Number(y2)),
  distance,
}

/** Here the latitude comes first, and answers are records, but for the pairs at the end. */
export const $arcgisUtils = {
  /** How far GCJ-02 lies from a point. */
  delta: byRecord((longitude, latitude) => {
    const [x, y] = wgs84togcj02(longitude, latitude)
    return [x - longitude, y - latitude]
  }),
  gcj_encrypt: byRecord(wgs84togcj02),
  gcj_decrypt: byRecord(gcj02towgs84),
  gcj_decrypt_exact(longitude: Numeric, latitude: Numeric) {
    const [x, y] = byPair(gcj02towgs84Exactly)(longitude, latitude)
    return { x, y }
  },
  bd_encrypt: byRecord(gcj02tobd09),
  bd_decrypt: byRecord(bd09togcj02),
  mercator_encrypt: byRecord(toMercator),
  mercator_decrypt: byRecord(fromMercator),
  distance,
  ...pairs,
  bd09togcj02: byPair(bd09togcj02),
}
