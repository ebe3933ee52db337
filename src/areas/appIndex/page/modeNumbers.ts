import type * as modes from './modeNumbers'

/** One tool of the map page is active at a time. Panels of other areas know these numbers too. */

export const modeIdle = 0
/** What panels leave behind when they are hidden. Taps are answered as without a tool. */
export const modeFacilityTools = 2
export const modeQuery = 5
export const modeReportArea = 7
export const modeReceivePoint = 8
export const modeReceiveArea = 9
export const modeAddPoint = 10
export const modeAddNote = 11
export const modeTrash = 12
export const modeEditNote = 13
export const modeConnect = 14
export const modeTrace = 17
export const modeOperateLog = 18
export const modeSliceHookUp = 19
export const modeProblemReport = 20
export const modeOnlineMonitor = 21
export const modeConcernManage = 22
export const modeClearDredge = 23
/** In module unitJudge. In module cleanPipe the same number means `modeCleanPipe`. */
export const modeRegulatoryLedger = 24
export const modeCleanPipe = 24
/** In module unitJudge. In module earthRisk the same number means `modeEarthRisk`. */
export const modeUnitList = 25
export const modeEarthRisk = 25
export const modeSewerage = 26
export const modeProblemPointCheck = 27
export const modeSiteSupervision = 28
export const modeWellLidMaintain = 29
export const modeDesignConsultation = 30
export const modeHandOverLedger = 31
export const modeDailyInspectionLedger = 32
export const modeOutletProblemManage = 33

export type Mode = (typeof modes)[keyof typeof modes]
