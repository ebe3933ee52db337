import { by, service, type Unsettled } from '../serviceTable'
import type {
  CarCompany,
  DefenceArea,
  DefencePoint,
  DrivingInfo,
  DutyPoint,
  EmergencyCar,
  FloodGate,
  OrgNode,
  PatrolRoad,
  RainGauge,
  Tactics,
} from './mapRecords'

/** What the emergency map shows. */
export const mapLayers = service({
  queryDefencePoints: by.getJson<void, DefencePoint[] | null>(),
  queryDefenceLines: by.getJson<void, PatrolRoad[] | null>(),
  queryDefenceAreas: by.getJson<void, DefenceArea[] | null>(),
  getTreeData: by.getJson<{ hasUser: 0 | 1 }, OrgNode[] | null>(),
  /** `isTurnOut` 1: only the cars of crews on duty. `state` 1: only those that can be bound. */
  getCarOrgInfos: by.getJson<{ isTurnOut: 0 | 1 | null; state?: 1 }, CarCompany[] | null>(),
  /** `carNums` is a JSON list of plates. */
  getCarInfosByNums: by.getResult<{ carNums: string }, EmergencyCar[]>(),
  getAllGateSwitch: by.getResult<void, { closeGate?: FloodGate[]; openGate?: FloodGate[] }>(),
  getRainGaugeInfoAll: by.getResult<void, RainGauge[]>(),
  getAllDefenceAndWaterPoint: by.getResult<void, DutyPoint[]>(),
  getGPSInfoByTime: by.getJson<Unsettled>(),
  /** Both points are "latitude,longitude". */
  getBaiduDrivingInfo: by.getJson<{ startPoint: string; endPoint: string; tactics: Tactics }, DrivingInfo | null>(),
  /** `videoId` is a camera's `GBtdid`. */
  openVideo: by.getResult<{ videoId: string | null }, { port: number | string }>(),
  closeVideo: by.getResult<Unsettled>(),
})
