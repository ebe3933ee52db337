import { exchange } from '@/net/httpClient'
import { RequestFailure } from '@/net/requestFailure'
import { withQuery, type Query } from '@/net/serviceUrl'
import type { Attributes } from '../contract'
import type { Extent, Geometry } from '../geometry'
import { tokenFor } from './serverToken'

/** Questions to the map server about what its pictures show. */

interface Feature {
  attributes: Attributes
  geometry?: object
}
export interface IdentifyResult extends Feature {
  layerId: number
  layerName: string
}

const geometryTypes = { point: 'Point', polyline: 'Polyline', polygon: 'Polygon', extent: 'Envelope' }

/** As the server reads a shape. */
function asked(geometry: Geometry): Query {
  return {
    geometry: JSON.stringify({ ...geometry, type: undefined }),
    geometryType: `esriGeometry${geometryTypes[geometry.type]}`,
  }
}

async function ask<T extends object>(url: string, query: Query): Promise<T> {
  const token = (await tokenFor(url)) || undefined
  const { data } = await exchange<T & { error?: { message: string } }>({
    url: withQuery(url, { f: 'json', token, ...query }),
  })
  // It refuses with HTTP 200.
  if (data.error) throw new RequestFailure(data.error.message)
  return data
}

/** What lies under a shape in all layers of a service. */
export async function executeIdentifyTask(
  url: string,
  parameters: {
    geometry: Geometry
    mapExtent: Extent
    /** Pixels of the view. */
    width: number
    height: number
    /** Pixels around the shape. */
    tolerance?: number
    layerOption?: 'top' | 'visible' | 'all'
    returnGeometry?: boolean
  },
): Promise<IdentifyResult[]> {
  const { geometry, mapExtent, width, height, tolerance = 0, layerOption = 'top', returnGeometry = false } = parameters
  const { xmin, ymin, xmax, ymax } = mapExtent
  const { results } = await ask<{ results?: IdentifyResult[] }>(`${url}/identify`, {
    ...asked(geometry),
    mapExtent: [xmin, ymin, xmax, ymax].join(),
    imageDisplay: [width, height, 96].join(),
    tolerance,
    layers: layerOption,
    returnGeometry,
  })
  return results ?? []
}

/** What fulfils a condition in one layer of a service. */
export const executeQueryTask = (
  layerUrl: string,
  { geometry, ...query }: { where?: string; geometry?: Geometry } & Query,
) =>
  ask<{ features: Feature[] }>(`${layerUrl}/query`, {
    where: '1=1',
    outFields: '*',
    ...query,
    ...(geometry && asked(geometry)),
  })
