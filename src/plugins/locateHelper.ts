import { patrolService } from '@/net/patrolService'
import { wait } from '@/shell/wait'
import { gcj02towgs84Exactly, type LonLat } from './coordinates'
import { deviceReady } from './device'
import { AndroidLocate } from './native'

export interface LocateInfo {
  /** In the city's own grid; empty when the position could not be had or converted. */
  x: number | ''
  y: number | ''
  /** Empty when nobody asked for it, or when there is none. */
  address: string
}

interface Fix {
  /** WGS-84. */
  at: LonLat
  address: string
}

/** Milliseconds for the phone, and again for the server: a phone without sight of the sky may never answer. */
const patience = 10_000

async function askPlugin(): Promise<Fix> {
  const answer = await AndroidLocate.locate()
  const [longitude, latitude, address = ''] = answer.split(',')
  if (answer.includes('定位失败') || !Number(longitude) || !Number(latitude)) throw new Error('定位失败')
  return { at: gcj02towgs84Exactly(Number(longitude), Number(latitude)), address }
}

/** An iPhone tells its position through the web view: in WGS-84 already, and without an address. */
const askWebView = () =>
  new Promise<Fix>((found, failed) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => found({ at: [coords.longitude, coords.latitude], address: '' }),
      failed,
    ),
  )

/** Where the phone is. Always answers: a failed positioning leaves all fields empty. */
export async function getLocateInfo(withAddress = false): Promise<LocateInfo> {
  const info: LocateInfo = { x: '', y: '', address: '' }
  try {
    const asked = (await deviceReady) === 'iOS' ? askWebView() : askPlugin()
    const fix = await Promise.race([asked, wait(patience)])
    if (!fix) return info
    if (withAddress) info.address = fix.address
    const [x, y] = fix.at
    const point = await patrolService.wgs84ToGz({ x, y }, { timeout: patience })
    info.x = point.x
    info.y = point.y
  } catch {
    // Each screen has its own words for a missing position.
  }
  return info
}
