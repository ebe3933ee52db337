import { getJson, getPath, type Query } from './requestLayer'

/** One check-in at a monitoring point. */
export interface MonitorCheckLog {
  /** Name of the plant, pump station or level gauge. */
  checkPoint: string
  checkStatus?: '正常' | '异常'
  [field: string]: unknown
}

/** A measuring station of a plant or pump station, as it reports just now. */
export interface MonitoredStation {
  imei: string
  name?: string
  /** The plant or system that it belongs to. */
  UnitsName?: string
  facilityTypeName?: string
  /** Short name of the sewage system. */
  district2?: string
  /** In the city's grid. */
  x_urban?: number | string
  y_urban?: number | string
  items?: object[]
}

/** Figures and check-ins of the monitored network. */
export const monitorStatService = {
  /** Days as "YYYY-MM-DD"; without a login name the check-ins of everybody. */
  getMonitorCheckHistory: (query: Query) =>
    getJson<{ records?: MonitorCheckLog[] } | undefined>(getPath('getDailyPerformCheckList'), query),
  getCurrentUserFacilityMonitorByType: (query: { facilityTypeName: 'CSPS-Sewage' | 'Pure-Sewage' | 'Pure-Pump' }) =>
    getJson<MonitoredStation[] | undefined>(getPath('getCurrentUserFacilityMonitorByType'), query),
}
