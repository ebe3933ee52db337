import type { Id } from '../serviceTable'

/**
 * 2 saved, 3 waits for approval, -3 sent back, 4 dispatched, 6 with the crew, 7 change of opinion waits for
 * approval, -7 change refused, 8 under repair, 9 repaired, -9 not accepted, 0 accepted.
 */
export type CoverRepairStatus = '2' | '3' | '-3' | '4' | '6' | '7' | '-7' | '8' | '9' | '-9' | '0'

/** How a cover is to be repaired. Codes, and lists of codes separated by commas, from the dictionary. */
export interface ProcessingOpinion {
  facilityType?: string
  wellSort?: string
  roadType?: string
  /** Its text says "甲供井盖" for covers that the company supplies itself. */
  coverType?: string
  coverBatchNo?: string
  repairContent?: string
  /** Demand beyond the standard: text with underscores around the amount, and its code. */
  describe?: string
  describeCode?: string
  /** Kinds of photo needed before and during the repair, and at its acceptance. */
  sendOrderImg?: string
  needPhotograph?: string
  checkImg?: string
}

/** What a dispatcher fills in. */
export interface CoverRepairDraft extends ProcessingOpinion {
  /** Not there yet for a new order. */
  id?: Id
  belongProject?: string
  zone?: string
  company?: string
  sewageSystem?: string
  district?: string
  wellUsid?: string
  /** The well's number. */
  wellCuuid?: string
  wellLayer?: string
  /** In the city's grid. */
  wellX?: number
  wellY?: number
  address?: string
  /** Problem and task source: a code, or free text for the codes that end in "090". */
  problemDescribe?: string
  taskSource?: string
  orderType?: Id
  /** Hours. */
  timeLimit?: number
  /** 1: an outside crew. */
  dispatchWay?: Id
  /** Of outside crews only. */
  section?: string
}

/** A damaged manhole cover, from dispatch to acceptance. */
export interface CoverRepairOrder extends CoverRepairDraft {
  id: Id
  /** Names the order towards tasks and patrol records. */
  cuuid: string
  status: CoverRepairStatus
  statusStr?: string
  /** "web" where the order was not made in the app. */
  reportClient?: string

  // Texts of the codes

  problemDescribeStr?: string
  taskSourceStr?: string
  dispatchWayStr?: string
  roadTypeStr?: string
  coverTypeStr?: string
  repairContentStr?: string
  sectionStr?: string
  sectionWwName?: string

  /** `bizType` is the photo's kind, or "jgjgQrCode" for the code on a cover of the company's own. */
  uploadFileList?: { id: Id; bizType: string }[]
  /** The processing opinion before a change, as JSON text. */
  changeAdvice?: string

  // Times and people

  reportTime?: string
  reportPersion?: string
  dispatchTime?: string
  repairTime?: string
  acceptTime?: string
  /** Seconds. */
  disposeDuration?: number
  remainHours?: number
  remainConvert?: string
  /** Names separated by commas. */
  toDoUser?: string

  // Orders of outside crews

  /** Yuan. */
  payMoney?: number
  payStatusStr?: string
  projectName?: string
  constructionCompanyName?: string

  // Acceptance

  checkPass?: '是' | '否'
  notPassReason?: string
  /** Codes of the covers that were fitted, separated by semicolons. */
  qrCodeId?: string

  /** Whether the user may approve the order before its dispatch, and accept the repair. */
  canSendAudit?: boolean | number
  canAccept?: number

  processList?: CoverRepairProcessStep[]
}

export interface CoverRepairProcessStep {
  nowStatus: CoverRepairStatus
  nextStatus: CoverRepairStatus
  auditRemark?: string
  /** What the step submitted, as JSON text. */
  changeData?: string
}

export type CoverRepairListQuery = {
  pageNumber: number
  pageSize: number
  /** 1 waiting for the user, 2 done, empty for all. */
  isPending: 1 | 2 | ''
  orderType: Id
  keyword: string
  dispatchWay: Id
  /** "company" with the branch in `areas`, or both empty. */
  areaField: 'company' | ''
  areas: string
  status: CoverRepairStatus | ''
  belongProject: string
  isSelDistinct: 1
  /** Only this order. */
  cuuid?: string
}

/** An entry of a picker; with `viewType` 0 it is shown but cannot be chosen. */
export interface CoverOption {
  text: string
  value: string
  viewType?: number
}

export interface CoverRepairDictEntry {
  code: string
  dictName: string
  dictGroup: string
  /** 1: offered. */
  viewType?: number
  remark?: string
  /** Of projects: first and last day of the warranty. */
  ext1?: string
  ext2?: string
}

export interface CoverRepairDict {
  statusList: CoverOption[]
  orderTypeList: CoverOption[]
  dispatchWayList: CoverOption[]
  dictGroupList: CoverOption[]
  dictList: CoverRepairDictEntry[]
  /** Only those with a remark are offered. */
  belongProjectList: CoverRepairDictEntry[]
  /** Code of the current one. */
  nowBelongProject: string
}

/** A well of the pipe network. */
export interface CoverWellPoint {
  cuuid: string
  usid: string
  x: number
  y: number
  facilityType: string
  sort: string
  layerName: string
}

export interface CoverWellArea {
  sewageSystem: string
  zone: string
  district: string
  company: string
}

export interface CoverRepairCluster {
  countNum: number
  /** Its centre in the city's grid. */
  avgX: number
  avgY: number
  recordDatas: CoverRepairOrder[]
}
