import proj4 from 'proj4'
import { Refusal, type Call, type Handlers } from '../handler'

/**
 * The city's own grid: metres from the equator and from the meridian that runs through the city, on the national
 * ellipsoid. Whatever the sandbox makes up lies in it.
 */
const grid = proj4('+proj=tmerc +lon_0=113.28 +ellps=GRS80')

type Point = { x: number; y: number }

/** From longitude (`x`) and latitude (`y`) in WGS-84. */
export const wgs84ToGz = ({ x, y }: Point): Point => grid.forward({ x, y })
export const gzToWgs84 = ({ x, y }: Point): Point => grid.inverse({ x, y })

function pointOf({ x, y }: Call['params']): Point {
  const point = { x: Number.parseFloat(x), y: Number.parseFloat(y) }
  if (Number.isNaN(point.x + point.y)) throw new Refusal('坐标不能为空')
  return point
}

export const coordinateServices: Handlers = {
  '/vrek/coordTrans/wgs84ToSelf': ({ params }) => wgs84ToGz(pointOf(params)),
  '/vrek/coordTrans/selfToWgs84': ({ params }) => gzToWgs84(pointOf(params)),
}
