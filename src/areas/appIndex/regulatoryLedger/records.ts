import type { GridPoint, PipeTraceResult } from '../../../net/pipeTypes'
import type { Id } from '../../../net/serviceTable'

/* What the server tells about drainage units and their supervision. "Ststus" is the server's own spelling. */

/** The four people who answer for a unit. */
export interface UnitPersons {
  /** 权属人 */
  ownerPerson: string
  ownerPersonTel: string
  /** 管理人 */
  custodian: string
  custodianTel: string
  /** 养护人 */
  maintPerson: string
  maintPersonTel: string
  /** 监管人 */
  supervisor: string
  supervisorTel: string
}

/** A unit as one entry of the year's supervision list. */
export interface DrainageUnit extends Partial<UnitPersons> {
  /** Of the year's entry. A record keeps it as `regulationYearId`. */
  id: Id
  unitId: Id
  unitCuuid: string
  unitName: string
  /** The name on the signboard. */
  unitAliasName?: string
  /** Square metres. */
  unitArea?: number | string
  unitLevelType?: string
  /** Visits still due this year. */
  needRegulationTimes?: number
  /** "0" not supervised, "1" supervised, "2" submitted, "-1" not passed. */
  regulationStstus?: string
  regulationTime?: string
  district?: string
  street?: string
  unitType?: string
  address?: string
  /** Whether it is an estate without owner or manager (两无小区). */
  notManageTag?: string
  /** "已达标" or "未达标". */
  standardStatus?: string
  aeUsid?: string
  /** The filing that it is related to, and that filing's PDF. */
  applyNo?: string
  pdfUploadId?: string
  /** The company's area head (片长). */
  pzName?: string
  pzPhone?: string
  /** Where the water of a unit without connection wells goes, joined by commas. */
  mark?: string
  isCanDelete?: boolean
  wkt?: string
  unitCenterX?: number
  unitCenterY?: number
  /** Kept here by the list: the year that it was asked for. The next year has an entry of its own. */
  listYear?: string
  /** Kept here by the unit's detail once it has traced the wells. */
  drawObj?: UnitTrace
}

export interface TracedEnd extends Partial<GridPoint> {
  /** The kind of feature, such as "窨井". */
  layerId?: string
  subtype?: string
  usid?: string
  objectId?: Id
}

/** Where the water runs from each connection well of a unit. */
export interface UnitTrace {
  result?: {
    analysis?: {
      usid: string
      mapAnalyzeResult?: Omit<PipeTraceResult, 'endPoint'> & { endPoint?: (TracedEnd | null)[] }
    }[]
    /** The households whose water it is. */
    pshResult?: { OBJECTID: Id; NAME?: string; SEWAGETYPE?: string }[]
  }
  /** Polygons to frame on the map. */
  locateWkts?: string[]
}

export type SectionKey =
  | 'unitRegulationInfo'
  | 'chartSituation'
  | 'aeAddSituation'
  | 'facilityCheck'
  | 'mechanismWorkable'
  | 'road'
  | 'dailyMaintainData'
  | 'wellSituation'
  | 'pipeCanal'
  | 'workSafety'
  | 'rltWellCheck'
  | 'rltWellYsCheck'
  | 'groundCheck'
  | 'standpipeCheck'
  | 'septicCheck'
  | 'preFacilityCheck'
  | 'illegallyPsAction'
  | 'ysFacilityCheck'
  | 'psInfoFacilityCheck'
  | 'otherCheck'
  | 'regulationAdvice'

export interface UnitDictEntry {
  id: number
  dictName: string
  /** 1 for every unit, 2 only for "已达标", 3 only for "未达标". */
  viewType: number | string
  /** Empty on entries from before there were versions. */
  version?: number | string | null
  defaultValue?: string
  /** 1 a switch, 3 a text or number, 4 photos. */
  entryType?: number | string
  problemMark?: string
  parentId?: number
  optionList?: UnitDictEntry[] | null
}

/** The check items of all versions. */
export type UnitDict = Partial<Record<SectionKey, UnitDictEntry[]>>

/** Stored files by their `bizType`. */
export type FilesByType = Record<string, { id: string; bizType?: string }[]>

/** Rain, sewage and combined wells. */
export type WellGroup = 'ysWellRlt' | 'wsWellRlt' | 'hsWellRlt'

type Flag = boolean | string
type Reading = number | string | null

/** A well through which a unit reaches the network, with what a visit found in it. Flags may come back as texts. */
export interface UnitWellRlt extends Partial<GridPoint> {
  usid: string
  cuuid?: string
  objectId?: Id
  sort?: string
  /** Despite the name, 1 is a well in use and 0 a cancelled one. */
  isCancel: number | string
  /** Ammonia nitrogen in mg/L. */
  nh?: Reading
  /** m³ a day. */
  waterContent?: Reading
  /** How many wrong connections were found. */
  mixedErrorInfo?: Reading
  isWellDepositJam?: Flag
  isColorSmelError?: Flag
  isPrivateOrMixed?: Flag
  /** Of a rain well: it holds water in fine weather. Of a combined well: the weather was fine. */
  isSunnyWater?: Flag
  isYsspIrregular?: Flag
  uploadFileIds?: string
  uploadFile?: FilesByType
  /** The descriptions of the findings, usually as JSON text. */
  extraContent?: string | WellDescription[] | null

  // Versions 1 and 2.
  isSunnyFlow?: Flag
  isWellBlock?: Flag
  dsize?: Reading
  dailyWsFlow?: Reading
  levelElevation?: Reading
  smell?: string
  color?: string
  runLevel?: Reading
  isRunLevelFull?: Flag
  isNHExcess?: Flag
  coDcr?: Reading
  isCODcrExcess?: Flag
}

export interface WellDescription {
  fieldName: string
  label: string
  value: string
}

export type UnitWells = Partial<Record<WellGroup, UnitWellRlt[] | null>>

/** The answer to one check item. */
export interface SavedAnswer {
  dictId: number | string
  result: string | boolean
  /** Which of the counted places it belongs to, from 0. */
  groupCode?: number | string | null
  uploadFile?: FilesByType
}

export interface RegulationProblem {
  /** The title of the section. */
  problemType: string
  /** The labels that lead to the finding, joined by "|". */
  problemContentList: string
  uploadFileIds: string
  problemContent: string
  problemMark?: string
  /** Either says that the problem has been pushed on to those who mend it. */
  syncStatus?: number | string
  pushPerson?: string
}

/** What a form sends. */
export interface RecordBody extends UnitWells {
  version: string | number
  /** "0" for a new record. */
  id: Id
  regulationYearId: Id
  unitId: Id
  unitCuuid: string
  /** 2 saved, 3 submitted, -1 sent back by an auditor. */
  reportStstus: number
  aeUsid?: string
  pzSupervisorTel?: string
  standardStatus?: string
  /** Why the unit is visited again within three months. */
  regulationReason?: string
  /** Ids of the record's files, joined by commas. */
  lstFileUpload?: string
  dictRlt?: SavedAnswer[]
  regulationProblems?: RegulationProblem[]
  advice?: string
  weather?: string
}

/** One visit to a unit. */
export interface UnitRegulationRecord extends RecordBody {
  cuuid: string
  regulationTime?: string
  reportPerson?: string
  /** Where it stands in the audit; see `auditStates`. */
  auditStatus?: string
  auditRemark?: string
  auditName?: string
  auditOrg?: string
}

/** A filing that a unit can be related to. */
export interface NearbyApplication extends GridPoint {
  id: Id
  applyNo: string
  unitName: string
  wkt?: string
}
