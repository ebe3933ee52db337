import { Extent } from '../../src/map/geometry'
import { addressText, findAddress } from './addresses'
import { stations } from './stations'
import { units } from './units'

export interface NamedPlace {
  name: string
  address: string
  x: number
  y: number
}

/** Where a text may lead to: stations and drainage units by a part of their name, and addresses. */
export function findPlaces(text: string): NamedPlace[] {
  const wanted = text.trim()
  if (!wanted) return []
  const named = [
    ...stations.map(({ name, x, y }) => ({ name, x, y })),
    ...units.map(({ name, ring }) => ({ name, x: Extent.of(ring).center.x, y: Extent.of(ring).center.y })),
  ].filter(({ name }) => name.includes(wanted))
  return [...named, ...findAddress(wanted).map((point) => ({ name: addressText(point), ...point }))].map((place) => ({
    ...place,
    address: addressText(place),
  }))
}
