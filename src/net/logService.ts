import { getDevicePlatform } from '@/plugins/device'
import { getJson, getPath } from './requestLayer'

export interface SystemLogRecord {
  /** 3: a tap on a menu entry. 4: something that happened in the app. */
  type?: 3 | 4
  /** The menu entry's title, or what happened. */
  funName?: string
  loginName?: string
  clientOS?: string
  clientBrowser?: string
  clientVersion?: string
  /** Free text of an error on the phone; such a record has no other field. */
  msg?: string
}

/** Platform and version, as the records of the log tell them. */
export const getClientVersion = () => `${getDevicePlatform() || 'Android'}-${localStorage.getItem('appVersion') ?? ''}`

/** The record of what users do and what goes wrong on their phones. A record that cannot be sent is lost. */
export const logService = {
  saveSystemLog: (record: SystemLogRecord): Promise<unknown> => getJson(getPath('saveSystemLog'), { ...record }),
}

/** Writes who did what, and lets nobody wait for it. */
export function logEvent(type: 3 | 4, funName: string, details: SystemLogRecord = {}) {
  const loginName = localStorage.getItem('zelkUserName') ?? ''
  logService.saveSystemLog({ type, funName, loginName, clientVersion: getClientVersion(), ...details }).catch(() => {})
}
