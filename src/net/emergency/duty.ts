import { by, service, type Id, type Unsettled } from '../serviceTable'
import type {
  BodyCameraEntry,
  DispatchType,
  DutyRoleInfo,
  DutyTable,
  EcNotice,
  LeaderEntry,
  ReserveStartInfo,
  SiteReport,
  TeamMemberEntry,
  TeamType,
  TodayDuty,
  TurnOutInfo,
  TurnOutRecord,
  TurnOutTeam,
  WaterPoint,
  YesOrNo,
} from './dutyRecords'

type HandOverRefusal = { toMeetId?: Id; result: '拒绝'; pointId?: Id } & Record<
  'persons' | 'equidCount' | 'carCount' | 'mainCars' | 'otherCars',
  null
>
type DispatchAnswer = { result: string; pointId?: Id; type: DispatchType } & Partial<TurnOutRecord>
/** `oid` is 0 for a new point, and in an update for the user's own task point. */
type NamedPoint = { name: string; x: number; y: number; oid: Id }

/** The warning, and what a crew does in it. */
export const duty = service({
  queryReserveStart: by.getResult<void, ReserveStartInfo>(),
  getBeforeTurnOut: by.getResult<void, DutyRoleInfo>(),
  toGetTurnOutInfo: by.getResult<void, TurnOutInfo>(),
  getAllBelongCar: by.getResult<void, string[]>(),
  toSureUploadPicture: by.getResult<void, { upload?: YesOrNo }>(),
  /** "no": nobody has taken the camera. */
  judgeTurnOutVideo: by.getResult<{ videoId: number; toMeetId?: Id }, YesOrNo>(),
  toTurnOut: by.getResult<TurnOutRecord>(),
  /** Whether the crew has arrived, as a value or as JSON text. `predictTime` is "YYYYMMDDHHmmss". */
  updateDistanceState: by.getResult<{ predictTime: string; carName: string }, boolean | string>(),
  endTurnOut: by.getResult(),
  toRequestingBackup: by.getResult(),
  updateExtraTurnOutPoint: by.getResult<{ oid: Id }>(),

  getFreeCap: by.getResult<void, LeaderEntry[]>(),
  sendToMeet: by.getResult<{ userId: Id }>(),
  sendToCancelMeet: by.getResult<{ userId: Id | null }>(),
  getToMeetState: by.getResult<void, { toMeet?: string; toUser?: string }>(),
  toHandleMeet: by.getResult<TurnOutRecord | HandOverRefusal>(),
  checkToMeet: by.getResult<Unsettled>(),
  /** An acceptance holds only when the reply's `code` is the text "200". */
  toHandleDispatch: by.getResult<DispatchAnswer>(),
  checkDispatch: by.getJson<Unsettled>(),
  getFreeTeam: by.getResult<void, TeamMemberEntry[]>(),
  /** Both are JSON lists. */
  turnOutBindingFreeTeam: by.getResult<{ userIds: string; relieveUserId: string }>(),

  getRegionAndUnitByPoint: by.getResult<{ x: number; y: number }, { district: string; unit: string }>(),
  summitProblemReport: by.getResult<SiteReport>(),
  /** Answers the point's `oid`. */
  addWaterPoint: by.getResult<NamedPoint & { roadId: Id }, Id>(),
  leadAddWaterPoint: by.getResult<NamedPoint & { roadId: Id }, Id>(),
  updateWaterPointXAndY: by.getResult<NamedPoint>(),
  getWaterPointList: by.getJson<void, { listDetail?: WaterPoint[] } | null>(),
  queryDefenceInfoByBuffer: by.getResult<Unsettled>(),

  loginGetWebSocket: by.getJson<{ state: 0 | 1 }, EcNotice[] | null>(),
  noticeSave: by.getJson<{ id: Id; state: 1; infoState: 1 | 2 }>(),
  toChangeNotificationState: by.getResult<Unsettled>(),
  /** Makes the server push again what the user has not received yet. */
  loginGetByPush: by.getResult(),

  getTodayDutyInfo: by.getJson<void, TodayDuty[] | null>(),
  /** Large crews are the details themselves; the others stand in `capInfos` of their company. */
  getTurnOutTeams: by.getJson<
    { teamType: TeamType },
    { details?: (Partial<TurnOutTeam> & { capInfos?: TurnOutTeam[] })[] } | null
  >(),
  configurationTurnOutType: by.getResult<{ type: 1 }, DutyTable[]>(),
  /** `columnName` and `officerIds` are JSON lists. */
  updateConfigurationTurnOutType: by.getResult<{
    columnName: string
    teamId: Id
    matchType: 'free'
    type: 1
    officerIds: string
  }>(),
  getOndutyOrgs: by.getJson<Unsettled>(),
  click2GetOndutyInfo: by.getJson<Unsettled>(),
  queryEmergencyTeam: by.getJson<Unsettled>(),
  getTeamOrg: by.getJson<Unsettled>(),

  /** Binds a car and a body camera to the user outside a warning. */
  saveExceptCarRecord: by.getResult<{ car: string; videoNo: string; state: 1; id: 0 }>(),
  getUserExcept: by.getResult<void, { vehiclePlateNo?: string; videoNo?: string; exceptId?: Id } | '' | null>(),
  closeExceptCar: by.getResult<{ id: Id }>(),
  /** May answer with words for the user. */
  toChangeTurnOutCarInfo: by.getJson<{ mainCars: string; otherCars: string; videoNo: string }, string | null>(),
  searchAllEquipment: by.getResult<void, BodyCameraEntry[]>(),
})
