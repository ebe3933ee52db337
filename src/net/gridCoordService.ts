import type { GridPoint } from './pipeTypes'
import { by, service } from './serviceTable'

type Place = Record<'x' | 'y', number | string>

/** A problem that somebody marked on the map. */
export interface MapNote {
  objectid: number
  /** Its number, under which its photos are stored. */
  spotNo: string
  x: number
  y: number
  /** The kind of facility, or the user's own word for it. */
  problemtype: string
  /** What is wrong, with ";" between. */
  mark: string
  /** The same in the user's own words. */
  problem: string
  /** "一般", "较紧急", "紧急" */
  spot: string
  address: string
  operater?: string
  files?: { id: string | number }[]
}

export type NoteText = Place & Pick<MapNote, 'mark' | 'problem' | 'spot' | 'address'> & { type: string }

/**
 * Positions and notes in the city's grid. Every member is fulfilled with the whole reply, also with a refusal:
 * ask it for `success`.
 */
export const gridCoordService = service({
  /** From longitude (`x`) and latitude (`y`) in WGS-84. */
  wgs84ToGz: by.getResult<Place, GridPoint>(),
  gzToWgs84: by.getResult<Place, GridPoint>(),
  queryMarkInChart: by.getResult<Place & { bufferDistance: number }, MapNote[]>(),
  addMarkInChart: by.getResult<NoteText, { SPOTNO: string }>(),
  editMarkInChart: by.getResult<NoteText & Pick<MapNote, 'objectid' | 'spotNo'>>(),
  /** A JSON list of their `objectid`. */
  deleteMarkInChart: by.getResult<{ objectids: string }>(),
})
