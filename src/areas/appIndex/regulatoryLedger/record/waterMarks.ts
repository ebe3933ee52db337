import { nowAs } from '@/components/form/dates'
import { regeocode } from '@/location/geocoder'
import { getCurrentLocation, inGcj02 } from '@/location/locateHelper'
import { tellUnlocated } from '@/location/tellUnlocated'
import type { StampBlock } from '@/plugins/pictures/stamp'

/** When and where a photo is taken. Without a position there is no such block, and the photo is kept all the same. */
async function placeBlock(screen: string): Promise<StampBlock[]> {
  const time = nowAs('second')
  try {
    const fix = await getCurrentLocation()
    const point = inGcj02(fix)
    const found = await regeocode(point, { radius: 300, extensions: 'base' }).catch(() => undefined)
    const data = [time, point.map((degrees) => degrees.toFixed(6)).join(', '), found?.formattedAddress || fix.address]
    return [{ position: 'rightTop', data }]
  } catch (error) {
    tellUnlocated(error, screen)
    return []
  }
}

/** For the photo widget. A photo from the album was taken at another time and place, so it only names the finding. */
export const setWaterMark =
  (screen: string, problemLines: string[] = []) =>
  async (source: string): Promise<StampBlock[]> => [
    ...(problemLines.length ? [{ position: 'rightBottom', data: [...problemLines] } satisfies StampBlock] : []),
    ...(source === '相册' ? [] : await placeBlock(screen)),
  ]
