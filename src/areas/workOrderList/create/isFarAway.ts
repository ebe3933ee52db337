import { coordConvert } from '@/location/coordConvert'
import { gridCoordService } from '@/net/gridCoordService'
import { isSessionEnd } from '@/net/requestLayer'
import { inGcj02, type Fix } from '@/location/locateHelper'
import type { FacilityInfo } from '../facilityInfo'

/** Metres from the device within which nobody is asked whether they are there. */
const near = 500

/** The user waits for the answer, and does without it in the end. */
const patience = 10_000

/** Whether the phone is not at the device. While either place is unknown, nobody can say so. */
export async function isFarAway({ x, y }: FacilityInfo, fix?: Fix): Promise<boolean> {
  if (!fix || !x || !y) return false
  try {
    const { success, data } = await gridCoordService.gzToWgs84({ x, y }, { timeout: patience })
    if (!success || !data) return false
    const [longitude, latitude] = coordConvert.wgs84togcj02(data.x, data.y)
    const [phoneLongitude, phoneLatitude] = inGcj02(fix)
    return coordConvert.distance(latitude, longitude, phoneLatitude, phoneLongitude) > near
  } catch (error) {
    if (isSessionEnd(error)) throw error
    return false
  }
}
