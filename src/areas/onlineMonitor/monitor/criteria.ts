import type { FacilityRow } from '@/net/deviceIotService'
import { isOffline, type Station } from './stations'

/** What the user looks for. Empty fields ask for nothing. */
export interface Criteria {
  name: string
  /** Part of the name of a sewage system. */
  district: string
  /** State of the level. */
  state: string
  /** By whom the station is assessed. */
  are: string
}
export const anything: Criteria = { name: '', district: '', state: '', are: '' }

/** Kinds of stations, as the badges switch them. */
export interface Kinds {
  WDVisible: boolean
  RFVisible: boolean
  /** Level gauges of the other programme. */
  WDVisible2: boolean
  WGVisible: boolean
}
export type Kind = keyof Kinds

function kindOf({ facilityTypeName, ownership }: FacilityRow): Kind | undefined {
  if (facilityTypeName === 'WD') return ownership === 'Lumeno' ? 'WDVisible2' : 'WDVisible'
  return ({ RF: 'RFVisible', WG: 'WGVisible' } as const)[facilityTypeName as string]
}

export function countKinds(stations: Station[]): Record<Kind, number> {
  const counts = { WDVisible: 0, RFVisible: 0, WDVisible2: 0, WGVisible: 0 }
  for (const station of stations) {
    const kind = kindOf(station)
    if (kind) counts[kind]++
  }
  return counts
}

export const asksForSomething = (criteria: Criteria) => Object.values(criteria).some(Boolean)

/** A station of class 4 is assessed by both of the first two. */
const isAssessed = ({ checkPoint }: Station, by: string) =>
  String(checkPoint) === by || (Number(checkPoint) === 4 && (by === '1' || by === '2'))

const searchTexts = new WeakMap<Station, string>()

/** Names, numbers, addresses: people type whatever they know of a station. Kept, since every key asks for it. */
export function searchText(station: Station) {
  if (!searchTexts.has(station)) searchTexts.set(station, JSON.stringify(station).toUpperCase())
  return searchTexts.get(station)!
}

export function passes(station: Station, { name, district, state, are }: Criteria, kinds: Kinds): boolean {
  const kind = kindOf(station)
  if (!kind || !kinds[kind]) return false
  if (district && !station.district2?.includes(district)) return false
  if (state && (isOffline(station) || String(station.monitorState) !== state)) return false
  if (are && !isAssessed(station, are)) return false
  return !name || searchText(station).includes(name.toUpperCase())
}
