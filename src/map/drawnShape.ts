import LineString from 'ol/geom/LineString'
import MultiLineString from 'ol/geom/MultiLineString'
import OlPoint from 'ol/geom/Point'
import OlPolygon, { fromExtent } from 'ol/geom/Polygon'
import type { Geometry, Path } from './geometry'

/** The map draws two dimensions, and wants all vertices of a shape to have the same number. */
const flat = (path: Path) => path.map(([x = 0, y = 0]) => [x, y])

/** A shape as the map draws it. */
export function drawnShape(shape: Geometry) {
  switch (shape.type) {
    case 'point':
      return new OlPoint([shape.x, shape.y])
    case 'polyline':
      return shape.paths.length === 1 ? new LineString(flat(shape.paths[0]!)) : new MultiLineString(shape.paths.map(flat))
    case 'polygon':
      return new OlPolygon(shape.rings.map(flat))
    case 'extent':
      return fromExtent([shape.xmin, shape.ymin, shape.xmax, shape.ymax])
  }
}
