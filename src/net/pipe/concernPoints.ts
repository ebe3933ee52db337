import type { GridPoint, PipeTraceResult } from '../pipeTypes'
import { by, service, type Id, type Page, type Paged } from '../serviceTable'

export interface FocusPoint {
  id: Id
  fpName: string
  stateText: string
  x: number
  y: number
  /** JSON text of a record with `remark`. */
  workInfo?: string
  /** The pipe from which it was traced. */
  flPointUsid?: string
}

/** A drainage unit upstream of a point, as a fresh trace names it. */
export interface FlowAreaUnit {
  blockid: Id
  /** Its name, and its type. */
  subtype: string
  addfield5: string
  inHouseWellNum: number
  wkt?: { value?: string }
}

/** The same unit, as it is stored with the point. */
export interface StoredUnit {
  flowAreaId: Id
  unitName: string
  unitType: string
  inHouseWellNum: number
  unitWkt?: string
}

export interface StoredSample {
  id?: Id
  codeNo: string
  analysisName: string
  analysisTime: string
  /** JSON text of the place and the measured values. */
  itemInfo: string
  remark?: string
}

export interface UpstreamTrace {
  success?: boolean
  msg?: string
  mapAnalyzeResult?: PipeTraceResult
  pipeLineClick?: { usid?: string }
}

export interface StoredFocusPoint {
  focusPoint: FocusPoint
  flowConnectAnalysisBF?: UpstreamTrace
  flowAreaList?: StoredUnit[]
  analaysisPointList?: StoredSample[]
  facilityRltList?: { facilityId: Id }[]
}

export type FocusPointSave = Pick<FocusPoint, keyof FocusPoint> &
  Pick<PipeTraceResult, 'pipeLineResult' | 'showRecords'> & {
    bfWkt?: string
    flowAreaList: StoredUnit[]
    facilityIdList: Id[]
    analaysisPointList?: StoredSample[]
  }

export interface LinkedGauge {
  facilityId: Id
  imei: string
  name: string
}

type TraceQuery = GridPoint &
  Record<'pointBufferDistance' | 'connectUp' | 'connectDown' | 'allDistrict' | 'addLineBufferdistance', number>

/** Points that somebody keeps an eye on, with what drains to them and what was sampled there. */
export const concernPoints = service({
  getFocusPointList: by.getJson<Page, Paged<FocusPoint>>(),
  getFocusPointById: by.getJson<{ focusId: Id }, StoredFocusPoint | undefined>(),
  flowConnectAnalysisBF: by.getJson<TraceQuery, UpstreamTrace | undefined>(),
  // Records and lists in these travel as JSON text.
  saveFocusPoint: by.sendPost<FocusPointSave>(),
  getWaterUserByAnalysis: by.sendPost<{ allBFExtent: string }, { flowAreaList?: FlowAreaUnit[] } | undefined>(),
  saveAnalaysisPoint: by.sendPost<StoredSample & { focusId: Id; fpName: string }, { id: Id }>(),
  deleteAnalaysisPoint: by.change<{ id: Id; pointName: string }>(),
  /** Monitoring devices, by ids separated by commas. */
  getFacilityMap: by.getJson<{ ids: string }, LinkedGauge[] | undefined>(),
})
