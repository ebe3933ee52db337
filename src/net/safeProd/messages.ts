import { by, service, type Id, type Page, type Paged } from '../serviceTable'
import type { DeclareChildType, InfoType } from './shared'

/** A stored message: what the server has told the user, and whether it was read. */
export interface RiskEliminateReportPushInfo {
  id: Id
  /** 1 to 32: what it is about, and so which screen it opens. */
  pushType: number
  pushTitle: string
  pushTime: string
  /** A `PushContent` as JSON text. May be empty. */
  pushContent: string
  hasRead: 0 | 1
  /** The hazard report and the step of its work flow; push types 1 to 12 have them. */
  reportId?: Id
  taskName?: string
}

/** What a message says in detail. Each push type fills what it needs. */
export interface PushContent {
  /** The notice itself. */
  pushContent?: string
  /** The project, station or team that a hazard or a declaration is about. */
  infoName?: string

  // Hazards: push types 1 to 12
  projectName?: string
  /** Hours. */
  timeLimit?: number
  riskDescribe?: string
  refromPerson?: string
  isSelfEliminate?: number

  // Declarations: push types 13 to 18 and 22 to 31
  infoId?: Id
  infoType?: InfoType
  declareChildType?: DeclareChildType
  processName?: string
  auditOpinion?: string
  updateContent?: string

  // Contests: push type 32
  contestName?: string
  startTime?: string
  endTime?: string
}

export type MessageQuery = Page & {
  hasRead: 0 | 1
  /** Push types, separated by commas; all without it. */
  pushType?: string
  totalPage?: number
}

export const messages = service({
  getPushInfoByUserId: by.getJson<MessageQuery, Paged<RiskEliminateReportPushInfo>>(),
  /** Unread messages: all, those that ask the user to act, and mere notices. */
  getUnReadInfoNum: by.getJson<void, { allNum: number; handleNum: number; informNum: number }>(),
  /** Whether the report that a message is about still waits for this user: "1" or "0". */
  getOneReportByPush: by.getJson<{ id: Id }, { isNeedDuke: '0' | '1' }>(),
  /** With `sameMessgeReadType` the other messages about the same report count as read too. */
  updateHasRead: by.getJson<{ id: Id; sameMessgeReadType?: 1 }>(),
})
