import proj4 from 'proj4'
import { $arcgisUtils, coordConvert } from '../../../src/location/coordConvert'
import { gcj02towgs84Exactly } from '../../../src/plugins/coordinates'
import { Refusal, takes, type Call, type Handlers } from '../../handler'

/**
 * The city's own grid: metres on the national ellipsoid, along the meridian that runs through the city, counted from
 * a point south-west of it. Whatever the sandbox makes up lies in it.
 */
const grid = proj4('+proj=tmerc +lat_0=0 +lon_0=113.28 +k=1 +x_0=39000 +y_0=-2527500 +ellps=GRS80 +units=m')

type Point = { x: number; y: number }

/** From longitude (`x`) and latitude (`y`) in WGS-84. */
export const wgs84ToGz = ({ x, y }: Point): Point => grid.forward({ x, y })
export const gzToWgs84 = ({ x, y }: Point): Point => grid.inverse({ x, y })

/** To BD-09, in which the emergency command works. Seven decimals tell a centimetre. */
export function gzToBd09(point: Point): Point {
  const place = gzToWgs84(point)
  const [x, y] = coordConvert.wgs84tobd09(place.x, place.y)
  return { x: Number(x.toFixed(7)), y: Number(y.toFixed(7)) }
}

export function bd09ToGz(place: Point): Point {
  const [x, y] = gcj02towgs84Exactly(...$arcgisUtils.bd09togcj02(place.x, place.y))
  return wgs84ToGz({ x, y })
}

function pointOf({ x, y }: Call['params']): Point {
  const point = { x: Number.parseFloat(x), y: Number.parseFloat(y) }
  if (Number.isNaN(point.x + point.y)) throw new Refusal('坐标不能为空')
  return point
}

export const coordinateServices: Handlers = {
  '/vrek/coordTrans/wgs84ToSelf': takes.form(({ params }) => wgs84ToGz(pointOf(params))),
  '/vrek/coordTrans/selfToWgs84': takes.form(({ params }) => gzToWgs84(pointOf(params))),
}
