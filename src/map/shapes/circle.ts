import { $arcgisUtils } from '@/location/coordConvert'
import { Point, Polygon, type Coordinates, type SpatialReference } from '../geometry'

const degrees = 4326
const inDegrees = ({ spatialReference }: { spatialReference?: SpatialReference }) => spatialReference?.wkid === degrees

const toDegrees = ([x = 0, y = 0]: Coordinates) => {
  const { lat, lon } = $arcgisUtils.mercator_decrypt(y, x)
  return [lon, lat]
}
const toMetres = ([x = 0, y = 0]: Coordinates) => {
  const { lat, lon } = $arcgisUtils.mercator_encrypt(y, x)
  return [lon, lat]
}

function moved(shape: Point | Polygon, move: (coordinates: Coordinates) => Coordinates, wkid?: number) {
  const spatialReference = wkid ? { wkid } : undefined
  if (shape.type === 'polygon')
    return new Polygon({ rings: shape.rings.map((ring) => ring.map(move)), spatialReference })
  const [x = 0, y = 0] = move([shape.x, shape.y])
  return new Point(x, y, spatialReference)
}

interface Conversion {
  (point: Point): Point
  (polygon: Polygon): Polygon
}

/** Reads the metres of the grid as those of Web Mercator. What comes back from there is where it was. */
export const webMercatorUtils = {
  webMercatorToGeographic: ((shape: Point) => moved(shape, toDegrees, degrees)) as Conversion,
  geographicToWebMercator: ((shape: Point) => moved(shape, toMetres)) as Conversion,
}

const corners = 60

/**
 * A circle of so many metres. Around a centre in degrees it is drawn in degrees, so that it has its metres when it is
 * back in the grid.
 */
export class Circle extends Polygon {
  constructor(circle: {
    center: Point | { x: number | string; y: number | string }
    radius: number | string
    geodesic?: boolean
    spatialReference?: SpatialReference
  }) {
    const centre = new Point(circle.center)
    const [x = 0, y = 0] = inDegrees(centre) ? toMetres([centre.x, centre.y]) : [centre.x, centre.y]
    const ring = Array.from({ length: corners + 1 }, (_, corner) => {
      const angle = ((corner % corners) / corners) * 2 * Math.PI
      return [x + Number(circle.radius) * Math.sin(angle), y + Number(circle.radius) * Math.cos(angle)]
    })
    const spatialReference = circle.spatialReference ?? centre.spatialReference
    super({ rings: inDegrees(centre) ? ring.map(toDegrees) : ring, spatialReference })
  }
}
