import type { Id } from '../serviceTable'

export interface OrgNode {
  id: Id
  name: string
  /** False for a user. */
  isParent?: boolean
  children?: OrgNode[]
}

export interface DefencePoint {
  wkt: string
  district?: string
  /** Id of an `OrgNode`. */
  unit?: Id
  scope?: string
}

export interface PatrolRoad {
  wkt: string
  road?: string
}

/** Served as one point. */
export interface DefenceArea {
  wkt: string
  team?: string
  waitingarea?: string
}

export type DutyPointType = '重点保障点' | '大型保障点' | '新增风险点' | '重点保障道路' | '历史风险点'

/** A point or road of the running warning. It has either `wkt` or `x` and `y`. */
export interface DutyPoint {
  type: DutyPointType
  name: string
  oid: Id
  wkt?: string
  x?: number
  y?: number
  state?: string
  unit?: string
  district?: string
}

export interface CarCompany {
  company: string
  teamInfo?: { team?: { team?: string }; carNo?: string[] }[]
}

export interface EmergencyCar {
  id: Id
  /** The plate. */
  carName: string
  carType?: string
  x: number | string
  y: number | string
  /** Not 0: the engine runs. */
  accStatus?: number | string
  gpsSrevTime?: string
  videoNo?: string
}

export interface FloodGate {
  id: Id
  cuuid: string
  name?: string
  x: number
  y: number
  /** 1: open. */
  switchState: number
  /** 1: faulty. */
  faultState: number
  sort?: string
  subType?: string
  riverName?: string
  canalBox?: string
  handleTime?: string
}

/** A gauge of the weather service. Millimetres: now, and in the last 3, 6 and 24 hours. */
export interface RainGauge {
  id: Id
  name: string
  x: number
  y: number
  rainfall?: number
  rainfall3?: number
  rainfall6?: number
  rainfall24?: number
  /** Millimetres an hour. */
  threshold?: number
}

export interface RouteStep {
  start_location: { lng: number; lat: number }
  end_location: { lng: number; lat: number }
  /** From 1, free, to 4, jammed. */
  traffic_condition?: { status: number }[]
}

export interface DrivingRoute {
  /** Seconds. */
  duration: number
  /** Metres. */
  distance: number
  steps: RouteStep[]
}

/** 0: the ordinary way, 2: around jams, 3: the shortest. */
export type Tactics = 0 | 2 | 3

export interface DrivingInfo {
  /** 0: found. */
  status: number
  result?: { routes?: DrivingRoute[] }
}
