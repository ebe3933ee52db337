import type { CleanedFacilities, PipeStat } from './patrolRecords'
import { by, service, type Id, type Unsettled } from './serviceTable'

/** Cleaning tasks, from the start to the review. */
export const cleanTaskService = service({
  /** `taskLink` knows which task runs; its `id` goes along. */
  cleanTaskRelaSave: by.sendGet<{ bizType: string; bizId: Id; id: Id }>(),
  getCleanReportFacilityStat: by.postJsonBody<CleanedFacilities, PipeStat>(),

  // No screen needs these yet.
  getAllUserCompany: by.sendGet<Unsettled>(),
  getCleanTaskCount: by.sendGet<Unsettled>(),
  getCleanTaskAppList: by.sendGet<Unsettled>(),
  getCleanTaskById: by.sendGet<Unsettled>(),
  getCleanTaskDetail: by.sendGet<Unsettled>(),
  getCleanTaskSaveDetail: by.postJsonStringifyData<Unsettled, Unsettled>(),
  getTaskDetailFacility: by.sendGet<Unsettled>(),
  saveTaskDetailFacility: by.postJsonBody<Unsettled>(),
  startClean: by.postJsonBody<Unsettled>(),
  saveEmergencyCleanTask: by.postJsonBody<Unsettled>(),
  cleanTaskReviewCheck: by.sendGet<Unsettled>(),
  cleanTaskMonitorReview: by.sendGet<Unsettled>(),
  cleanTaskOperationsReview: by.sendGet<Unsettled>(),
})
