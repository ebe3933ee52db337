/*
 * Keeps the log of daily checks at the points and works out which points nobody has checked. The
 * log starts with a made-up week by one worker, and the first service adds punches at its front.
 * Missed points aren't stored: missed compares the fixed list of points with the log for each day,
 * so a new punch takes its point off that list at once. Roles decide who may punch and whose
 * entries may be read.
 */
import { findAccount, type Account } from '../../accounts'
import { chance } from '../../city/readings'
import { devices, systems } from '../../city/stations'
import { beginning, day, dayText, now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'

/** Somebody has looked at what is measured at a point. */
interface Punch {
  id: string
  loginName: string
  repoertUserName: string
  /**
   * A day and a time, as in '2024-05-02 10:03:00'. For a missed point it is the day alone.
   */
  reportTime: string
  /**
   * '正常' or '异常' in the log; '缺卡' is given only to points that missed reports.
   */
  checkStatus: string
  checkType: string
  exceptionType: string
  exceptionDetail: string
  sewageSystem: string
  checkPoint: string
}

type Point = Pick<Punch, 'checkType' | 'sewageSystem' | 'checkPoint'>

/** What has to be looked at every day. */
const points: Point[] = [
  ...systems.map(({ name }) => ({ checkType: '净水厂', sewageSystem: name, checkPoint: name })),
  ...devices
    .filter(({ type, name }) => type === 'Pure-Pump' && name.endsWith('泵站'))
    .map(({ system, name, planned = name }) => ({ checkType: '泵站', sewageSystem: system, checkPoint: planned })),
  ...devices
    .filter(({ type, checkPoint }) => type === 'WD' && checkPoint)
    .map(({ system, name }) => ({ checkType: '液位计', sewageSystem: system, checkPoint: name })),
]

/**
 * What is passed in punch wins over the defaults, because it is spread last.
 */
const punchOf = ({ loginName, name }: Account, reportTime: string, punch: Partial<Punch>): Punch => ({
  id: newId(),
  loginName,
  repoertUserName: name,
  reportTime,
  checkStatus: '正常',
  checkType: '',
  exceptionType: '',
  exceptionDetail: '',
  sewageSystem: '',
  checkPoint: '',
  ...punch,
})

/** The days of the log before the first morning, the newest first. */
const lastWeek = () => Array.from({ length: 7 }, (_, at) => dayText(beginning() - (at + 1) * day))

/** The newest first. Last week most points were looked at, and some of them gave reason to worry. */
const punches = remember<Punch[]>(() => {
  // The account must exist by the time the log is first made.
  const worker = findAccount('dakayuan')!
  const fault = { checkStatus: '异常', exceptionType: '设备监测问题', exceptionDetail: '读数长时间不变' }
  // Within a day the times rise with the position, from 09:00 a minute at a time. Reversing each
  // day puts its latest punch first, which fits the days that already run backwards.
  return lastWeek().flatMap((date) =>
    points
      .filter(({ checkPoint }) => chance(`${checkPoint} ${date}`) > 0.1)
      .map((point, at) => {
        const time = `${date} 09:${String(at).padStart(2, '0')}:00`
        // Day and point are swapped against the filter above, so that the fault has a draw of its
        // own. When it isn't reached, false is spread, which adds nothing.
        return punchOf(worker, time, { ...point, ...(chance(`${date} ${point.checkPoint}`) > 0.9 && fault) })
      })
      .reverse(),
  )
})

const onDay = (date: string) => punches.value.filter(({ reportTime }) => reportTime.startsWith(date))

/** Points that nobody has looked at, up to today. */
function missed(from: string, to: string): Partial<Punch>[] {
  const days: string[] = []
  // Goes back from today to the oldest day of the made-up week. Dates written as year, month and
  // day sort as text in the order of time, so they can be compared directly.
  for (let time = now(); dayText(time) >= lastWeek().at(-1)!; time -= day) days.push(dayText(time))
  return days
    .filter((date) => date >= from && date <= to)
    .flatMap((date) => {
      // A punch by anybody closes the point for that day, whoever else might have come.
      const seen = new Set(onDay(date).map(({ checkPoint }) => checkPoint))
      const open = points.filter(({ checkPoint }) => !seen.has(checkPoint))
      return open.map((point) => ({ ...point, checkStatus: '缺卡', reportTime: date }))
    })
}

const has = ({ roles }: Account, role: string) => roles.includes(role)

export const punchServices: Handlers = {
  /** What can't be kept is answered without an id, with the reason. */
  '/vrek/dailyPerformCheck/userDailyPerformCheck': takes.get(({ user, params }) => {
    const { checkStatus, checkType, exceptionType = '', exceptionDetail = '', sewageSystem = '', checkPoint } = params
    if (!has(user, 'checkpoint-worker') && !has(user, 'checkpoint-leader')) return { msg: '您没有打卡权限' }
    if (!checkPoint || !checkType || !['正常', '异常'].includes(checkStatus)) return { msg: '打卡信息不完整' }
    if (checkStatus === '异常' && (!exceptionType || !exceptionDetail)) return { msg: '请填写异常类型和异常描述' }
    // Only the user's own punches of today are looked at: two workers may punch the same point on
    // one day, one worker may not do so twice.
    const own = onDay(dayText()).filter(({ loginName }) => loginName === user.loginName)
    if (own.some((punch) => punch.checkPoint === checkPoint)) return { msg: '该点位今日已打卡' }
    // Picks the fields one by one, so an id, a name or a time among the parameters doesn't get
    // into the log.
    const record = { checkStatus, checkType, exceptionType, exceptionDetail, sewageSystem, checkPoint }
    const punch = punchOf(user, timeText(), record)
    // Added at the front, since the list is read as newest first and isn't sorted later.
    punches.value.unshift(punch)
    return punch
  }),

  /** Everybody may read his own, a leader everybody's. */
  '/vrek/dailyPerformCheck/list': takes.get(({ user, params }) => {
    const { reportTimeStart: from, reportTimeEnd: to, loginName, checkStatus } = params
    // Somebody who isn't a leader has to name himself. Leaving loginName out means everybody's
    // entries, which only a leader gets.
    if (loginName !== user.loginName && !has(user, 'checkpoint-leader')) throw new Refusal('您没有查看打卡日志的权限')
    if (!from || !to) throw new Refusal('请选择时间区间')
    // Only the first ten characters of the time are compared. With the full text, '2024-05-02
    // 10:03:00' would be greater than the end '2024-05-02', and the last day would be lost.
    const found =
      checkStatus === '缺卡'
        ? missed(from, to)
        : punches.value.filter(
            (punch) =>
              punch.reportTime.slice(0, 10) >= from &&
              punch.reportTime.slice(0, 10) <= to &&
              (!loginName || punch.loginName === loginName) &&
              (!checkStatus || punch.checkStatus === checkStatus),
          )
    return pageOf(found, params)
  }),
}
