export { slots, valuesByDay } from './dayReadings'
export { valueZoom } from './detailCharts'
export { byUnit, facilityModel, isPumpStation, isStale, measured, signalOf } from './facilityModel'
export { stationOf, type Station } from './monitor/stations'
export { stepAfter, type Step } from './monitor/swipes'
export type { System } from './monitor/systems'
export { useMonitor } from './monitor/useMonitor'
export { dayLegend, dayLines, levelMark, markLevels, orNone } from './monitorChartOptions'
export { facilityInfoOf } from './openOrders'
export {
  exceptionListAt,
  exceptionLists,
  systemOf,
  type ExceptionList,
  type PunchPoint,
  type PunchResult,
} from './punch/punchRules'
export { punchToday, submitPunch } from './punch/submitPunch'
