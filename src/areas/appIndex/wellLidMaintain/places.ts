import { regeocode } from '@/location/geocoder'
import { getCurrentLocation, inGcj02 } from '@/location/locateHelper'
import { locationService } from '@/location/locationService'
import { tellUnlocated } from '@/location/tellUnlocated'
import type { GridPoint } from '@/net/pipeTypes'
import { RequestFailure } from '@/net/requestFailure'
import { wgs84togcj02, type LonLat } from '@/plugins/coordinates'
import { wait } from '@/shell/wait'

/** A house further away than this would send the crew to the wrong street. */
const nearby = { radius: 300, extensions: 'base' }
const addressAt = async (place: LonLat) => (await regeocode(place, nearby))?.formattedAddress ?? ''

/** The address of a well; empty where there is none. Rejects when the services fail or keep silent. */
export async function addressOfWell(well: GridPoint): Promise<string> {
  const asked = locationService
    .gzToWgs84(well.x, well.y)
    .then(({ x, y }) => addressAt(wgs84togcj02(x, y)))
    .catch(() => undefined)
  const address = await Promise.race([asked, wait(15_000)])
  if (typeof address !== 'string') throw new RequestFailure('地址获取失败，请检查网络后重试')
  return address
}

/** Where the phone is, in GCJ-02. If it finds no position, the user and the log are told; `asker` stands there. */
export async function locatePhone(asker: string) {
  try {
    const place = inGcj02(await getCurrentLocation())
    return { x: place[0].toFixed(6), y: place[1].toFixed(6), address: await addressAt(place) }
  } catch (error) {
    tellUnlocated(error, asker)
    throw error
  }
}
