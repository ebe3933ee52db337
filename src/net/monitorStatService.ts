import { getJson, getPath, type Query } from './requestLayer'

/** One check-in at a monitoring point. */
export interface MonitorCheckLog {
  /** Name of the plant, pump station or level gauge. */
  checkPoint: string
  checkStatus?: '正常' | '异常'
  [field: string]: unknown
}

/** Figures and check-ins of the monitored network. */
export const monitorStatService = {
  /** Days as "YYYY-MM-DD"; without a login name the check-ins of everybody. */
  getMonitorCheckHistory: (query: Query) =>
    getJson<{ records?: MonitorCheckLog[] } | undefined>(getPath('getDailyPerformCheckList'), query),
}
