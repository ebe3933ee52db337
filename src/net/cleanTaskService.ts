import type { CleanedFacilities, PipeStat } from './patrolRecords'
import type { Query } from './requestLayer'
import { by, service, type Id } from './serviceTable'

/** Cleaning tasks, from the start to the review. */
export const cleanTaskService = service({
  /** `taskLink` knows which task runs; its `id` goes along. */
  cleanTaskRelaSave: by.sendGet<{ bizType: string; bizId: Id; id: Id }>(),
  getCleanReportFacilityStat: by.postJsonBody<CleanedFacilities, PipeStat>(),

  // What these send and answer is settled with the first screen that needs them.
  getAllUserCompany: by.sendGet<Query>(),
  getCleanTaskCount: by.sendGet<Query>(),
  getCleanTaskAppList: by.sendGet<Query>(),
  getCleanTaskById: by.sendGet<Query>(),
  getCleanTaskDetail: by.sendGet<Query>(),
  getCleanTaskSaveDetail: by.postJsonStringifyData<Query, object>(),
  getTaskDetailFacility: by.sendGet<Query>(),
  saveTaskDetailFacility: by.postJsonBody<object>(),
  startClean: by.postJsonBody<object>(),
  saveEmergencyCleanTask: by.postJsonBody<object>(),
  cleanTaskReviewCheck: by.sendGet<Query>(),
  cleanTaskMonitorReview: by.sendGet<Query>(),
  cleanTaskOperationsReview: by.sendGet<Query>(),
})
