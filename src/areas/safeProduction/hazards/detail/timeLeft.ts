/*
 * Works out how many seconds remain until a hazard's deadline and splits such a number into days,
 * hours, minutes and seconds. `timeLeftOf` never answers a negative number, which `timeParts`
 * relies on.
 */
import type { RiskDetail } from '@/net/safeProdService'
import { parseTime } from '../../listing'

export interface TimeLeft {
  seconds: number
  running: boolean
  /** Less than a day was left when the report was loaded. */
  urgent: boolean
}

const day = 86_400

export function timeLeftOf({ riskEliminateReport: report, nowTime, endTime }: RiskDetail): TimeLeft {
  const start = report.reformedTime ? parseTime(report.reformedTime) : nowTime
  // Written as a negation so that a missing or unparsable time, which compares as false, also ends
  // at zero.
  if (!(start > 0 && endTime > start)) return { seconds: 0, running: false, urgent: false }
  const seconds = Math.floor((endTime - start) / 1000)
  const running = Number(report.disposeStatus) !== 2
  // A clock that stands is not urgent, however little was left.
  return { seconds, running, urgent: running && seconds < day }
}

export const timeParts = (seconds: number) => [
  { amount: Math.floor(seconds / day), unit: '天' },
  { amount: Math.floor(seconds / 3600) % 24, unit: '小时' },
  { amount: Math.floor(seconds / 60) % 60, unit: '分' },
  { amount: seconds % 60, unit: '秒' },
]
