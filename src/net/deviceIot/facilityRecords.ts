import type { Id } from '../serviceTable'

/** As the services deliver measured values and positions. */
export type Measured = number | string

/**
 * What a station is: level gauge in a manhole, anti-theft cover, rain gauge, water quality, river level,
 * pressure gauge, water-logging point; measuring stations of a sewage plant and its inlet, pump station.
 */
export type FacilityType =
  'WD' | 'MHC' | 'RF' | 'WQ' | 'WP' | 'Pressure' | 'WG' | 'CSPS-Sewage' | 'Pure-Sewage' | 'Pure-Pump'

/**
 * What an item measures. "information" holds register data instead of a value. Plants and pumps have
 * further codes, such as those that hold "LIT" (depth of a tank) or "FQIT" (flow).
 */
export type MonitorItemType =
  | 'ultrasoundWaterLine'
  | 'urbanWaterLine'
  | 'rainfall'
  | 'voltage'
  | 'signalStrength'
  | 'information'
  | 'current'
  | 'burglarAlarm'
  | 'state'
  | 'waterOverflow'
  | 'COD'
  | 'cod'
  | 'ammonia'
  | (string & {})

/** 0 normal, 1 warning, 2 alarm. Level gauges: low water, full pipe, above the control level. */
export type AlarmState = 0 | 1 | 2

/**
 * By whom a station is assessed: 1 the company itself, 2 the water authority for drainage, 3 the same for
 * purification, 4 both 1 and 2. Empty or 0: by nobody.
 */
export type CheckPointClass = 0 | 1 | 2 | 3 | 4

/** One measured quantity of a station. Heights in metres. */
export interface MonitorItem {
  itemTypeName: MonitorItemType
  /** Tells the items of plants, pumps and rain gauges apart. */
  itemName?: string
  name?: string
  measureUnit?: string
  dValue?: Measured
  /** Rain of the last 3, 6, 12 and 24 hours, in mm. */
  dValue3?: Measured
  dValue6?: Measured
  dValue12?: Measured
  dValue24?: Measured
  state?: AlarmState
  /** Pipe top: a level above it is a full pipe. */
  warningHeight?: number
  alarmHeight?: number
  /** Of assessed stations of classes 2 and 3. */
  controlHeight?: number
  /** "YYYY-MM-DD HH:mm:ss": when the device measured, and when the server stored it. */
  deviceUpdateTime?: string
  sysUpdateTime?: string
  /** Items of a plant's inlet: name of the plant's measuring station. */
  monitorPosition?: string

  // Register data, on the item "information" only

  checkPoint?: CheckPointClass
  oldName?: string
  aliasName?: string
  setupMethod?: string
  project?: string
  ownership?: string
  /** Who maintains the device; "自运维" is the company itself. */
  devOps?: string
  wellDepth?: number
  /** Where the downstream pipe begins. */
  downStartPipeHeight?: number
}

/** A monitored station with its latest values. The server leaves out what it does not know. */
export interface MonitoredFacility {
  /** The device's number, by which everybody knows the station. "K…" is a point of the water-purification company. */
  imei: string
  /** Id in the register: favourites, work logs, install records and photos refer to it. */
  facilityId?: number
  name?: string
  /** Given by the user. */
  aliasName?: string
  oldName?: string
  facilityTypeName?: FacilityType
  facilityTypeNameCn?: string
  /** The programme that owns the device. */
  ownership?: string
  /** Whom to ask about it. */
  manager?: string
  /** Administrative district, and sewage system. */
  district1?: string
  district2?: string
  /** Branch company. */
  subsidiary?: string
  /** 0 or empty: offline. */
  onlineState?: number
  isEnable?: boolean
  state?: AlarmState
  monitorState?: AlarmState
  checkPoint?: CheckPointClass
  /** Position in the city's grid. Plants and pumps have the other pair. */
  x?: Measured
  y?: Measured
  x_urban?: number
  y_urban?: number
  /** Of rain gauges: longitude and latitude in BD-09. */
  bdx?: number
  bdy?: number
  /** The plant or system of a measuring station. */
  UnitsName?: string
  signalStrengthLow?: string

  // Wells of level gauges, in metres

  diameter?: number
  /** Elevation of the pipe's bottom. */
  wellHeight?: number
  /** Of the ground. */
  elevation?: number
  wellDepth?: number

  /** The facility that a rain gauge belongs to. */
  rfPipePoint?: string
  items?: MonitorItem[]
}

/** A row of the short list: the fields of the station's main item stand on the row itself. */
export type FacilityRow = MonitoredFacility &
  Partial<
    Pick<
      MonitorItem,
      | 'itemTypeName'
      | 'dValue'
      | 'dValue3'
      | 'dValue6'
      | 'dValue12'
      | 'controlHeight'
      | 'deviceUpdateTime'
      | 'sysUpdateTime'
    >
  >

/** A measured value of the past. */
export interface Reading {
  deviceUpdateTime: string
  value: Measured
}

export interface RainReading extends Reading {
  /** Rain of the day so far, in mm. */
  changeValue: Measured
}

/** A value as the station's page shows it. */
export interface RealTimeItem {
  nameCN: string
  dValue: Measured
  status?: AlarmState
  time?: string
  deviceUpdateTime?: string
}

/** A station in the register. */
export interface RegisterRecord {
  /** 0: the device is not registered. */
  id?: number
  info?: { checkPoint?: CheckPointClass }
  param?: unknown[]
}

/** How a station was installed. */
export interface InstallInfo {
  info?: {
    name?: string
    district2?: string
    x?: Measured
    y?: Measured
    rfPipePoint?: string
  }
  param?: {
    position?: string
    wellDepth?: Measured
    wellHeight?: Measured
    elevation?: Measured
    diameter?: Measured
  }
}

/** What somebody noted about a station. */
export type WorkLog = {
  facilityId: number
  type: '设备离线' | '设备上线' | '设备运维' | '设备更换' | '日常检查' | ''
  content: string
  /** "YYYY-MM-DD HH:mm:ss" */
  operDate: string
  /** Login name. */
  operPerson: string
}

/** Its photos are stored under its id. */
export type StoredWorkLog = WorkLog & { id: Id }
