import { by, service, type Id, type Page, type Paged, type Unsettled } from '../serviceTable'
import type { DeclareChildType, DictOption, InfoType, UserGroup } from './shared'

/** A hazard as it is reported. */
export type RiskInfo = {
  /** The declared project, station or team that it belongs to. */
  infoId: Id
  infoType: InfoType
  reportType: DeclareChildType
  riskType: Id
  riskGrade: Id
  riskDescribe: Id
  /** Who has to put it right, and within how many hours. */
  reformPerson: Id
  reformTimeLimit: number | string
  remark: string
}

export interface RiskEliminateReport extends RiskInfo {
  id: number
  infoName: string
  riskTypeName: string
  riskGradeName: string
  riskDescribeName: string
  reportTime: string
  /** Milliseconds, as is `nowTime`: the server's clock when it answered. */
  reportTimestamp: number
  nowTime?: number
  /** 0 waits, 1 begun, 2 put right, 3 put right too late, 4 overdue, 5 begun and overdue. */
  disposeStatus: 0 | 1 | 2 | 3 | 4 | 5
  /** Empty until it was put right. */
  reformedTime?: string
  reportPicIds?: Id[]

  // Where it waits for the user
  taskName?: string
  taskId?: Id
  /** What there is to audit, in words: an extension or the hazard's removal. */
  auditType?: string
  isSelfEliminate?: number
}

export interface ExtensionRequest {
  /** Hours. */
  extensionTime: number
  extensionExplain: string
}

export interface RiskDetail {
  riskEliminateReport: RiskEliminateReport
  /** The server's clock and the deadline, in milliseconds. */
  nowTime: number
  endTime: number
  reportPicIds: Id[]
  disposePicIds: Id[]
  /** The one request for more time; empty until somebody makes it. */
  ExtensionRequest?: ExtensionRequest | null
  /** "0" to "7": what the server lets the user do here. */
  readAndDispatchType?: string
}

export interface RiskEliminateOperation {
  id: Id
  operationType: string
  operationUserName?: string
  operationResult?: string
  auditOpinion?: string
  /** Empty while the step waits. */
  operationTime?: string
}

/** Empty texts do not filter. */
export type RiskFilters = {
  /** Values of `disposeStatus`, separated by commas. */
  riskStatus?: string
  /** Part of the project's name. */
  keyword?: string
  startDate?: string
  endDate?: string
  companyId?: Id
  riskTypes?: Id
  riskLevels?: Id
  riskDescribes?: Id
  infoIds?: Id
  reportType?: string
}

/** What the user has done: "0" hazards put right, "1" those audited, "2" extensions audited. */
type Done = { type: '0' | '1' | '2' }

/** Says that a grade and a description belong to a type, or a standard to a description. */
export interface DictRelation {
  parentRelateId: Id
  dictId: Id
  dictName: string
  childRelateId: Id
  dictChildName: string
}

/** Which step is audited; what a message opened has no `taskId`. */
type AuditedStep = { id: Id; taskId?: Id; taskName?: string }
type Rejection = { auditResult: '0'; auditOpinion: string }
export type ExtensionVerdict = { auditResult: '1'; extensionTime: number | string } | Rejection
/** "1" to "3" pass; which leaders hear of it depends on who audits. */
export type RectificationVerdict = { auditResult: string } | Rejection

/** What waits for the user: hazards, audits, and today's check-ins. */
export interface HomeCounters {
  needDisposeNum?: number
  needApproveNum?: number
  nowDayNoCheckNum?: number
}

export type RiskCounts = Partial<Record<StatusName, number | string>>
type StatusName = '待整改' | '整改未完成' | '整改完成' | '整改完成但超期' | '超期未整改' | '整改未完成但超期' | '总数'
type Named = { id: Id; dictName: string }

