/*
 * Records daily check-ins at assessment points and lists them by date, user and status. Both
 * routes share one list, which starts empty.
 */
import dayjs from 'dayjs'
import { Raw, Refusal, type Handlers } from '../handler'
import { newId, remember } from '../state'

interface Punch {
  id: string
  loginName: string
  repoertUserName: string
  reportTime: string
  checkStatus: string
  checkType: string
  exceptionType: string
  exceptionDetail: string
  sewageSystem: string
  checkPoint: string
}

const punches = remember<Punch[]>(() => [])

export const punchServices: Handlers = {
  '/vrek/dailyPerformCheck/userDailyPerformCheck': ({ user, params }) => {
    const { checkStatus, checkType, exceptionType = '', exceptionDetail = '', sewageSystem = '', checkPoint } = params
    if (!checkPoint) throw new Refusal('请选择打卡点')
    const today = dayjs().format('YYYY-MM-DD')
    // One punch counts per user, point and day. Another point on the same day is accepted, and so
    // is the same point the next day.
    const earlier = punches.value.some(
      (punch) =>
        punch.loginName === user.loginName && punch.checkPoint === checkPoint && punch.reportTime.startsWith(today),
    )
    // A repeat is answered as a success whose data carries the message, and nothing is stored.
    if (earlier) return new Raw({ success: true, code: 200, msg: '', data: { msg: '您已打卡，请勿重复操作！' } })
    const punch: Punch = {
      ...{ id: newId(), loginName: user.loginName, repoertUserName: user.name },
      ...{ reportTime: dayjs().format('YYYY-MM-DD HH:mm:ss'), checkStatus, checkType },
      ...{ exceptionType, exceptionDetail, sewageSystem, checkPoint },
    }
    // Added at the front, so the list runs from newest to oldest.
    punches.value.unshift(punch)
    return punch
  },

  '/vrek/dailyPerformCheck/list': ({ params }) => {
    // The defaults '' and '9' sort before and after the dates as text, which leaves a missing end
    // of the range open.
    const { reportTimeStart = '', reportTimeEnd = '9', loginName, checkStatus } = params
    const records = punches.value.filter(({ reportTime, ...punch }) => {
      // Cuts off the time; otherwise punches made on the last day would sort after `reportTimeEnd`
      // and be lost.
      const date = reportTime.slice(0, 10)
      return (
        date >= reportTimeStart &&
        date <= reportTimeEnd &&
        (!loginName || punch.loginName === loginName) &&
        (!checkStatus || punch.checkStatus === checkStatus)
      )
    })
    return { records, totalRecord: records.length }
  },
}
