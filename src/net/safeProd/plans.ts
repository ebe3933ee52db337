import { by, service, type Id, type Page, type Paged, type Unsettled } from '../serviceTable'
import type { DeclareChildType, InfoType } from './shared'

/** What a plan chooses from lists: the day's work, its risks, their hazards and the measures against them. */
type Choices<T> = Record<'nextDayMajorJobContent' | 'riskPoint' | 'hazardousFactors' | 'riskControlMeasures', T>

/** An entry of a list, or without an id what somebody typed instead. */
export interface PlanChoice {
  id?: Id | null
  customOptionText?: string
}

/** What every plan says. Choices go as the JSON text of a list of `PlanChoice`. */
export type PlanForm = Choices<string> & {
  ownUnitWorkerNum: string
  outerUnitWorkNum: string
  remark?: string
}

/** A project, station or team for which the user plans the next day. */
export interface PlanProject {
  id: Id
  projectName: string
  projectAddress: string
  /** Whom to ask there. */
  userName: string
  phoneNumber: string
  infoId: Id
  infoType: InfoType
  declareChildType: DeclareChildType
  /** The plan; neither empty nor 0 once there is one. */
  checkId?: Id | null
}

export interface NextDayPlanInfo extends Choices<PlanChoice[]> {
  declareChildType: DeclareChildType
  infoName: string
  projectAddress: string
  userName: string
  phoneNumber: string
  ownUnitWorkerNum: Id
  outerUnitWorkNum: Id
  remark?: string
}

export interface PlanRow {
  id: Id
  infoName: string
  reportTime: string
  reportUserName: string
  nextDayMajorJobContent: PlanChoice[]
}

/** Empty texts do not filter; ids are separated by commas. */
export type PlanFilters = {
  startTime?: string
  endTime?: string
  companyId?: Id
  declareChildType?: string
  /** A declared project, or with its `planType` any project. */
  infoId?: Id
  projectId?: Id
  planType?: Id
  nextDayMajorJobContent?: Id
  riskPoint?: Id
  hazardousFactors?: Id
  userId?: Id
}

export type PlanDict = Choices<{ id: number; dictGroup: string; dictName: string }[]>

export const plans = service({
  getNextDayPlanDict: by.getJson<void, PlanDict>(),
  getNextDayPlanProjectInfo: by.getJson<Page, { projectList?: PlanProject[] }>(),
  /** For a declared project. */
  saveNextDayPlan: by.getResult<
    PlanForm & { planType: 1; infoId?: Id; infoType?: InfoType; declareChildType?: DeclareChildType }
  >(),
  /** For a project that the user describes. */
  saveNextDayPlanCustomProject: by.getResult<
    PlanForm & {
      planType: 0
      declareChildType: Id
      projectName: string
      projectAddress: string
      contactPerson: string
      contactPhone: string
    }
  >(),

  getAllNextPlanDict: by.getJson<
    void,
    PlanDict & {
      company: { companyId: Id; companyName: string }[]
      project: { projectId: Id; projectName: string; planType: 0 | 1 }[]
    }
  >(),
  getScreenNextDayPlan: by.getJson<Page & PlanFilters, Paged<PlanRow> | undefined>(),
  /** `checkId` is the plan's id. */
  getOneNextDayPlanInfo: by.getJson<{ checkId: Id }, NextDayPlanInfo>(),
  getAllMyNextDayPlanInfo: by.getJson<Unsettled>(),
})
