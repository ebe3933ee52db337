import { by, service, type Id, type Page, type Paged, type Unsettled } from '../serviceTable'
import type { DeclareChildType, DictOption, InfoType, UserGroup } from './shared'

/* ---- What people declare ---- */

type ProjectForm = {
  declareChildType?: DeclareChildType
  projectName: string
  projectAddress: string
  /** Days as "YYYY-MM-DD". */
  projectStartTime: string
  projectEndTime: string
  /** 0 not begun, 1 under way, 2 completed, 3 suspended. */
  currentStatus: Id
  /** The company and its user; the heads of the other units are names. */
  ownerUnitId: Id
  ownerUnitHead: Id
  ownerUnitHeadContact: string
  constructUnitName: string
  constructUnitHead: string
  constructUnitHeadContact: string
  superviseUnitName: string
  superviseUnitHead: string
  superviseUnitHeadContact: string
}

type PumpStationForm = {
  declareChildType: 5
  companyId: Id
  pumpName: string
  pumpAddress: string
  pumpType: Id
  pumpHeadPerson: Id
  pumpHeadPersonTel: string
  /** User ids, separated by commas. */
  dutyPerson: string
  /** Shifts a day. */
  checkTimes: number | string
}

type GateStationForm = {
  companyId: Id
  companyHead: Id
  gateStationName: string
  gateStationAddr: string
  /** 1 run by the company, 2 by another one. */
  gateStationType: 1 | 2
  gateStationOutUnit: string
  /**
   * Records of `dutyPerson` and `dutyPersonContact` as JSON text. The person is a user id, or a name where
   * another company runs the station.
   */
  dutyPersonList: string
}

type PipeMaintForm = {
  declareChildType: 7 | 8
  companyId: Id
  workTeamName: string
  workPlace: string
  /** None where the company has no areas. */
  areaId?: Id
  areaPerson?: Id
  areaContact?: string
  teamLeaderId: Id
  teamLeaderContact: string
  /** User ids, separated by commas. */
  pipeMaintUser: string
}

/** What goes along when a declaration changes. */
export type DeclarationChange = {
  id: Id
  /** Names of the changed fields, separated by commas. */
  updateContent?: string
  /** 1 when the audit had returned it to be completed. */
  isCompleteType: 0 | 1
}

/* ---- What the back end keeps ---- */

interface Declared {
  id: Id
  infoType: InfoType
  declareChildType: DeclareChildType
  createPersonName: string
}

export interface ProjectInfo extends Declared, Omit<ProjectForm, 'declareChildType'> {
  projectType: string
  ownerUnitName: string
  ownerUnitHeadName: string
  currentStatusName: string
}

export interface PumpStationInfo extends Declared, Omit<PumpStationForm, 'declareChildType' | 'dutyPerson'> {
  companyName: string
  pumpTypeName: string
  pumpHeadPersonName: string
  dutyPerson: Id[] | string
  /** All of them in one text. */
  dutyPersonName: string
}

export interface GateStationInfo extends Declared, Omit<GateStationForm, 'dutyPersonList'> {
  companyName: string
  companyHeadName: string
  gateStationTypeName: string
  /** A user of the company, or somebody else's name. */
  dutyPersonList: { dutyPerson?: Id; dutyPersonCustom?: string; dutyPersonContact: string }[]
  dutyPersonName: string
}

export interface PipeMaintInfo extends Declared, Omit<PipeMaintForm, 'declareChildType' | 'pipeMaintUser'> {
  companyName: string
  areaName?: string
  areaPersonName?: string
  teamLeaderName: string
  teamMember: Id[] | string
  /** All of them in one text. */
  teamMemberName: string
}

/** A declaration of any kind. */
export type DeclarationInfo = Partial<ProjectInfo & PumpStationInfo & GateStationInfo & PipeMaintInfo>

/** A row of a list, with the fields of its kind. */
export type DeclarationRow = DeclarationInfo & {
  id: Id
  createTime: string
  /** Milliseconds, as is `signTimestamp`. */
  createTimeStamp?: number
  /** Pump stations only. */
  signTime?: string
  signTimestamp?: number
  /** 1: many hazards; few check-ins. */
  riskReportNumTag?: number
  checkRateTag?: number
}

/** Empty texts do not filter; several values are separated by commas. */
export type DeclarationFilters = {
  /** 1 projects, 2 operations. */
  declareType?: 1 | 2
  declareChildType?: DeclareChildType | string
  auditStatus?: 1
  companyId?: Id
  /** 0 inconspicuous, 1 many hazards, 2 few check-ins. */
  labelSelect?: string
  projectName?: string
  currentStatus?: Id
  pumpName?: string
  pumpType?: Id
  gateStationName?: string
  gateStationType?: Id
  workTeamName?: string
}

