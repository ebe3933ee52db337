/*
 * Answers the two searches of a map service, what lies at a spot and what fulfils a condition.
 * Both turn the geometry parameter into a test through readGeometry and touches, run the features
 * of the rows through it, and hand each match to told, which shapes it as ArcGIS clients expect.
 * Parameter names are looked up in small letters, so the caller has to lower them first. Rows
 * without features, such as groups, yield nothing.
 */
import { geometryOf, Polygon, type Geometry, type GeometryRecord, type Path } from '../../src/map/geometry'
import { gridReference } from '../../src/map/grid'
import { readCondition } from '../city/condition'
import { distance, reaches } from '../city/shapes'
import type { Call } from '../handler'
import { readNumbers, readRecord } from './params'
import type { MapFeature, Row } from './service'

type Params = Call['params']

/** JSON of a shape, or the plain numbers of a point or an extent. */
function readGeometry(text: string): Geometry {
  if (text.trim().startsWith('{')) return geometryOf(readRecord<GeometryRecord>(text, 'geometry'))
  // Four numbers make an extent. With any other count readNumbers is asked for two, as for a
  // point.
  const isExtent = text.split(',').length === 4
  const [x = 0, y = 0, xmax = 0, ymax = 0] = readNumbers(text, isExtent ? 4 : 2, 'geometry')
  return geometryOf(isExtent ? { xmin: x, ymin: y, xmax, ymax } : { x, y })
}

/**
 * A closed ring needs at least four vertices, the last repeating the first. The vertices are
 * arrays, which === would compare by identity, so their texts are compared instead.
 */
const isArea = (path: Path) => path.length > 3 && String(path[0]) === String(path.at(-1))

/** Whether a feature lies at a shape; a point reaches some metres further. */
function touches(geometry: Geometry, metres: number): (feature: MapFeature) => boolean {
  if (geometry.type === 'point') {
    // Inside a large area a point may be far from the border, so containment counts as well as
    // distance.
    return ({ path }) =>
      distance(geometry, path) <= metres || (isArea(path) && new Polygon({ rings: [path] }).contains(geometry))
  }
  // The metres count for points alone; extents, polygons and lines are matched as they are.
  if (geometry.type === 'extent') {
    const { xmin, ymin, xmax, ymax } = geometry
    const area = new Polygon({
      rings: [
        [xmin, ymin],
        [xmax, ymin],
        [xmax, ymax],
        [xmin, ymax],
      ],
    })
    return ({ path }) => reaches(area, path)
  }
  // A line encloses nothing, but what crosses it crosses its border.
  const area = geometry.type === 'polygon' ? geometry : new Polygon({ rings: geometry.paths })
  return ({ path }) => reaches(area, path)
}

/** A feature as map servers tell it. */
function told({ path, fields }: MapFeature, withGeometry: boolean) {
  const [[x, y] = []] = path
  const kind = path.length < 2 ? 'Point' : isArea(path) ? 'Polygon' : 'Polyline'
  const shape = { Point: { x, y }, Polygon: { rings: [path] }, Polyline: { paths: [path] } }[kind]
  return {
    attributes: fields,
    ...(withGeometry && {
      geometryType: `esriGeometry${kind}`,
      geometry: { ...shape, spatialReference: gridReference },
    }),
  }
}

const wantsGeometry = ({ returngeometry = 'true' }: Params) => String(returngeometry) !== 'false'

/** What lies under a finger, from the top sublayer down. */
export function identify(rows: Row[], params: Params) {
  const [xmin = 0, , xmax = 0] = readNumbers(params.mapextent, 4, 'mapExtent')
  const [width = 1] = readNumbers(params.imagedisplay, 3, 'imageDisplay')
  // Pixels become metres by the width of the view: a tolerance of 8 in a view of 200 metres on 400
  // pixels reaches 4 metres.
  const metres = (Number(params.tolerance ?? 0) * (xmax - xmin)) / width
  const found = touches(readGeometry(String(params.geometry ?? '')), metres)
  // "top:0,3" asks for rows 0 and 3. Without a list of ids after a colon at the end, every row is
  // searched.
  const asked = /:([\d,]+)$/.exec(String(params.layers ?? ''))?.[1]?.split(',')
  return {
    results: rows
      .filter(({ id }) => !asked || asked.includes(String(id)))
      .flatMap(({ id, title, features }) =>
        (features?.() ?? []).filter(found).map((feature) => {
          // The first field stands for the whole feature, so the order in which fields are written
          // decides what is displayed.
          const [displayFieldName = '', value = ''] = Object.entries(feature.fields)[0] ?? []
          return { layerId: id, layerName: title, displayFieldName, value, ...told(feature, wantsGeometry(params)) }
        }),
      ),
  }
}

/** What fulfils a condition, everywhere or at a shape. */
export function query({ features }: Row, params: Params) {
  const holds = readCondition(String(params.where ?? ''))
  const near = params.geometry
    ? touches(readGeometry(String(params.geometry)), Number(params.distance ?? 0))
    : () => true
  const found = (features?.() ?? []).filter((feature) => holds(feature.fields) && near(feature))
  return { spatialReference: gridReference, features: found.map((feature) => told(feature, wantsGeometry(params))) }
}
