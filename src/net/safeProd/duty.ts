import { by, service, type Id, type Page, type Paged, type Unsettled } from '../serviceTable'
import type { DeclareChildType, InfoType } from './shared'

type Named = { id: Id; name: string }

/** A project, station or team where the user has to check in today. */
export interface DutyProject {
  id: Id
  infoId: Id
  infoName: string
  infoType: InfoType
  declareChildType: DeclareChildType
  /** Today's check-in; present, be it 0, once the user has checked in. */
  checkId?: Id | null
  /** Present when a colleague has handed the check-in to the user. */
  checkDispatchId?: Id | null
}

/** A check-in as it is sent. Its photos follow under its id, as "dailyPerFormCheck". */
export type NewCheck = {
  infoId: Id
  infoType: InfoType
  /** The object's `declareChildType`. */
  checkType: DeclareChildType
  /** Empty for somebody on leave. */
  checkAddress: string
  /** As the phone gave them. */
  x: number | string
  y: number | string
  remark: string
  checkDispatchId?: Id
}

export interface DailyPerformCheck {
  id: Id
  infoName: string
  checkTypeName: string
  checkAddress: string
  checkTime: string
  checkPersonName: string
  remark: string
  imgList?: { picId: Id }[]
  /** 1 when the photos were found wanting. */
  needUpdate?: number
}

/** Empty texts do not filter; ids are separated by commas. */
export type CheckFilters = {
  startTime?: string
  endTime?: string
  companyIds?: string
  checkType?: string
  infoId?: Id
  userId?: Id
  reportType?: ''
}

/** What a department did for safety on one day. */
export interface DailyReport {
  id: Id
  companyName: string
  departmentName: string
  reportPersonName: string
  reportTime: string
  contentRelateList: DailyReportSection[]
}

export interface DailyReportSection {
  /** 1 nothing, 2 inspection, 3 training, 4 drill, 5 other. */
  workType: 1 | 2 | 3 | 4 | 5
  contentPicIds?: Id[]
  remark?: string
  /** Inspections: where, and how many hazards were found. */
  projectRelateList?: { infoId: Id; infoType: InfoType }[]
  findRiskNum?: number
  /** Everything else that was done. */
  topicRelList?: { topicName: string; subtopicName?: string; personNum?: number }[]
}

export const duty = service({
  // Checking in
  getProjectRelate: by.getJson<Page, { projectList?: DutyProject[] }>(),
  getAddressByXY: by.getJson<{ x: number | string; y: number | string }, string>(),
  /** Any `status` but "success" means that the user had checked in there before. */
  saveCheck: by.getResult<NewCheck, { status: string; entity?: { id?: Id } }>(),
  deleteDailyPerformCheck: by.getJson<{ ids: Id }>(),
  /** Hands today's check-in to a colleague. */
  saveCheckDispatch: by.getResult<{
    infoId: Id
    infoType: InfoType
    declareChildType: DeclareChildType
    /** "YYYY-MM-DD". */
    dispatchTime: string
    handlePerson: Id
  }>(),
  getAllUsersByUserCompany: by.getJson<void, Named[]>(),
  /** Takes the rejection off a check-in whose photos were replaced. */
  modifyUpdateStatus: by.getResult<{ id: Id }>(),

  // Looking back
  getWorkDynamicDict: by.getJson<void, { companyList: Named[]; projectList: Named[]; userList: Named[] }>(),
  getCheckHistory: by.getJson<Page & CheckFilters, Paged<DailyPerformCheck> | undefined>(),
  getCheckStatisticsDict: by.getJson<Unsettled>(),
  getCheckStatisticsToApp: by.getJson<Unsettled>(),

  // Daily reports
  getDailyReportDict: by.getJson<
    void,
    {
      companyList: Named[]
      departmentList: (Named & { companyId: Id })[]
      projectList: (Named & { infoType: InfoType })[]
    }
  >(),
  /** Empty texts do not filter. */
  getDailyReportList: by.getJson<
    Page & { startTime: string; endTime: string; companyId: Id; departmentId: Id },
    Paged<DailyReport> | undefined
  >(),
})
