import type { Graphic } from '@/map/contract'
import type { GridPoint } from '@/net/pipeTypes'

export interface SearchedPlace extends GridPoint {
  name: string
}

/** The place that a tapped pin stands for: the finger hits the pin above it. */
export function searchedPlace(sign?: Graphic): SearchedPlace | undefined {
  if (sign?.attributes.type !== 'searchLoc' || sign.geometry.type !== 'point') return undefined
  const { x, y } = sign.geometry
  return { x, y, name: sign.attributes.name }
}
