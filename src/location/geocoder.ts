import deployment from '@settings'
import type { LonLat } from '@/plugins/coordinates'
import { exchange } from '@/net/httpClient'
import { withQuery } from '@/net/serviceUrl'

/** An address, and its parts. */
export interface Regeocode {
  formattedAddress: string
  addressComponent: {
    province: string
    city: string
    district: string
    township: string
    street: string
    streetNumber: string
  }
}

const { url, key } = deployment.geocoder
/** Metres within which a house counts as standing there, and how much is told of it. */
const usualSearch = { radius: 1000, extensions: 'all' }

/** The address of a place in GCJ-02; undefined where there is none. */
export async function regeocode([longitude, latitude]: LonLat, search = usualSearch): Promise<Regeocode | undefined> {
  const location = `${longitude.toFixed(6)},${latitude.toFixed(6)}`
  const asked = { url: withQuery(url, { key, location, ...search }), timeout: 10_000 }
  const { data } = await exchange<{ regeocode?: Regeocode } | string>(asked)
  return typeof data === 'object' ? data?.regeocode : undefined
}
