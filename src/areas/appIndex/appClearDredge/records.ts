import type { Figure } from '@/components/figures'
import type { Id } from '@/net/serviceTable'

/** A pipe, canal, manhole or inlet. Records go back to the server with all that they came with. */
export interface ClearDredgeFacility {
  usid: string
  /** The number that people know it by. */
  workId?: string | null
  layerName?: string
  lineWkt?: string
  pointWkt?: string
  /** Metres. */
  length?: Figure
  sort?: string | null
  startUsid?: string
  endUsid?: string
  /** The manholes and inlets of a line. */
  rltQsPoints?: { usid: string }[] | null
}

export interface Facilities<F = ClearDredgeFacility> {
  lines?: F[] | null
  points?: F[] | null
}

export interface FacilityProblem {
  facitityType: string
  problemType: string | null
  detail: string
}

export type QuantityKey =
  | `${'plan' | 'actual'}${'clLength' | 'clWellNum' | 'clCombNum' | 'PersonNum' | 'DesiltNum'}`
  | `audit${'Length' | 'WellNum' | 'CombNum' | 'PersonNum' | 'DesiltNum'}`
export type Quantities = Partial<Record<QuantityKey, Figure>>

/** Lists are texts with commas between their items. */
export interface ClearDredgeOrder extends Quantities, Facilities {
  id: Id
  /** The status; see `order/status.ts`. */
  statue: number
  reportCode?: string
  planCode?: string
  mountPlanId?: Id
  /** 1: made in the app. */
  addType?: number
  districtName?: string
  region?: string
  department?: string
  dsize?: string
  sort?: string
  roadName?: string
  roadStartName?: string
  roadEndName?: string
  desiltWay?: string
  maintainType?: string
  team?: string
  teamLeaderId?: Id
  teamLeader?: string
  dredgingWay?: string
  planStartTime?: string
  planEndTime?: string
  startTime?: string
  endTime?: string
  remark?: string
  siltationDegree?: string
  isQsCarInto?: string
  otherProblem?: string
  qsProblemRltList?: FacilityProblem[]
  /** The slice of the network that holds its pipes. */
  partionWkt?: string
  auditResultRemark?: string | null
  befortRemark?: string
  afterRemark?: string
  actualHandleUser?: string
  verfyPerson?: string
  verfyPersonId?: string
  /** The leader of its zone. */
  pzUserId?: Id
  pzUserName?: string
  /** In lists: the user may start and work it. */
  qsEdit?: boolean | number
}

/** "origin" belongs to the order's own range, and is cancelled when it is not selected. */
export interface MarkedFacility extends ClearDredgeFacility {
  _type: 'origin' | 'add'
  _selected: boolean
}

export type Process = '清疏过程' | '验收过程'

/** How one process has changed the range of an order. */
export interface QsAreaEditLog {
  /** 0 for a new one. */
  id: Id
  reportId: Id
  statusText: Process
  addReason?: string
  deleteReason?: string
  addLength?: Figure
  deleteLength?: Figure
  lstAddLine?: ClearDredgeFacility[]
  lstDeleteLine?: ClearDredgeFacility[]
  lstAddPoint?: ClearDredgeFacility[]
  lstDeletePoint?: ClearDredgeFacility[]
}

export interface LedgerFacilityRef extends Partial<ClearDredgeFacility> {
  layercode: string
  /** Shown in place of the number. */
  layerremark?: string
}

export interface ClearDredgeLedgerLog {
  id: Id
  cltime?: string
  /** The kinds of problem, separated by commas. */
  cltype?: string
  linename?: string
  clresult?: string
  clremark?: string
  thing?: LedgerFacilityRef[]
}

export interface Person {
  id: Id
  name: string
}
