import type { Id } from '@/net/serviceTable'

export type ListType = '我的上报' | '待处理' | '处理中' | '已办结' | '问题列表'

export interface DictEntry {
  label: string
  value: string
  children?: DictEntry[]
}

/** By name: 检查项, 运行状态, 紧急程度, 设施类型, 问题分类, 处理方式. */
export type FarmDict = Partial<Record<string, DictEntry[]>>

export interface DistrictDict {
  区单位?: DictEntry[]
  /** A town's value is the list of its villages. */
  镇街单位?: { label: string; value: DictEntry[] }[]
  行政村单位?: DictEntry[]
}

export interface FarmUser {
  userId: string
  userName: string
  unitName: string
}

/** By town. */
export type HandlerGroups = Record<string, FarmUser[]>

export interface Region {
  district?: string
  townStress?: string
  village?: string
}

export interface FarmFacility {
  x?: number | string
  y?: number | string
  usid?: string
  cuuid?: string
  facilityName?: string
  facilityType?: string
  address?: string
  belongRoadName?: string
  region?: Region
}

export interface FarmInspectionRecord {
  id: Id
  nwxjFacility?: FarmFacility
  patrolRecordImport?: {
    outletCheckItemDescription?: string
    intakeCheckItemDescription?: string
    equipmentCheckItemDescription?: string
    runningState?: string
    reportUserId?: string
    reportUserName?: string
    reportDate?: string
  }
}

export interface FarmProblemOrder {
  id: Id
  workOrderNo: string
  facilityType?: string
  problemType?: string
  address?: string
  reportDate?: string
  /** Any name but "处理上报" and "问题复核" is a stage of dispatching. */
  currentTask?: string
  finished?: boolean
  /** Waits for this user's audit. */
  toBeApprove?: boolean
  region?: Region
  onSiteUploadFile?: { id: Id }[]
  /** The order in full, as it was when the user began a step on it. */
  detail?: FarmProblemDetail
}

/** What the map tells of the order whose facility it shows. */
export interface UploadInfo {
  id: Id
  workOrderNo?: string
  problemType?: string
  workOrderSource?: string
}

export interface FarmProblemDetail {
  workOrderNo?: string
  workOrderSource?: string
  problemImport?: {
    emergencyLevel?: string
    /** The problem types. */
    problemClassification?: string
    problemCategory?: string
    problemRemark?: string
    problemDescription?: string
    handleType?: string
  }
  nwxjFacility?: FarmFacility
  workFlow?: { currentTask?: { taskName: string; finished: boolean } }
  problemHandleImport?: {
    handleDescription?: string
    handlePic?: { id: Id }[]
    noDispatchAndHandle?: boolean
    handleDispatchData?: { nextHandleUnit?: string; dispatchUser?: string; dispatchDate?: string }
  }
  dispatchData?: {
    nextHandleUserName?: string
    dispatchUser?: string
    handleSuggestion?: string
    dispatchDate?: string
  }
  onSiteUploadFile?: { id: Id }[]
  /** Of the last return, and of the last audit. */
  chargeBackReasons?: string
  checkComments?: string
}

export type FarmCounts = Partial<
  Record<'myReport' | 'toBeReport' | 'myProcessing' | 'myEnd' | 'allNwWorkOrder' | 'allPatrolRecord', number>
>
