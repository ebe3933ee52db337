import type { Id, Page } from '../serviceTable'
import type { FacilityType, Measured } from './facilityRecords'

/** 0 upkeep, 1 move, 2 temporary take-down, 3 request for help, 4 monitoring anomaly, 5 device fault. */
export type OrderType = 0 | 1 | 2 | 3 | 4 | 5

/** Requests write a state as text, records carry its position among these: 0 to 5. */
export type OrderState = '未处理' | '已逾期' | '处理中' | '待审核' | '已完成' | '已取消'

/** Who has to do what next. */
export type OrderSubState =
  | '待用户处理'
  | '待运维单位处理'
  | '待信息部处理'
  | '待用户确认'
  | '待信息部确认'
  | '待用户审核'
  | '待运维单位审核'
  | '待信息部审核'
  | '待运维单位复核'
  | '待评分'
  | '申请下线中'
  | '已完成'
  | '已取消'

/** Where a device is to be moved. Heights in metres; the questions about the well are answered 1 for yes. */
export interface MovePlan {
  setupMethod?: string
  operator?: string
  operatorPhone?: string
  /** The new address, and its place in the city's grid. */
  position?: string
  x?: Measured
  y?: Measured
  facilityTypeName?: FacilityType

  // New wells of level gauges

  wellNo?: string
  groundElevation?: Measured
  wellDepth?: Measured
  wellHeight?: Measured
  pipeDiam?: Measured
  otherData?: string
  isConfluenceWell?: number
  isWellWallRegular?: number
  isFrequentlyClean?: number
  isNearRoad?: number
  hasTreeShade?: number
  hasNearbyConstruction?: number
  otherWellData?: string
}

/** What was found at an upkeep, 1 for yes. */
export interface UpkeepChecks {
  bNormalElectricity?: 0 | 1
  bNormalSolarPower?: 0 | 1
  bNormalUltrasonicProbe?: 0 | 1
  bNormalPressureProbe?: 0 | 1
  bAccurateMonitoring?: 0 | 1
  bNormalSignal?: 0 | 1
  bNormalControlBox?: 0 | 1
  bHasWholeLook?: 0 | 1
  bHasnotConstruction?: 0 | 1
  /** Rain gauges only. */
  bCheckRainGauge?: 0 | 1
}

/** What was reported and what was done about it, as far as both generations of orders tell it alike. */
export interface OrderReport {
  reportDate?: string
  reportPerson?: string
  reportDescription?: string
  /** Kind of upkeep or of fault. */
  type?: string
  /** When the upkeep was done, the fault occurred or help is wanted. */
  date?: string

  // Moves and take-downs

  applyDate?: string
  applyPerson?: string
  applyPersonPhone?: string
  /** When the device is to come back. */
  resumeDate?: string
  description?: string

  // Requests for help

  content?: string
  unit?: string

  // Anomalies: depths and heights in metres

  errorType?: string
  errorItem?: string
  rightValue?: Measured
  systemValue?: Measured
  waterDistance?: Measured
  wellDistance?: Measured
  wellDepth?: Measured
  elevation?: Measured
  wellHeight?: Measured
  heightSource?: string
  correctAddress?: string

  // Handling

  handleDate?: string
  handlePerson?: string
  handlePersonPhone?: string
  handleDescription?: string
  /** Cause of the fault or reason of the move, what was done, and the part that was replaced. */
  reason?: string
  handleMethod?: string
  handleDetail?: string
}

/** The form of an order as it was saved, and what the work flow adds to it. */
export interface OrderContent extends OrderReport {
  facilityName?: string
  facilityOldName?: string
  /** Moves carry a plan, upkeeps their checks; may come as JSON text. */
  json?: string | MovePlan | UpkeepChecks
  reportPhone?: string
  _devOps?: string

  // Kept with the order, shown nowhere

  /** Whoever reported: upkeeps and requests for help, moves and take-downs, faults and anomalies. */
  reportPersonId?: Id
  applyPersonId?: Id
  userId?: Id
  /** The role in which a move or take-down was asked for: 0 operations unit, 1 branch, 2 administrator. */
  roleTag?: 0 | 1 | 2 | null
  /** Moves: the address now and then. */
  address?: string
  destination?: string
  /** Anomalies: when, and what was picked as the kind of fault. */
  errorDate?: string
  pageOption?: string

  // Upkeep: depth as measured and on the platform, and how far they differ

  actualDepthWater?: Measured
  measureDate?: string
  platformDepthWater?: Measured
  depthDifferencer?: Measured

  // Work flow

  _subState?: OrderSubState
  /** The order from which this take-down was raised. */
  _relate?: Id
  finishiTime?: string
  /** 1 to 5. */
  score?: number
  /** Remarks that were picked, separated by commas, and the one that was typed. */
  mark1?: string
  mark2?: string
}

/** A job to be done on a monitoring device. */
export interface DeviceWorkOrder {
  id: Id
  /** Names the order in today's requests, and its photos. */
  orderSeq: Id
  /** Names it in the requests that are made per type of order. */
  workNo: Id
  reportType: OrderType
  /** Sets an anomaly apart that is stored as a fault. */
  reportTag?: '监测异常' | ''
  state: 0 | 1 | 2 | 3 | 4 | 5
  /** Of its values only "延期待审核" is told: a request for more time waits for an answer. */
  workFlowState?: string
  type?: string
  reportDate?: string
  facilityName?: string
  imei?: string
  delayDate?: string
  delayReason?: string
  delayDescription?: string
  content: OrderContent
}

/** An order of the earlier work flow. */
export interface LegacyWorkOrder extends OrderReport {
  /** Names its photos. */
  id: Id
  workNo: Id
  workFlowType: string
  workFlowState: string
  facilityName?: string
  imei?: string
  /** Moves carry a plan as JSON text. */
  json?: string
  reportPersonPhone?: string
  delayDate?: string
  delayReason?: string
  delayDescription?: string
}

/** Which orders: raised between two times ("YYYY-MM-DD HH:mm:ss"), in one state, of some types ("0,4,5"). */
export type OrderQuery = Page & {
  dateStart?: string
  dateEnd?: string
  state?: OrderState
  reportType?: string
}

/** Moves an order on. */
export type OrderMove = {
  orderSeq: Id
  state: OrderState
  subState: OrderSubState
  /** When a take-down is refused that was raised from another order. */
  _cancel?: 0 | 1
}

/** What was done about a fault or an anomaly. */
export type HandlingRecord = {
  workNo: Id
  handleDate: string
  handlerUserId: Id
  handlePerson: string
  handlePersonPhone: string
  reason: string
  handleMethod: string
  handleDetail?: string
  handleDescription: string
}

export type OrderReview = {
  workNo: Id
  action: boolean
  /** "YYYY-MM-DD HH:mm:ss" */
  reviewDate: string
  userId: Id
  /** 1 for the head of a branch, 2 for the administrator. */
  step: 1 | 2 | ''
}
