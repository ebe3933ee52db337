import deployment from '@settings'
import { $arcgisUtils, coordConvert } from '@/location/coordConvert'
import { regeocode } from '@/location/geocoder'
import { exchange } from '@/net/httpClient'
import { withQuery } from '@/net/serviceUrl'

/* What is known of places in BD-09. Nothing here needs a map, or loads one. */

export interface LngLat {
  lng: number
  lat: number
}

/** From [longitude, latitude]; servers tell some of them as texts. */
export const lngLat = ([lng, lat]: readonly (number | string | null | undefined)[]): LngLat => ({
  lng: Number(lng),
  lat: Number(lat),
})

/** Metres. */
export const getDistance = (from: LngLat, to: LngLat) => coordConvert.distance(from.lat, from.lng, to.lat, to.lng)

/** The address of a point, whole and in parts; nothing where nobody lives. */
export const reverseGeocode = ({ lng, lat }: LngLat) => regeocode($arcgisUtils.bd09togcj02(lng, lat))

export interface FoundPlace {
  title: string
  point: LngLat
}

/** The first page of places that a text may mean, the nearest first. */
export async function searchPlaces(query: string, around: LngLat): Promise<FoundPlace[]> {
  const url = withQuery(deployment.streetMap.placeSearchUrl, { query, location: `${around.lat},${around.lng}` })
  const { data } = await exchange<{ results?: { name: string; location: LngLat }[] } | null>({ url, timeout: 10_000 })
  return (data?.results ?? []).map(({ name, location }) => ({ title: name, point: location }))
}
