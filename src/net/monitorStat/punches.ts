import deployment from '@settings'
import { get, getDefaultAjaxParam, getJson, getPath, getToken, RequestFailure } from '../requestLayer'
import type { Id, Page } from '../serviceTable'

/** One check-in at a monitoring point: somebody has looked at its data today. */
export type MonitorCheckLog = {
  /** Name of the plant, pump station or level gauge; by it alone a check-in belongs to its point. */
  checkPoint: string
  checkType?: '净水厂' | '泵站' | '液位计'
  /** "缺卡" comes from the server: the point was due, and nobody has checked in. */
  checkStatus?: '正常' | '异常' | '缺卡'
  /** Both empty unless something is wrong there. */
  exceptionType?: string
  exceptionDetail?: string
  sewageSystem?: string
}

export type StoredCheckLog = MonitorCheckLog & {
  id?: Id
  /** Spelled like this by the server. */
  repoertUserName?: string
  /** "YYYY-MM-DD HH:mm:ss" */
  reportTime?: string
}

/** The stored record, or a mere `success`. A refusal has neither, and says why. */
export type CheckLogAnswer = Partial<StoredCheckLog> & { success?: boolean; msg?: string }

/** Of one user, or of everybody with this outcome. Days as "YYYY-MM-DD". */
type History = Page & { reportTimeStart: string; reportTimeEnd: string } & (
    { loginName: string } | { checkStatus: NonNullable<MonitorCheckLog['checkStatus']> }
  )

export const punches = {
  /** Everybody's check-ins may have a token of their own. It goes with this request and no other. */
  getMonitorCheckHistory(query: History) {
    const token = ('checkStatus' in query && deployment.punchLogToken) || getToken()
    const parameter = { ...getDefaultAjaxParam(), token }
    const url = getPath({ id: 'getDailyPerformCheckList', parameter, needToken: false })
    return getJson<{ records?: StoredCheckLog[] } | undefined>(url, query)
  },

  /** Stores a check-in, with a GET. It rejects when nobody has answered; a refusal is an answer. */
  async submitMonitorCheckLog(punch: MonitorCheckLog): Promise<CheckLogAnswer> {
    try {
      const { data, success, msg } = await get<CheckLogAnswer>(
        getPath({ id: 'userDailyPerformCheck', parameter: punch }),
      )
      return data ?? { success, msg }
    } catch (error) {
      const { status, reply } = error as RequestFailure
      if (status === 200 && reply) return { msg: reply.msg }
      throw error
    }
  },
}
