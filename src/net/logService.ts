import { getDevicePlatform } from '@/plugins/device'
import { userService, type SystemLogRecord } from './userService'

/** Platform and version, as the records of the log tell them. */
export const getClientVersion = () => `${getDevicePlatform() || 'Android'}-${localStorage.getItem('appVersion') ?? ''}`

/** The record of what users do and what goes wrong on their phones. */
export const logService = { saveSystemLog: userService.saveSystemLog }

/** Writes who did what, and lets nobody wait for it. */
export function logEvent(type: 3 | 4, funName: string, details: SystemLogRecord = {}) {
  const loginName = localStorage.getItem('zelkUserName') ?? ''
  void logService.saveSystemLog({ type, funName, loginName, clientVersion: getClientVersion(), ...details })
}
