import { gcj02towgs84Exactly } from '../../../src/plugins/coordinates'
import { addressAt, addressText } from '../../city/addresses'
import { open, Raw, takes, type Handlers } from '../../handler'
import { wgs84ToGz } from './coordinates'

/** The point of the city that a phone means by its position. */
export function pointOf(longitude = 0, latitude = 0) {
  const [x, y] = gcj02towgs84Exactly(longitude, latitude)
  return wgs84ToGz({ x, y })
}

/** Stands for a public service: it answers anybody, without the company's envelope. */
export const geocoderServices: Handlers = {
  '/geocoder/regeocode': open(
    takes.get(({ params }) => {
      const point = pointOf(...String(params.location).split(',').map(Number))
      const addressComponent = addressAt(point)
      return new Raw(addressComponent ? { regeocode: { formattedAddress: addressText(point), addressComponent } } : {})
    }),
  ),
}
