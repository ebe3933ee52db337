import type { FacilityType } from '@/net/deviceIot/facilityRecords'
import type { MonitorCheckLog } from '@/net/monitorStatService'

const both = ['系统运行问题', '设备监测问题']

/** What can be wrong at a point, by the name that the dialog is given. */
export const exceptionLists = {
  sewageErrorList: both,
  pumpErrorList: both,
  waterLineErrorType: both,
  waterLineErrorTypeHasCheckPoint: both,
}
export type ExceptionList = keyof typeof exceptionLists

/** How somebody found a point, and what was chosen and typed about it. */
export interface PunchResult {
  ErrorType: string
  value: string
  statusType: '正常' | '异常'
}

/** A point with its kind and its sewage system. */
export type PunchPoint = Required<Pick<MonitorCheckLog, 'checkPoint' | 'checkType' | 'sewageSystem'>>

/** What a result still lacks, in words for the user. */
export function missingIn({ statusType, value, ErrorType }: PunchResult): string | undefined {
  if (statusType === '正常') return undefined
  if (!value.trim()) return '请输入异常描述'
  return ErrorType ? undefined : '请选择异常类型'
}

/** What somebody chose before he found that all is well goes no further. */
export const recordOf = (point: PunchPoint, { statusType, ErrorType, value }: PunchResult): MonitorCheckLog => ({
  checkStatus: statusType,
  exceptionType: statusType === '异常' ? ErrorType : '',
  exceptionDetail: statusType === '异常' ? value : '',
  checkType: point.checkType,
  sewageSystem: point.sewageSystem,
  checkPoint: point.checkPoint,
})

const withoutPunches: (FacilityType | undefined)[] = ['WG', 'Pressure', undefined]

/**
 * The list for somebody who checks in at a measuring station; nothing when he may not. Leaders do so where the
 * company or the drainage authority assesses it, workers everywhere.
 */
export function exceptionListAt(
  type: FacilityType | undefined,
  checkPoint: number | string | undefined,
  hasRole: (code: string) => boolean,
): ExceptionList | undefined {
  if (withoutPunches.includes(type)) return undefined
  if (hasRole('checkpoint-leader') && [1, 2].includes(Number(checkPoint))) return 'waterLineErrorTypeHasCheckPoint'
  return hasRole('checkpoint-worker') ? 'waterLineErrorType' : undefined
}

/** "石井污水集水区" drains into the system "石井污". */
export const systemOf = (catchment = '') => catchment.replace('集水区', '').replace('水', '')
