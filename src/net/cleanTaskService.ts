import type { CleanedFacilities, PipeStat, PlaceOwner } from './patrolRecords'
import { by, service, type Id, type Page, type Paged, type Unsettled } from './serviceTable'

export interface CleanTask extends PlaceOwner {
  id: Id
  name: string
  /** "待清疏" while it can be worked on. */
  status: string
  source: string
  roadStart: string
  roadEnd: string
  teamName: string
  /** What was filed in other areas while it ran, such as "井盖维修2宗". */
  relatedInfo?: string
  /** The outline of the work, a polygon in the city's grid. */
  wkt: string
  createDate?: string
}

/** The pipes and wells that were cleaned. Diameters in millimetres, separated by commas; length in metres. */
export type CleanedFigures = { diameter: string; lineLen: number; wellCount: number; combCount: number }

/** Lists of choices are separated by commas. */
export type CleanReport = CleanedFigures &
  Record<'roadStart' | 'roadEnd' | 'cleanDate' | 'sort' | 'type' | 'cleanType', string> & {
    taskId: Id
    usids: string[]
    fileIds: Id[]
  }

/** A report as the server has it. */
export type StoredCleanReport = CleanReport & { createDate: string }

export type CleanOrder = Record<'source' | 'name' | 'roadStart' | 'roadEnd' | 'tags' | 'remark', string> & {
  team: Id
  usids: string[]
  fileIds: Id[]
}

/** Cleaning tasks, from the start to the review. */
export const cleanTaskService = service({
  /** `taskLink` knows which task runs; its `id` goes along. */
  cleanTaskRelaSave: by.sendGet<{ bizType: string; bizId: Id; id: Id }>(),
  getCleanReportFacilityStat: by.postJsonBody<CleanedFacilities, PipeStat>(),
  getCleanTaskCount: by.sendGet<void, number | undefined>(),
  getCleanTaskAppList: by.sendGet<Page & { keyWord: string; status: string }, Paged<CleanTask>>(),
  startClean: by.postJsonBody<{ id: Id; securityRecordId: Id }>(),
  /** With `isEndClean` the task goes to its review. */
  getCleanTaskSaveDetail: by.postJsonStringifyData<{ isEndClean: boolean }, CleanReport>(),
  /** A task as it is now, with its reports one by one. */
  getCleanTaskDetail: by.sendGet<{ id: Id }, { status?: string; reports?: StoredCleanReport[] } | undefined>(),
  /** All that has been reported for the task so far. */
  getTaskDetailFacility: by.sendGet<{ id: Id }, PlaceOwner & CleanedFigures>(),
  saveEmergencyCleanTask: by.postJsonBody<CleanOrder, { id: Id }>(),

  // No screen calls these.
  getAllUserCompany: by.sendGet<Unsettled>(),
  getCleanTaskById: by.sendGet<Unsettled>(),
  saveTaskDetailFacility: by.postJsonBody<Unsettled>(),
  cleanTaskReviewCheck: by.sendGet<Unsettled>(),
  cleanTaskMonitorReview: by.sendGet<Unsettled>(),
  cleanTaskOperationsReview: by.sendGet<Unsettled>(),
})
