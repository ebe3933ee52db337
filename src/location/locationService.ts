import { wgs84togcj02, type LonLat } from '@/plugins/coordinates'
import { getCurrentLocation } from './locateHelper'
import { regeocode, type Regeocode } from './geocoder'
import type { GridPoint } from '@/net/pipeTypes'
import { sendPost } from '@/net/requestLayer'

type Numeric = number | string

/** From the city's grid to longitude (`x`) and latitude (`y`) in WGS-84. */
async function gzToWgs84(x: Numeric, y: Numeric): Promise<GridPoint> {
  const point = await sendPost<Record<'x' | 'y', Numeric>>('gzToWgs84', { x, y })
  return { x: Number(point.x), y: Number(point.y) }
}

export const locationService = {
  /** The phone's position, unconverted. */
  getCurrentLocation,
  gzToWgs84,
  /** The address of a place in GCJ-02 as one text, province first; empty where there is none. */
  gdRegeocoder: async (place: LonLat) => (await regeocode(place))?.formattedAddress ?? '',
  /** The address of a point of the city's grid, in its parts; without them where there is none. */
  async getLocationAddressByGzPoint({ x, y }: { x: Numeric; y: Numeric }): Promise<Partial<Regeocode>> {
    const place = await gzToWgs84(x, y)
    return (await regeocode(wgs84togcj02(place.x, place.y))) ?? {}
  },
}
