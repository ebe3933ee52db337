import { coordConvert } from '@/location/coordConvert'
import { getCurrentLocation } from '@/location/locateHelper'
import { getDistance, lngLat, reverseGeocode, type LngLat } from '@/map/street/places'
import { onUserChange } from '@/shell/session'
import { complain } from '../feedback'
import { storedTemporaryPoint, type TemporaryPoint } from '../handedOver'

/** In BD-09. */
export interface CurrentPosition {
  x: number
  y: number
  address: string
}

let position: CurrentPosition | null = null
/** An iPhone never tells an address. One that was looked up serves until the phone has moved away. */
let lookedUp: { point: LngLat; address: string } | undefined
// The next crew must not report from where the last one stood.
onUserChange(() => (position = null))

/** The last fix of any emergency map. It never asks for a new one. */
export const getCurrentPosition = () => position

/** The same, for what cannot do without: the user is told when there is none. */
export function needPosition() {
  if (!position) complain('定位失败，请检查GPS是否开启')
  return position
}

/** Where a route begins: latitude and longitude with six decimals. */
export function startPointText() {
  const here = needPosition()
  return here ? `${here.y.toFixed(6)},${here.x.toFixed(6)}` : undefined
}

async function addressAt(point: LngLat) {
  if (!lookedUp || getDistance(lookedUp.point, point) > 30) {
    const found = await reverseGeocode(point).catch(() => undefined)
    if (!found) return ''
    lookedUp = { point, address: found.formattedAddress }
  }
  return lookedUp.address
}

/** Asks the phone where it is, and stores that. Answers nothing when it does not know. */
export async function locate(): Promise<LngLat | undefined> {
  try {
    const { x, y, system, address } = await getCurrentLocation()
    const point = lngLat(system === 'WGS-84' ? coordConvert.wgs84tobd09(x, y) : coordConvert.gcj02tobd09(x, y))
    const stored = (position = { x: point.lng, y: point.lat, address })
    if (!address) void addressAt(point).then((found) => (stored.address = found))
    return point
  } catch (error) {
    console.error('[失败]获取地理位置', error)
    return undefined
  }
}

/** The parts of a point's address. Rejects when there is none. */
export async function getBaiduDetailLocation(point: LngLat) {
  const parts = (await reverseGeocode(point))?.addressComponent
  if (!parts) throw new Error('该位置没有地址')
  return parts
}

/** Stores where the user stands as his temporary point, named after its street, unless it is no longer wanted. */
export async function proposeOwnPoint(isWanted = () => true): Promise<TemporaryPoint | undefined> {
  const here = needPosition()
  if (!here) return undefined
  try {
    const { street } = await getBaiduDetailLocation(lngLat([here.x, here.y]))
    if (!isWanted()) return undefined
    const point: TemporaryPoint = { origin: 'ecMap', x: here.x, y: here.y, name: street || '' }
    storedTemporaryPoint.set(point)
    return point
  } catch (error) {
    console.error('[失败]根据经纬度获取具体地址信息', error)
    return undefined
  }
}
