import type { MonitoredFacility, MonitorItem, Reading } from './deviceIot/facilityRecords'
import { getJson, getPath, type Query } from './requestLayer'
import { RequestFailure } from './requestFailure'
import { by, service, type Id, type Page } from './serviceTable'

export type { MonitoredFacility, MonitorItem, Reading }

/** One check-in at a monitoring point. */
export interface MonitorCheckLog {
  id?: Id
  /** Name of the plant, pump station or level gauge. */
  checkPoint: string
  checkType?: '净水厂' | '泵站' | '液位计'
  checkStatus?: '正常' | '异常' | '缺卡'
  exceptionType?: string
  exceptionDetail?: string
  /** Short name of the sewage system. */
  sewageSystem?: string
  /** Who checked in; the services spell it so. */
  repoertUserName?: string
  /** "YYYY-MM-DD", a blank, and the time of day. */
  reportTime?: string
  [field: string]: unknown
}

/** What became of a check-in: the stored record, or a refusal, which has neither `id` nor `success`. */
export type CheckInReply = Partial<MonitorCheckLog> & { success?: boolean; msg?: string }

/** The figures of a plant for one day: mg/L, and 万吨/日 treated. */
export interface SewageDay {
  /** "YYYY-MM-DD" */
  date: string
  /** Name of the plant. */
  wasteWater: string
  wasteWaterId: Id
  cod?: number | string
  ammonia?: number | string
  bod?: number | string
  tn?: number | string
  treatmentCapacity?: number | string
}

/** The same over a while. */
export interface SewageAverage {
  wasteWaterId: Id
  cod?: number
  ammonia?: number
  bod?: number
  tn?: number
  treatmentAvg?: number
}

/** From where on a plant's figure is too high. */
export interface SewageIndicator {
  sewageSystem: string
  iid: 'COD' | 'BOD' | '氨氮' | '总磷'
  grade3?: number | string
  grade5?: number | string
}

/** How a sewage system was designed. */
export interface SewageSystemInfo {
  pumps?: {
    name: string
    capacity?: number
    desginWaterLine?: number | string
    collectTankHigh?: number | string
    desginSize?: number | string
  }[]
  sewagefarm?: { name: string; capacity?: number | string }[]
}

/** A level gauge by which a sewage system is assessed. */
export interface AssessmentPoint {
  /** Place in the list. */
  bdx: number
  name: string
  checkPoint: number | string
  imei: string
  currentDevice?: string
  downStartPipeHeight?: number | string
  items?: MonitorItem[]
}

/** Days as "YYYY-MM-DD", times as "YYYY-MM-DD HH:mm:ss". */
type Between = { dateStart: string; dateEnd: string }

/** Figures and check-ins of the monitored network. */
export const monitorStatService = {
  ...service({
    // Check-ins

    /** By days; without a login name the check-ins of everybody. */
    getMonitorCheckHistory: by.getJson<
      Page & { reportTimeStart: string; reportTimeEnd: string; checkStatus?: string; loginName?: string },
      { records?: MonitorCheckLog[] } | undefined
    >('getDailyPerformCheckList'),

    // Measured values

    getCurrentUserFacilityMonitorByType: by.getJson<
      { facilityTypeName: 'CSPS-Sewage' | 'Pure-Sewage' | 'Pure-Pump' },
      MonitoredFacility[] | undefined
    >(),
    /** By times. An item's id is the station's `imei`, "_" and the item's `itemTypeName`. */
    getHistoricalDataByItemId: by.getJson<Between & { itemId: string }, Reading[] | undefined>(),
    /** By days: depths of level gauges every five minutes, an entry per station. */
    getHourlyDataStatsByItemId: by.getJson<Between & { imeis: string }, { data?: Reading[] }[] | undefined>(
      'getHourlyDataStatsByItemId',
      { stepMinute: 5, itemCustom: 'ultrasoundWaterLine', facilityTypeName: 'WD' },
    ),

    // Plants and sewage systems

    /** By days. */
    getSewageDailyData: by.getJson<Between & Page, { records?: SewageDay[] } | undefined>(),
    /** By days; ids of plants separated by commas. */
    getSewageDataAvg: by.getJson<Between & Page & { wasteWaterIds: Id }, SewageAverage[] | undefined>(),
    getSewageIndicator: by.getJson<{ year: string }, SewageIndicator[] | undefined>(),
    getInfoBySewageName: by.getJson<{ sewageName: string }, SewageSystemInfo | undefined>(),
    /** By the short name of the sewage system. */
    getStatCheckPointByDistrict: by.getJson<
      { district2: string },
      { checkPointFacilityBeanList?: AssessmentPoint[] } | undefined
    >(),
  }),

  /** Stores a check-in. A refusal is an answer too: the user has to do something else than to try again. */
  async submitMonitorCheckLog(log: Omit<MonitorCheckLog, 'id'>): Promise<CheckInReply> {
    try {
      return (await getJson<CheckInReply | undefined>(getPath('userDailyPerformCheck'), log as Query)) ?? {}
    } catch (error) {
      if (error instanceof RequestFailure && error.reply && !error.expired) return { msg: error.msg }
      throw error
    }
  },
}
