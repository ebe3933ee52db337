import { shallowReactive } from 'vue'
import { Polygon } from '@/map/geometry'
import type { GridPoint } from '@/net/pipeTypes'
import { isLine, isWell, type FacilityRecord } from './patrolFacilityQuery'

const keyOf = ({ tableName, usid, wkt }: FacilityRecord) => `${tableName} ${usid ?? wkt}`

/** A set of picked pipes and wells. */
export function createWorkRange() {
  const state = shallowReactive({ records: [] as FacilityRecord[] })
  return {
    all: () => state.records,
    selectedLines: () => state.records.filter(isLine),
    selectedPoints: () => state.records.filter(isWell),
    usids: () => state.records.flatMap(({ usid }) => usid ?? []),
    add(records: FacilityRecord[]) {
      state.records = [...new Map([...state.records, ...records].map((one) => [keyOf(one), one])).values()]
    },
    /** Takes out the first of these that is in the set. */
    removeFirstOf(records: FacilityRecord[]) {
      const held = state.records.map(keyOf)
      const key = records.map(keyOf).find((one) => held.includes(one))
      state.records = state.records.filter((one) => keyOf(one) !== key)
    },
    clear: () => void (state.records = []),
  }
}
export type WorkRange = ReturnType<typeof createWorkRange>

/** The rectangle that reaches so many metres beyond a stretch on every side. */
export function corridor(from: GridPoint, to: GridPoint, metres: number) {
  const angle = Math.atan2(to.y - from.y, to.x - from.x)
  const [dx, dy] = [Math.cos(angle) * metres, Math.sin(angle) * metres]
  const first = [from.x - dx - dy, from.y - dy + dx]
  const others = [
    [to.x + dx - dy, to.y + dy + dx],
    [to.x + dx + dy, to.y + dy - dx],
    [from.x - dx + dy, from.y - dy - dx],
  ]
  return new Polygon({ rings: [first, ...others, first] })
}

/** Leaves out the side branches, which only reach into the corridor. */
export const along = (area: Polygon, found: FacilityRecord[]) =>
  found.filter(({ x, y }) => x !== undefined && y !== undefined && area.contains({ x, y }))

/** The kind of water that a facility's word names, for its colour. */
export const waterOf = (facilityType = '') =>
  facilityType.includes('雨水')
    ? 'rain'
    : facilityType.includes('污水')
      ? 'dirty'
      : facilityType.includes('合流')
        ? 'mix'
        : undefined
