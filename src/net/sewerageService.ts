import type { GridPoint, PipeFeatureGroup, PipeTraceResult } from './pipeTypes'
import { by, nullsOmitted, service, type Id, type Page, type Paged } from './serviceTable'
import type {
  HouseholdFilters,
  NearbyUnit,
  ProblemDict,
  ProblemReportBody,
  SewageUser,
  SewageUserBody,
  SewageUserWellRlt,
  SuProblemReport,
} from './sewerage/records'

export type * from './sewerage/records'

/** Somebody whose water runs into the network. */
export interface Household {
  cuuid: string
  objectId: Id
  x: number
  y: number
  /** "一级排水户", … */
  sewageLevel: string
  /** "餐饮类", … */
  sewageType: string
}

/** Households that stand so close together that the map shows them as one. */
export interface HouseholdCluster {
  countNum: number
  avgX: number
  avgY: number
  /** The drainage unit that they belong to. */
  unitCuuid: string
  /** The object ids of those of each type. */
  sewageTypeStat: Record<string, Id[]>
  /** Of the one household, where there is only one. */
  objectId?: Id
  recordDatas?: Household[]
}

/** What stands at a point of the map. */
export interface UnitsAtPoint {
  psdy?: {
    NAME?: string
    CUUID?: string
    /** The kind of unit. Present only when the point lies in one. */
    ADDFIELD5?: string
    /** The households at the point, and all of the unit. */
    findPsh?: { OBJECTID: Id }[]
    pshResult?: { OBJECTID: Id; SEWAGETYPE: string }[]
  }
  /** A well, with the units and households that are hooked up to it. */
  well?: { layer?: string; unitResult?: { CUUID: string }[]; pshResult?: { OBJECTID: Id }[] }
}

export const sewerageService = service({
  sewageUserFindMoreInfo: by.sendGet<{ x: number; y: number; buffer: number }, UnitsAtPoint | null>(),
  sewageUserAggregation: nullsOmitted(
    by.postQuery<
      { webExtent: string; clusterRatio: number; clusterMinCount: number },
      { aggregationList?: HouseholdCluster[]; lstNotUnitSewageUser?: Household[] } | undefined
    >(),
  ),

  getPshList: by.sendGet<HouseholdFilters & Page, Paged<SewageUser>>(),
  getPshInfoByCuuid: by.sendGet<{ cuuid: string }, SewageUser | null>(),
  /** With all fields of the form, and the files. */
  getBySewageCuuid: by.sendGet<{ cuuid: string }, SewageUser | null>(),
  /** An empty `cuuid` stores a new household. Fields that are left out stay as they are. */
  saveOrUpdateSewageUser: by.sendPostJSON<SewageUserBody, SewageUser[] | null>(),
  /** Takes a household off the map and out of the lists. */
  pshIsNotShow: by.sendPost<{ cuuid: string }>(),
  /** Where a household's water runs. */
  click2AnalysisPsh: by.sendGet<
    { cuuid: string },
    { wells?: GridPoint[]; mapAnalyzeResult?: PipeTraceResult } | null
  >(),

  findUnitByXYBuffer: by.sendGet<GridPoint & { buffer: number }, NearbyUnit[] | null>(),
  getPolygonByPoint: by.postQuery<GridPoint, NearbyUnit | null>(),

  /** Wells that were added for a household lie in the temporary chart of its unit. */
  queryPipeByGeometry: by.sendPost<GridPoint & { bufferDistance: number }, PipeFeatureGroup[] | null>(
    'queryPipeByGeometry',
    { connip: 'chart,gzgxchartTemp' },
  ),
  listBySewage: by.sendGet<{ sewageCuuid: string }, SewageUserWellRlt[] | null>(),
  saveRltSewageUser: by.sendPostJSON<{ sewageRlts: Partial<SewageUserWellRlt>[] }>(),
  deleteRlt: by.sendPostJSON<{ sewageRlts: SewageUserWellRlt[] }>(),

  problemReportDict: by.sendGet<void, Partial<ProblemDict> | null>('problemReportDict', { ids: '' }),
  getProblemBySewageCuuid: by.sendGet<{ sewageCuuid: string }, SuProblemReport[] | null>(),
  saveSuProblemReport: by.sendPostJSON<ProblemReportBody>(),
  recheckSave: by.sendPost<{ id: Id; reformCorrect: string; reCheckDetail: string }>(),
  problemReportAudit: by.sendPost<{ id: Id; auditResult: 0 | 1; auditRemark: string }>(),
  deleteSuProblemReport: by.sendPost<{ ids: Id }>(),
})
