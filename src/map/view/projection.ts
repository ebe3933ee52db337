import { get } from 'ol/proj'
import Projection from 'ol/proj/Projection'
import type { Grid } from '../grid'

const own = new Map<string, Projection>()

/** The city's grid is no public one: the drawing library learns of it here. */
export function projectionOf({ code }: Grid): Projection {
  const projection = get(code) ?? own.get(code) ?? new Projection({ code, units: 'm' })
  own.set(code, projection)
  return projection
}
