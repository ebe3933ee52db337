import { getJson, getPath, getSuccess } from './requestLayer'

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

/** Users as the user-and-system service knows them, and the log that it keeps. */
export const userService = {
  /** A record that cannot be sent is lost. Whoever does not mind need not catch the failure. */
  saveSystemLog(record: SystemLogRecord): Promise<unknown> {
    const saved = getJson(getPath('saveSystemLog'), { ...record })
    saved.catch(() => {})
    return saved
  },

  getUserRoles: async (id: string) =>
    (await getSuccess({ id: 'getUserRoles', parameter: { id } }, { failure: 'toast' })).data,
  getUserFormDict: async () => (await getSuccess({ id: 'getInitFormValue' }, { failure: 'toast' })).data,
}