export const hazards = service({
  indexPageStatistic: by.getJson<void, HomeCounters | null>(),

  // Reporting
  /** Photos are stored under the new report's id, as "riskEliminateReport". */
  commitRiskInfo: by.getResult<RiskInfo, { id: Id }>(),
  updateRiskInfo: by.getResult<RiskInfo & { id: Id }>(),
  /** With `projectStatus` as the report form needs it. Periods (`rectifyConsum`) are in hours. */
  getSysDictInfo: by.getJson<
    { projectStatus: 1 } | void,
    {
      infoList: (DictOption & { option: (DictOption & { declareChildType: DeclareChildType })[] })[]
      rectifyConsum: DictOption[]
      reportType: DictOption[]
    }
  >(),
  /** Who may have to put a hazard of this object right. */
  getProjectAndUser: by.getJson<{ infoId: Id; infoType: InfoType }, { userList: DictOption[]; defaultUserId: Id }>(),
  getDictInfo: by.getJson<void, (Named & { dictGroup: 'riskType' | 'riskLevel' | 'riskDescribe' })[]>(),
  /** For a description's `dictId` alone: its standards, each in `dictChildName`. */
  getRelateInfo: by.getJson<{ parentRelateId?: Id; dictId?: Id; childRelateId?: Id }, DictRelation[]>(),
  getAssignUserList: by.getJson<{ reportId: Id }, { orgAndUserInfo: UserGroup[] }>(),

  // One report
  getOneById: by.getJson<{ reportId: Id }, RiskDetail>(),
  getReportOperation: by.getJson<
    { reportId: Id },
    { resultDisposeList: RiskEliminateOperation[]; resultExtentionList: RiskEliminateOperation[] }
  >(),
  /** Says that the hazard was put right. Its photo is there by then, as "riskEliminateDispose". */
  commitRiskEliminateDispose: by.getJson<{ id: Id }>(),
  /** Asks for more time, in hours. */
  extension: by.getJson<{ reportId: Id; extensionTime: number | string; extensionExplain: string }>(),
  extensionAudit: by.getJson<AuditedStep & ExtensionVerdict>(),
  riskReportAudit: by.getJson<AuditedStep & RectificationVerdict>(),
  /** "0" tells nobody, "1" the main leaders. */
  branchSendToLeader: by.getJson<{ reportId: Id; isReport: string }>(),
  /** "0" tells nobody, "1" the leader in charge, "2" the main leader, "3" both. */
  headSendToLeader: by.getJson<{ reportId: Id; isReport: string }>(),
  deleteUploadFileByBizTypeAndBizId: by.getJson<{ bizType: string; bizId: Id }>(),
  deleteUploadFile: by.getJson<{ id: Id }>(),

  // Lists
  /** What waits for the user: "1" hazards, "2" extensions to audit, "3" hazards put right to audit. */
  rectifyDisposeList: by.getJson<Page & { status: '1' | '2' | '3' }, Paged<RiskEliminateReport>>(),
  getScreenDict: by.getJson<
    void,
    {
      company: { id: Id; companyName: string }[]
      riskType: Named[]
      listGrad: Named[]
      riskDescribe: Named[]
      project: { infoId: Id; infoName: string }[]
    }
  >(),
  getCountGroupStatus: by.getJson<RiskFilters, RiskCounts | null>(),
  getAllScreenReportInfo: by.getResult<Page & RiskFilters, Paged<RiskEliminateReport>>(),
  getAllMyScreenReportInfo: by.getResult<Page & RiskFilters & { type?: string }, Paged<RiskEliminateReport>>(),
  getAllMyDoneScreenReportInfo: by.getResult<Page & RiskFilters & Done, Paged<RiskEliminateReport>>(),
  getAllMyHaseDone: by.getJson<Page & Done, { records?: RiskEliminateReport[] }>(),
  getAllRiskReportAbout: by.getJson<Unsettled>(),
  getAllMyReport: by.getJson<Unsettled>(),
  getAllWaitingDispose: by.getJson<Unsettled>(),
  getAllWaitingAudit: by.getJson<Unsettled>(),
})
