import type { Id } from '../serviceTable'

/* Every position on this wire is BD-09: `x` and `lng` the longitude, `y` and `lat` the latitude. */

/** A standard crew guards a point, a large one stands by with pumps, a patrol drives the roads. Empty: no duty role. */
export type TeamType = '标准组' | '大型组' | '巡防组' | ''
export type YesOrNo = 'yes' | 'no'

export interface ReserveStartInfo {
  /** A warning that was lifted still counts as running until it is ended. */
  reserve: YesOrNo
  isRevocation?: YesOrNo
  /** The user is a member of another leader's turn-out. */
  isAffiliate?: YesOrNo
  /** Begins with a verb of two characters: "启动暴雨黄色预警". */
  name?: string
  startId?: Id
  startTime?: string
}

export type TurnOutState = '未出勤' | '已出勤未到位' | '已到位' | '无需出勤' | '已结束出勤'
export type ReportState = '有积水' | '无积水' | '已处理' | '在路上' | '任务交办' | '已到位'

export interface TurnOutInfo {
  turnOut: TurnOutState
  /** Of the warning. */
  name?: string
  /** "默认点" is an extra turn-out that has no point yet. */
  taskName?: string
  /** "布防道路" for a patrol without a point. */
  type?: string
  /** The state that the crew reported last. */
  report?: ReportState | ''
  toReportArrival?: number | string
  isNewWaterPoint?: YesOrNo
  x?: number | null
  y?: number | null
  district?: string
  unit?: string
  videoNo?: string
  mainCars?: string
  otherCars?: string
}

export interface TurnOutPoint {
  oid: Id
  name: string
  wkt?: string
  district?: string
  unit?: string
  x?: number
  y?: number
}

export interface DutyRoleInfo {
  teamType: TeamType
  points?: TurnOutPoint[]
  /** The least that a crew may turn out with. */
  personnelCount?: number
  carCount?: number
  equipCount?: number
}

/** What a crew has with it. `otherCars` are plates with commas between them. */
export type CrewFigures = {
  persons?: number
  equidCount?: number
  carCount?: number
  mainCars?: string
  otherCars?: string
  videoNo?: string
}

export type DispatchType = 'dispatch' | 'request'
export type TurnOutType = 'normal' | 'extra' | DispatchType

export type TurnOutRecord = Required<CrewFigures> & {
  teamType: TeamType
  /** Empty for a patrol, 0 for an extra turn-out without a place. */
  pointId: Id
  turnOutType: TurnOutType
  /** JSON list of the members' ids. */
  freeTeamUserIds: string
  toMeetId?: Id
  result?: string
  uploadFileId?: string
}

export type SiteReport = {
  state: ReportState
  /** Centimetres. */
  waterHeight: number | string
  /** Metres. */
  waterLength: string
  waterWidth: string
  /** Several with commas between them. */
  reason: string
  handle: string
  traff: string
  remark: string
  /** JSON list. */
  uploadFileIds: string
  affiliate: 0 | 1
  roadName?: string
  /** The user has named the road himself; `district` and `unit` tell where it is. */
  type?: 'new'
  district?: string
  unit?: string
  locationWkt: string
}

export type NoticeType =
  | 'reserve'
  | 'reserveChange'
  | 'meet'
  | 'handlemeet'
  | 'cancelmeet'
  | 'arrive'
  | 'revocationReserve'
  | 'endreserve'
  | 'dispatch'
  | 'request'
  | 'goback'
  | 'urge'
  | 'extra'
  | 'leadExtra'
  | 'free'

/** What a message says, whether it comes over the socket or from the stored notices. */
export interface EcMessage extends CrewFigures {
  type: NoticeType
  msg: string
  toMeetId?: Id
  /** The point of a hand-over. */
  positionId?: Id
  /** The point of a dispatch, or the one to return to. */
  pointId?: Id
  name?: string
  teamType?: TeamType
  x?: number | null
  y?: number | null
}

/** Every phone gets every message. A user's notice id stands at the index of his id in `userIds`. */
export interface EcSocketMessage extends EcMessage {
  userIds?: Id[]
  webSocketInfoIds?: Id[]
}

export interface EcNotice extends EcMessage {
  id: Id
  createTime: string
  /** 1: handled. */
  state: 0 | 1
  /** 1: accepted or acknowledged, 2: refused. */
  infoState?: 1 | 2
}

export interface LeaderEntry {
  userId: Id
  name: string
  /** "空闲中", "出勤中" and the like. */
  state: string
}

export interface TeamMemberEntry extends LeaderEntry {
  /** 1: the server counts the member to the user's crew. */
  beChosen?: number
}

export interface BodyCameraEntry {
  /** The code printed on the camera. */
  equipmentId: number
  /** Its address on the video platform. */
  videoOrder: string
}

export interface TurnOutTeam {
  teamName: string
  state: string
  pointName?: string
  turnOutInfo?: { car: string }[]
  turnOutId?: Id
}

export interface WaterPoint {
  name: string
  state: string
  /** From when to when water stood there, as one text. */
  time?: string
  oid?: Id
  layerName?: string
}

export interface DutyColumn {
  id?: Id
  groupName: string
  freeType?: string
  fixedType?: string
}

export interface TodayDuty {
  team: string
  /** "统筹机构" or "分支机构". */
  grade: string
  leadName?: string
  leadPhone?: string
  totalName?: string
  totalPhone?: string
  /** The groups begin at the third column. */
  columnName?: DutyColumn[]
  dutyInfo?: { dutyNum?: number; dutyCaptains?: { togroup?: string; userName?: string; phone?: string }[] }[]
}

export interface DutyTable {
  teamId: Id
  columnName?: DutyColumn[]
  dutyInfo?: { dutyCaptains?: { userName: string; officerId: Id }[] }[]
}
