/*
 * Describes the tabs of a check-in log as plain data. Each tab has a title, a check status and its
 * columns, and a column pairs a label with a function that takes its text from a stored log. The
 * columns are defined once and shared, so a change to one shows in each tab that lists it.
 */
import type { MonitorCheckLog, StoredCheckLog } from '@/net/monitorStatService'

/** "2026-05-01 08:30:00" as time of day above the day. Who has not checked in has none. */
const timeOf = ({ reportTime = '' }: StoredCheckLog) => `${reportTime.slice(11)}\n${reportTime.slice(0, 10)}`.trim()

const reporter = { label: '上报人', text: (log: StoredCheckLog) => log.repoertUserName }
const point = [
  { label: '打卡类型', text: (log: StoredCheckLog) => log.checkType },
  { label: '打卡点', text: (log: StoredCheckLog) => log.checkPoint },
]
const exception = [
  { label: '异常类型', text: (log: StoredCheckLog) => log.exceptionType },
  { label: '异常详情', text: (log: StoredCheckLog) => log.exceptionDetail },
]
/**
 * "2026-05-01 08:30:00" becomes "08:30:00", a line break and "2026-05-01". Without a time only the
 * break is left, and trimming makes that an empty text.
 */
const time = { label: '上报时间', text: timeOf }

type Tab = { title: string; checkStatus: NonNullable<MonitorCheckLog['checkStatus']>; columns: (typeof reporter)[] }

/**
 * Type and detail stand only under 异常, since `recordOf` leaves both empty for a result of 正常.
 */
export const logTabs: Tab[] = [
  { title: '异常点', checkStatus: '异常', columns: [reporter, ...point, ...exception, time] },
  { title: '正常点', checkStatus: '正常', columns: [reporter, ...point, time] },
  { title: '缺卡点', checkStatus: '缺卡', columns: point },
]
