import { regeocode } from './geocoder'
import { patrolService } from '@/net/patrolService'
import { wait } from '@/shell/wait'
import { gcj02towgs84Exactly, wgs84togcj02, type LonLat } from '@/plugins/coordinates'
import { deviceReady } from '@/plugins/device'
import { AndroidLocate } from '@/plugins/native'

/** Where the phone says that it is: longitude and latitude. */
export interface Fix {
  x: number
  y: number
  system: 'GCJ-02' | 'WGS-84'
  /** Empty where the phone knows none; iPhones never do. */
  address: string
  /** Found by the radio mast alone: too rough for a track. */
  coarse?: true
}

export interface LocateInfo {
  /** In the city's own grid; empty when the position could not be had or converted. */
  x: number | ''
  y: number | ''
  /** Empty when nobody asked for it, or when there is none. */
  address: string
}

/** The positioning plug-in failed. What it `said` is for the log: no user can read it. */
export class PositionUnknown extends Error {
  override name = 'PositionUnknown'
  constructor(readonly said: string) {
    super(`定位失败：${said}`)
  }

  /** The phone does not let the app locate, and tells so where the address should stand. */
  get isForbidden() {
    return this.said.includes('错误')
  }
}

/** Milliseconds for the phone, and again for the server: a phone without sight of the sky may never answer. */
const patience = 10_000

async function askPlugin(): Promise<Fix> {
  const answer = (await AndroidLocate.locate()) || ''
  const fields = answer.split(',')
  const [x, y, address = ''] = fields
  const hasFailed = address.includes('错误') || answer.includes('定位失败')
  if (hasFailed || !Number(x) || !Number(y)) throw new PositionUnknown(answer)
  return { x: Number(x), y: Number(y), system: 'GCJ-02', address, ...(fields[7] === '6' && { coarse: true }) }
}

/** An iPhone tells its position through the web view. */
const askWebView = () =>
  new Promise<Fix>((found, failed) =>
    navigator.geolocation.getCurrentPosition(
      ({ coords: { longitude, latitude } }) => found({ x: longitude, y: latitude, system: 'WGS-84', address: '' }),
      ({ message }) => failed(new PositionUnknown(message)),
    ),
  )

/** Where the phone is. Who asks waits for so many milliseconds at most. */
export async function getCurrentLocation(longest = patience): Promise<Fix> {
  const asked = (await deviceReady) === 'iOS' ? askWebView() : askPlugin()
  const fix = await Promise.race([asked, wait(longest)])
  if (!fix) throw new PositionUnknown('没有回答')
  return fix
}

/** A position in the coordinates of public maps. */
export const inGcj02 = ({ x, y, system }: Fix): LonLat => (system === 'GCJ-02' ? [x, y] : wgs84togcj02(x, y))

/** A fix in the city's own grid. */
export async function inGrid({ x, y, system }: Fix) {
  const [longitude, latitude] = system === 'WGS-84' ? [x, y] : gcj02towgs84Exactly(x, y)
  const point = await patrolService.wgs84ToGz({ x: longitude, y: latitude }, { timeout: patience })
  return { x: point.x, y: point.y }
}

const addressOf = async (fix: Fix) => fix.address || ((await regeocode(inGcj02(fix)))?.formattedAddress ?? '')

/** Where the phone is. Never rejects: what fails is left empty, and each screen shows its own message. */
export async function getLocateInfo(withAddress = false): Promise<LocateInfo> {
  const nowhere = { x: '', y: '' } as const
  const fix = await getCurrentLocation().catch(() => undefined)
  if (!fix) return { ...nowhere, address: '' }
  const [point, address] = await Promise.all([
    inGrid(fix).catch(() => nowhere),
    withAddress ? addressOf(fix).catch(() => '') : '',
  ])
  return { ...point, address }
}
