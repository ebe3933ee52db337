/*
 * Picks the farm facilities out of the network, shapes them for the client, and reads facilities
 * back from submitted forms. Forms arrive flat with dotted names, which `partOf` turns into nested
 * objects; `reportedFacility` builds on it for reports and orders.
 */
import type { FarmFacility } from '../../../src/areas/farmInspection/types'
import type { Feature } from '../../city/features'
import { network } from '../../city/network'
import { Refusal, type Call } from '../../handler'

export const farmFeatures = () =>
  network.value.filter(({ table, schame }) => table === 'VILLAGEWU_FACILITIES_POINT' && schame === 'default')

/**
 * The first point of the path is the position, so the path must not be empty.
 */
const facilityOf = ({ path, fields }: Feature): FarmFacility => ({
  x: path[0]![0],
  y: path[0]![1],
  usid: fields.usid,
  cuuid: fields.cuuid,
  facilityName: fields.name,
  facilityType: fields.facility_type,
  address: fields.addr,
  belongRoadName: fields.road,
  region: { district: fields.current_area, townStress: fields.current_town, village: fields.current_village },
})

/** Those that the first morning's records and orders are about. V1 is left without, for a first errand. */
export const seededFacilities = () =>
  farmFeatures()
    .filter(({ fields }) => ['V2', 'V5', 'V6', 'V7'].includes(fields.usid!))
    .map(facilityOf)

/**
 * The empty list makes `flatMap` skip missing and empty values. The set keeps each value once, in
 * the order of first appearance.
 */
export const valuesOf = (features: Feature[], column: string) => [
  ...new Set(features.flatMap(({ fields }) => fields[column] || [])),
]
export const towns = () => valuesOf(farmFeatures(), 'current_town')

/** The part of a form that stands under one name: `a.b.c=1` holds `{ b: { c: '1' } }` under "a". */
export function partOf<T>(params: Call['params'], name: string): T {
  // Without a prototype, a step named like an inherited member is an ordinary key.
  const part = Object.create(null)
  for (const [dotted, value] of Object.entries(params)) {
    const [first, ...path] = dotted.split('.')
    const last = path.pop()
    // For `a.b.c=1`, `first` is "a", `path` is left with "b" and `last` is "c". Missing objects
    // are created on the way, and a name without a dot has no `last` and is skipped.
    if (first === name && last) path.reduce((inner, step) => (inner[step] ??= Object.create(null)), part)[last] = value
  }
  return part
}

export function reportedFacility(params: Call['params']) {
  const facility = partOf<FarmFacility>(params, 'nwxjFacility')
  if (!facility.usid || !facility.cuuid) throw new Refusal('缺少设施信息')
  return facility
}
