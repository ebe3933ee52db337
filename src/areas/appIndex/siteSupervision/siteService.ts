import type { DrawnTrace } from '@/map/useTraceDrawing'
import { by, service, type Id, type Page } from '@/net/serviceTable'

export interface DictionaryEntry {
  text: string
  value: string
}

/** What people may correct of a site. */
export type SiteDetails = Partial<
  Record<
    | 'address'
    | 'projectName'
    | 'drainageSystem'
    | 'frequencyRequire'
    | 'ownerPerson'
    | 'ownerPersonTel'
    | 'contractorPerson'
    | 'contractorPersonTel'
    | 'supervisingUnit'
    | 'focusReason',
    string
  > & { isFocus: number | '' }
>

/** A construction site that drains into the network. */
export interface SiteWorkOrder extends SiteDetails {
  cuuid: string
  company?: string
  district?: string
  sewageSystem?: string
  zone?: string
  reportTime?: string
  pipeConclude?: string
  frequencyRequireStr?: string
  focusReasonStr?: string
  /** Until the next check-in is due. */
  remainHoursStr?: string
  /** 0 is overdue, 1 visited in time; anything else needs no visit. */
  isNeedPatrol?: number
  /** 1: the latest check-in found illegal drainage. */
  newIsillegallyPs?: number
  centerX?: Id
  centerY?: Id
}

/** A well of the network, as sites and consultations name it. */
export interface ConnectedWell {
  layerUsid: string
  layerCuuid: string
  layerName: string
  sort?: string
  x?: number
  y?: number
}
export type SiteConnectedWell = ConnectedWell & { mapAnalyzeResult?: DrawnTrace }

/** In the order in which their ids are sent. */
export const photoTypes = [
  'siteWorkIllegalPsLetter',
  'siteWorkPermission',
  'siteWorkPatrolNotification',
  'siteWorkAppearance',
  'siteWorkInside',
  'siteWorkWellRltOutside',
  'siteWorkWellRltInside',
  'siteWorkProblem',
] as const
export type PhotoType = (typeof photoTypes)[number]

export type Answers = Record<
  'isWsDischarge' | 'isPolicyExtraPs' | 'isTellContractor' | 'permissionState' | 'isillegallyPs' | 'isReform',
  number | ''
>
export type Findings = Record<
  | 'wsNh'
  | 'nh'
  | 'waterYield'
  | 'tellTime'
  | 'checkSituation'
  | 'measure'
  | 'permitValidityDay'
  | 'wsWaterYield'
  | 'districtProgress'
  | 'illegalTypeOther',
  string
>

/** A check-in as it is sent. Lists are joined by commas. */
export type CheckInSave = Answers &
  Findings & { id: Id } & Record<'orderCuuid' | 'illegalType' | 'lstFileUpload' | 'lstCopyFileId', string>

/** A check-in as it is read. Older ones lack many fields. */
export type SitePatrolReport = Partial<Answers & Findings & Record<PhotoType | 'siteWorkScene', { id: string }[]>> & {
  id: Id
  cuuid?: string
  reportDate?: string
  reportTime?: string
  reportPerson?: string
  illegalTypeStr?: string
  illegalTypeFormat?: string
  existProblem?: string
  /** 1: it was passed on to the district, whose progress the next check-in has to tell. */
  isPushSwjMacc?: number
  canEdit?: Id
}

export type AreaCounts = { region?: string } & Record<string, Id | undefined>
export type SiteStatistics = Partial<
  Record<
    'totalMapList' | 'isPatrolStatList' | 'illegalAndReformStatList' | 'illegalTypeStatList' | 'overdueStatList',
    AreaCounts[]
  >
>

type SiteQuery = Page & {
  isPatrolReport: Id
  keyword: string
  frequencyRequire: string
  x?: number
  y?: number
  /** 1 by distance, 2 by what is due next. */
  sortType?: Id
  patrolCuuid?: Id
}
type HookUp = { wellCuuid: string; wellLayer: string; orderCuuid: string }

export const siteService = service({
  getCommonsDictSite: by.sendGet<{ groupDirt: 'siteFrequencyRequire' | 'siteIllegalType' }, DictionaryEntry[]>(),
  getSiteWorkOrderList: by.sendGet<SiteQuery, { records?: SiteWorkOrder[] } | undefined>(),
  getSiteByWkt: by.sendGet<{ wkt: string }, SiteWorkOrder[] | undefined>(),
  saveSiteWorkOrder: by.sendPost<SiteDetails & { cuuid: string }, SiteWorkOrder | undefined>(),
  /** The site's wells, each with the way that its water takes. */
  siteBlockAnalysisEsSite: by.sendGet<{ cuuid: string }, { result?: { analysis?: SiteConnectedWell[] } } | undefined>(),
  saveWellRltSite: by.sendPost<HookUp>(),
  deleteWellRltSite: by.sendGet<HookUp>(),
  /** The latest first. */
  getPatrolReportLsit: by.sendGet<{ orderCuuid: string }, SitePatrolReport[] | undefined>(),
  saveSitePatrolReport: by.sendPost<CheckInSave, { cuuid: string }>(),
  deleteSitePatrolReport: by.sendGet<{ id: Id }>(),
  getSiteWorkStatistics: by.sendGet<
    Record<'statWay' | 'statAreas' | 'startTime' | 'endTime', string>,
    SiteStatistics | undefined
  >(),
})

/** A site with what a later answer tells of it. Where it lies, the map's answer alone is sure to say. */
export const withAnswer = (site: SiteWorkOrder, told?: Partial<SiteWorkOrder>): SiteWorkOrder => ({
  ...site,
  ...told,
  centerX: told?.centerX || site.centerX,
  centerY: told?.centerY || site.centerY,
})
