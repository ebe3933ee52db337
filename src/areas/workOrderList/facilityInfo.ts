import type { Id } from '@/net/serviceTable'
import type { CheckPointClass, Measured, MonitorItem } from '@/net/deviceIotService'

/** What the screens with work orders tell each other about the device. */
export interface FacilityInfo {
  imei?: string
  name?: string
  oldName?: string
  /** "WD" level gauge, "RF" rain gauge and others. */
  facilityTypeName?: string
  /** Who maintains it, and whom to ask. */
  devOps?: string
  manager?: string
  /** 2, as number or text, for a point at which the company is assessed. */
  checkPoint?: CheckPointClass | string
  /** Its `dValue` is the water's depth as the platform knows it. */
  waterLine?: Pick<MonitorItem, 'dValue'>
  /** In the city's grid. */
  x?: Measured
  y?: Measured
  /** A take-down that is raised from another order, and that order's number. */
  tag?: '申请下线'
  _relate?: Id
}
