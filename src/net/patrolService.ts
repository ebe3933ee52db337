import type {
  BriefingDispatch,
  BriefingSignature,
  Car,
  CleanedFacilities,
  OpenWellForm,
  OtherProblemForm,
  OtherProblemReport,
  OwnPatrolRecord,
  PatrolArea,
  PatrolAreaKeyNode,
  PatrolAreaTask,
  PatrolAreaTaskQuery,
  PatrolKind,
  PatrolRun,
  PatrolStart,
  PipeStat,
  PlaceOwner,
  ProblemPoint,
  SecurityBriefing,
  SecuritySend,
  Team,
  UplineReport,
} from './patrolRecords'
import type { GridPoint, PipeFeatureGroup } from './pipeTypes'
import { by, service, type Id, type Page, type Paged, type Unsettled } from './serviceTable'

export interface BranchWithZones {
  value: string
  label: string
  districts?: { value: string; label: string }[]
}

export type * from './patrolRecords'

/** A check-in at a key point during a patrol. */
type CheckIn = { patrolAreaKeyNodeId: Id; patrolAreaTaskDetailId: Id }

const requests = service({
  // The map
  /** From longitude (`x`) and latitude (`y`) to the city's grid. */
  wgs84ToGz: by.sendPost<GridPoint, GridPoint>(),
  queryPipeByPoint: by.sendPost<GridPoint & { bufferDistance: number; connip: string }, PipeFeatureGroup[]>(
    'queryPipeLayerFeatureLineExtByPoint',
  ),
  queryPipeAndPointByWkt: by.sendPost<{ wkt: string; connip: string }, PipeFeatureGroup[]>(),
  /** What a tap on the map means. `buffer` in metres. */
  getPatrolAreaOrPointByPointAndBuffer: by.sendGet<
    GridPoint & { buffer: number },
    { patrolAreaKeyNodeVO?: PatrolAreaKeyNode; patrolAreaVO?: PatrolArea }
  >(),
  getCompanyAndDistrictByWkt: by.sendPost<{ wkt: string }, PlaceOwner | undefined>(),

  // Tasks
  getTeamList: by.sendGet<{ type: string }, { id: Id; name: string }[] | undefined>(),
  patrolAreaTaskCount: by.sendGet<void, number | undefined>(),
  patrolAreaTaskList: by.sendGet<PatrolAreaTaskQuery, Paged<PatrolAreaTask>>(),
  getAppMyTaskList: by.sendGet<Page, Paged<PatrolRun>>(),
  getPatrolAreaTaskByPatrolAreaId: by.postJsonBody<Page & { patrolAreaId: Id }, Paged<PatrolRun>>(),

  // Starting a patrol
  getFlagShowStartButton: by.sendGet<{ taskId: Id }, boolean>(),
  getCarList: by.sendGet<Page & { company: string; carName: string }, Paged<Car>>(),
  /** The cars that the user took last time. */
  getUserLastestCarId: by.sendGet<{ company: string }, Id[] | undefined>(),
  getPatrolAreaTaskDetailByUser: by.sendGet<
    { patrolAreaTaskId: Id },
    { dispatchedUserNumber: number; lstCar: Car[] } | undefined
  >(),
  /** Answers the patrol that has begun. */
  addPatrolAreaTaskDetail: by.postJson<PatrolStart, { id: Id }>(),

  // Key points
  /** `flag`: the user has checked in there. */
  getPatrolAreaKeyNodesByTaskId: by.sendGet<{ taskId: Id }, { record: PatrolAreaKeyNode; flag: boolean }[]>(),
  /** `idLastNode`: the last one of the patrol, which has a screen of its own. */
  getPatrolAreaKeyNodeBeforeRecord: by.sendPost<CheckIn, { idLastNode: boolean; inspectionPerformanceText: string }>(),
  addPatrolAreaKeyNodeRecords: by.postJson<CheckIn & { lstFile: string }>(),

  // Safety briefings
  /** The one that everybody signs on the way in. */
  getDefaultSecurityBriefing: by.sendGet<{ useWays: PatrolKind }, SecurityBriefing | undefined>(),
  checkCleanTeamLeaderAuth: by.sendGet<void, boolean>(),
  getCanSendSecurityList: by.sendGet<{ useWays: PatrolKind }, SecurityBriefing[] | undefined>(),
  getSecuritySendList: by.sendGet<{ useWays: PatrolKind }, SecuritySend[] | undefined>(),
  /** `district` separated by commas. */
  getTeamAndUserByPatrolType: by.sendGet<
    { type: '清疏' | '车巡,人巡'; company: string; district: string },
    Team[] | undefined
  >(),
  dispatchSecurityBriefing: by.postJson<BriefingDispatch>(),
  securityRecordSign: by.sendGet<BriefingSignature, { id: Id } | undefined>(),

  // Reports
  openWellReport: by.postJsonBody<OpenWellForm, { id: Id }>(),
  otherProblemReport: by.postJsonBody<OtherProblemForm, { id: Id }>(),
  getMyPatrolRecords: by.sendGet<Page, Paged<OwnPatrolRecord>>(),
  patrolProblemParameterGetWebList: by.sendGet<Page & { useWays: PatrolKind; keyWord: string }, Paged<ProblemPoint>>(),
  getOtherProblemReportDetail: by.sendGet<{ id: Id }, OtherProblemReport>(),
  patrolProblemParameterGetWebListDetail: by.sendGet<{ id: Id }, OtherProblemReport>(),
  otherReportDelete: by.sendGet<{ ids: Id }>(),
  getCleanReportFacilityStat: by.postJsonBody<CleanedFacilities, PipeStat>(),
  /** `taskLink` knows which patrol runs. */
  patrolConnectOtherModule: by.sendGet<{ bizType: string; bizId: Id; patrolAreaTaskDetailId: Id }>(),
  reportCountUpLine: by.postJsonBody<UplineReport>(),
  deleteFile_vrek: by.sendGet<{ id: Id }>(),
  deleteFile_gwxj: by.sendGet<{ id: Id }>(),

  /** Whether the user may see all branch companies. */
  flagUnitAdmin: by.sendGet<void, boolean>(),
  getAllDistrict: by.sendGet<void, BranchWithZones[] | undefined>(),
  getAllUserDistrict: by.sendGet<void, BranchWithZones[] | undefined>(),

  // No screen calls these.
  getAllUserDistrictContainNoPQ: by.sendGet<Unsettled>(),
  getUserCompanyAndAllDistrict: by.sendGet<Unsettled>(),
  getRegionByWkt: by.sendGet<Unsettled>(),
  uploadSignPic: by.sendGet<Unsettled>(),
  findPatrolAreaByTaskId: by.sendGet<Unsettled>(),
  getDetailByTaskId: by.sendGet<Unsettled>(),
  getWellReportDetail: by.sendGet<Unsettled>(),
  getQvReportDetail: by.sendGet<Unsettled>(),
  getQVReportLine: by.sendGet<Unsettled>(),
  getWellUpLine: by.sendGet<Unsettled>(),
  wellReportDelete: by.sendGet<Unsettled>(),
  qvReportDelete: by.sendGet<Unsettled>(),
  patrolProblemParameterHandle: by.sendGet<Unsettled>(),
  patrolProblemParameterAudit: by.sendGet<Unsettled>(),
})

/** Patrol and cleaning of the pipe network: areas, tasks, key points, safety briefings, reports. */
export const patrolService = {
  ...requests,
  /** One of the user's own patrols, as long as it is among his latest. */
  async getOwnRun(id: Id) {
    const runs = await requests.getAppMyTaskList({ pageNumber: 1, pageSize: 10 })
    return runs.records.find((run) => String(run.id) === String(id))
  },
}