/* ---- Audit ---- */

export interface DeclareProcessStep {
  id: Id
  processName: string
  userName?: string
  /** 1 passed; nothing or 0 while open. */
  auditResult?: number
  auditOpinion?: string
  operationTime?: string
  isFinish?: boolean | number
  /** 0 while the step is open. */
  auditStatus?: number
}

export type AuditStep = { infoId: Id; infoType: InfoType; processName: string }

export interface DeclarationTask extends AuditStep {
  infoName: string
  declareChildType: DeclareChildType
}

/** Without an `id` the declaration was refused, and `msg` may say why. */
export type Declaring = { id?: Id; msg?: string }

export const declarations = service({
  // Dictionaries
  getProjectDict: by.getJson<
    void,
    { declareChildType: DictOption[]; projectStatus: DictOption[]; companyName: DictOption[] }
  >(),
  getPumpStationTypeDict: by.getJson<void, { pumpType: DictOption[] }>(),
  getAllBranchCompany: by.getJson<void, { companyId: Id; orgName: string }[]>(),
  getProjectUserAndCompanyInfo: by.getJson<void, { companyId: Id; companyName: string; branchOrg: UserGroup[] }>(),
  getPipeRelateInfo: by.getResult<
    { companyId: Id },
    { areaInfoList: { id: Id; areaName: string }[]; teamInfoList: unknown }
  >(),
  getUserByCompany: by.getJson<Unsettled>(),
  getBranchAllPumpUser: by.getJson<Unsettled>(),

  // One declaration, as the first of a list
  getOneInfo: by.getJson<{ id: Id }, ProjectInfo[]>(),
  getOneInfoPump: by.getJson<{ pumpStationId: Id }, PumpStationInfo[]>(),
  getOneGateById: by.getJson<{ id: Id }, GateStationInfo[]>(),
  getOnePipeMain: by.getResult<{ id: Id }, PipeMaintInfo[]>(),

  saveProject: by.getResult<ProjectForm, Declaring>(),
  commitPumpStationInfo: by.getResult<PumpStationForm, Declaring>(),
  addGateSationInfo: by.getResult<GateStationForm, Declaring>(),
  addPipeMainInfo: by.getResult<PipeMaintForm, Declaring>(),

  updateProject: by.getResult<ProjectForm & DeclarationChange>(),
  updatePumpStationInfo: by.getResult<PumpStationForm & DeclarationChange>(),
  updateGateSationInfo: by.getResult<GateStationForm & DeclarationChange>(),
  updatePipeMainInfo: by.getResult<PipeMaintForm & DeclarationChange>(),

  // Audit
  /** What waits for the user: 0 to complete, 1 to audit. */
  declareDisposeList: by.getJson<
    Page & { status: 0 | 1; declareChildType: string },
    { records?: DeclarationTask[]; waitingUpdateNum: number; waitingAuditNum: number }
  >(),
  /** The creation first. */
  getProjectProcess: by.getJson<{ infoId: Id; infoType: InfoType }, DeclareProcessStep[]>(),
  /** `success` in the answer tells whether the user may audit the step. */
  checkInfoAudit: by.getJson<AuditStep, { success?: boolean }>(),
  /** 1 passes, 0 rejects. `success` in the answer tells whether the audit was taken. */
  infoDeclareAudit: by.getJson<AuditStep & { auditResult: 0 | 1; auditOpinion: string }, { success?: boolean }>(),

  // Lists and counts
  getMyDeclareList: by.getJson<Page & DeclarationFilters, Paged<DeclarationRow>>(),
  getInfoPageList: by.getJson<Page & DeclarationFilters, { records?: DeclarationRow[]; totalPage: number }>(),
  projectStatistic: by.getJson<
    DeclarationFilters,
    { staticResult?: { count: number; currentStatus: Id; text: string }[] }
  >(),
  /** Stations by type; then by company and type. */
  pumpStationStatistic: by.getJson<
    DeclarationFilters,
    {
      allStaticResult?: { count: number; pumpType: Id; text: string }[]
      staticResult?: { count: number; companyId: Id; companyName: string; text: string }[]
    }
  >(),
  projectList: by.getJson<Unsettled>(),
  findAllPumpDuty: by.getJson<Unsettled>(),
})
