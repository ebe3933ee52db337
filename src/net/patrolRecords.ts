import type { Id, Page } from './serviceTable'

/** Patrol and cleaning share their screens; this tells which of them is at work. */
export type PatrolKind = '巡查' | '清疏'

/** Who a record belongs to. */
export interface Ownership {
  company: string
  district: string
}

/** Who looks after a place, and the city's district that it lies in. */
export type PlaceOwner = Ownership & { region: string }

/** The facilities of an area. Lengths in metres. */
export interface PipeStat {
  wellCount: number
  combCount: number
  ysLineLength: number
  wsLineLength: number
  hlLineLength: number
}

export interface StoredFile {
  id: Id
}

/* ---- Areas and tasks ---- */

export interface PatrolArea {
  id: Id
  number: string
  name: string
  type: string
  region: string
  roadStart: string
  roadEnd: string
  remark: string
  /** Its outline, a polygon in the city's grid. */
  wkt: string
  tags: { tag: string }[]
  /** Either the key points themselves or how many there are. */
  lstPatrolAreaKeyNode?: PatrolAreaKeyNode[]
  patrolAreaKeyNodeNumber?: number
  pipeStat: PipeStat
  auth: Ownership
}

/** A place in a patrol area where the patroller checks in. */
export interface PatrolAreaKeyNode {
  id: Id
  name: string
  x: number
  y: number
  address: string
}

export interface PatrolAreaTask {
  taskId: Id
  /** "已巡视" once the area has been patrolled. */
  status: string
  patrolArea: PatrolArea
}

/** A task with all that is known of its area side by side, as the patrol panels hand it to each other. */
export type PatrolAreaTaskView = PatrolAreaTask &
  Omit<PatrolArea, 'tags'> &
  PipeStat &
  Ownership & {
    /** Separated by commas. */
    tags: string
    patrolAreaKeyNodeNumber: number
    /** The key point at which the start was asked for. */
    keyPointInfo?: PatrolAreaKeyNode
    fromType?: 'mapClick'
  }

/** Texts without a value ask for everything. */
export type PatrolAreaTaskQuery = Page & {
  company: string
  district: string
  region: string
  status: string
  tags: string
  userId: Id
  x: number
  y: number
  keyWord: string
  type: string
  patrolAreaId: Id
}

export interface Car {
  id: Id
  carNumber: string
}

export type PatrolStart = {
  taskId: Id
  /** The signed safety briefing. */
  securityRecordId: Id
  runType: string
  dispatchedUserNumber: number | string
  /** Separated by commas; only for "车巡". */
  lstCarId: string
}

/** One patrol that was made in an area. */
export interface PatrolRun {
  /** The same that the start of the patrol has answered. */
  id: Id
  patrolAreaName?: string
  taskInfo: {
    taskStartTime: string
    taskEndTime: string
    cars: string[]
    users: string[]
    dispatchedUserNumber: number
    runType: string
  }
  pipeStat: PipeStat
  lstPatrolAreaKeyNodeRecords?: KeyNodeRecord[]
  inspectionPerformance?: {
    info: string
    /** The reports filed on the way, by type. */
    lstInspectionPerformance: { key: string; value: { bizId: Id }[] }[]
  }
}

/** A check-in at a key point. */
export interface KeyNodeRecord {
  name: string
  region: string
  address: string
  auth: Ownership
  createInfo: { createUserName: string; createDate: string }
  uploadFile: StoredFile[]
}

/* ---- Safety briefings ---- */

export interface Team {
  teamId: Id
  teamName: string
  sysUser: { id: Id; name: string }[]
}

export interface SecurityBriefing {
  id: Id
  type: string
  title: string
  /** Rich text. */
  content: string
  auth: Ownership
  districtList?: string[]
  extraContent: string
  /** Whom it was sent to. */
  teamUserVO?: Team
  /** The leader's own signature. */
  signFile?: StoredFile
}

/** A briefing that waits for the signature of a team's members. */
export interface SecuritySend {
  securitySendId: Id
  teamId: Id
  extraContent: string
  security: SecurityBriefing
}

/** What dispatching and signing a briefing have in common. */
type BriefingForm = {
  securityId: Id
  type: string
  extraContent: string
  teamId: Id
  company: string
  /** The stored signature, or empty. */
  files: Id
  useWays: PatrolKind
}
/** `userIds` separated by commas. */
export type BriefingDispatch = BriefingForm & { userIds: string }
/** `securitySendId` is empty when the leader signs. */
export type BriefingSignature = BriefingForm & { securitySendId: Id }

/* ---- Reports ---- */

/** What every report from the map says. */
type ReportForm = {
  subjectType: string
  usid: string
  facilityType: string
  x: number
  y: number
  /** Metres around the place within which the facility was picked. */
  bufferDistance: number
  address: string
  remark: string
  fileIds: Id[]
}

export type OpenWellForm = ReportForm & {
  wellCondition: string
  /** The pipe that was looked into from the well. */
  pipeUsid: string
}

export type OtherProblemForm = ReportForm & {
  type: string
  mixType?: string
  responsibleUnit?: string
  externalWaterType?: string
  waterVolume?: string
  /** Of a tagged pipe: what it looks like inside, and the photos that show this very pipe. */
  pipeCondition?: string
  linkedFileIds?: Id[]
}

/** Something that the user has filed: a report from the map, or a record of another area during a patrol. */
export interface OwnPatrolRecord {
  bizType: string
  bizId: Id
  createDate: string
  summary?: string
  address?: string
  /** Its photos, if it was reported from the map. */
  fileList?: StoredFile[]
}

/** A row of the ledger of problems. */
export interface ProblemPoint {
  id: Id
  type: string
  status: string
  address: string
  createUserName: string
  createDate: string
}

export interface Verdict {
  createUserName: string
  result: string
  description: string
}

/** A problem reported on patrol, with what has become of it. */
export interface OtherProblemReport {
  otherReportInfo?: {
    x: number
    y: number
    createUserName: string
    company: string
    area: string
    sewageSystem: string
    district: string
    address: string
    /** Such as "错混接" or "外水", each with two fields of its own. */
    type: string
    remark: string
    mixType?: string
    responsibleUnit?: string
    externalWaterType?: string
    waterVolume?: number | string
    fileList?: StoredFile[]
  }
  processInfo?: Verdict
  auditInfo?: Verdict
}

/** The pipes upstream of a reported well, which count as inspected too. */
export interface UplineReport {
  id: Id
  reportType: string
  uplineList: {
    cuuid: string
    usid: string
    type: '管道类型'
    pipeSize: string
    length: number | string
    lineWkt: string
    reportType: string
    sort: string
  }[]
}

/** The facilities that a cleaning report covers. */
export interface CleanedFacilities {
  cleanReportPoints: CleanedPoint[]
  cleanReportLines: (CleanedPoint & { dsize: string })[]
}
interface CleanedPoint {
  wkt: string
  /** Their feature table. */
  layerName: string
  statPipeType: string
}
