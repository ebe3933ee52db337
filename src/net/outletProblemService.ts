import { by, service, type Id, type Page, type Paged, type Unsettled } from './serviceTable'

/** A problem reported at an outfall. */
export interface OutletProblemReport {
  id: Id
  problemId: string
  /** Shown as the reporter. */
  dueUser: string
  dueUserPhone: string
  road: string
  problemType: string
  reportTime: string
  x: number
  y: number
  urgencyLevel: '紧急' | '一般'
  /** "待处理", "待调度部审核", "待营运部审核", "待片长审核", or one that is only shown. */
  status: string
  problemDesciption: string
  address: string
  sitePhotos?: { id: Id }[]
  duePhotos?: { id: Id }[]
  dueType?: OutletHandling
  dueResultDescription?: string
}

export type OutletHandling = '处理上报' | '回退问题'

/** Empty texts ask for everything. `x` and `y` are where the user stands: the nearest reports come first. */
export type OutletProblemQuery = Page & {
  /** Separated by commas. */
  status: string
  keyword: string
  urgencyLevel: string
  companys: string
  zones: string
  /** "YYYY-MM-DD HH:mm:ss" */
  startReportTime: string
  endReportTime: string
  x: number | ''
  y: number | ''
}

/** Problems at outfalls: who may handle or audit one is the back end's to say. */
export const outletProblemService = service({
  getSpoutProblemReportSortByXyPage: by.sendGet<OutletProblemQuery, Paged<OutletProblemReport>>(),
  getSpoutProblemReportById: by.sendGet<{ id: Id }, OutletProblemReport>(),
  judgeUserDueAuthority: by.sendGet<{ id: Id }, boolean>(),
  judgeUserAuditingAuthority: by.sendGet<{ id: Id }, boolean>(),
  /** All stands in the query; the body is an empty record. `lstFileUpload`: file ids, separated by commas. */
  dueProblemReport: by.postJsonStringifyData<
    { id: Id; dueType: OutletHandling; dueResultDescription: string; lstFileUpload: string },
    Record<string, never>
  >(),
  auditingProblemReport: by.sendGet<{ id: Id; auditingView: '通过' | '不通过'; remark: string }>(),
  /** No screen calls it. */
  getAllDropDownDicts: by.sendGet<Unsettled>(),
})
