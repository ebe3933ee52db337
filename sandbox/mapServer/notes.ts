import type { Path } from '../../src/map/geometry'
import { branchAt } from '../city/places'
import { remember } from '../state'

/** What somebody has noticed in the street and written on the map. */
export interface MapNote {
  objectid: number
  x: number
  y: number
  /** Kind of facility. */
  problemtype: string
  /** What is wrong, separated by ";". */
  mark: string
  spot: '一般' | '较紧急' | '紧急'
}

export const mapNotes = remember<MapNote[]>(() => [
  { objectid: 1, x: 42760, y: 30170, problemtype: '窨井', mark: '井盖跳动、异响', spot: '一般' },
  { objectid: 2, x: 42905, y: 30204, problemtype: '雨水口', mark: '孔眼堵塞;积水', spot: '紧急' },
  { objectid: 3, x: 40320, y: 30170, problemtype: '管线', mark: '淤积', spot: '较紧急' },
])

/** Each branch sees its own, by `COMPANY`. */
export const noteFeatures = () =>
  mapNotes.value.map(({ x, y, mark, spot, objectid }) => ({
    path: [[x, y]] as Path,
    fields: { objectid: String(objectid), mark, spot, COMPANY: branchAt({ x, y }) },
  }))
