import dayjs from 'dayjs'
import type { ReceiveLogEntry } from '@/net/receiveLogService'
import type { Id } from '@/net/serviceTable'

const numberOf = (value?: Id | null) => Number.parseFloat(String(value))

/** With so many decimals; "-" for what is no number. */
export const fixed = (value: Id | undefined, decimals: number) =>
  Number.isFinite(numberOf(value)) ? numberOf(value).toFixed(decimals) : '-'

/** A fraction as a whole percentage. */
export function percentage(fraction?: Id | null) {
  // 0.285 * 100 is a little less than 28.5.
  const hundredths = Number((numberOf(fraction) * 100).toFixed(6))
  return Number.isFinite(hundredths) ? `${Math.round(hundredths)}%` : '-'
}

/** The green of a zone deepens with the share, in per cent, that it has received. */
export function zoneColour(receivedRate: Id): string {
  const share = numberOf(receivedRate) / 100
  if (!share) return '#eaeaea'
  const opacity = share <= 0.1 ? 0.15 : share <= 0.2 ? 0.25 : Math.max(share, 0.3)
  return `rgba(68, 204, 0, ${opacity})`
}

export interface ReceptionDay {
  date: string
  /** Metres. */
  len: number
  log: ReceiveLogEntry[]
}

/** Neighbours of one day form a group. Without entries there is one empty group. */
export function receptionDays(entries: ReceiveLogEntry[]): ReceptionDay[] {
  const days: ReceptionDay[] = []
  for (const entry of entries) {
    const date = entry.receiveTime.slice(0, 10)
    if (days.at(-1)?.date !== date) days.push({ date, len: 0, log: [] })
    const day = days.at(-1)!
    day.len += numberOf(entry.length) || 0
    day.log.push(entry)
  }
  return days.length ? days : [{ date: '', len: 0, log: [] }]
}

/** The count is left out while it is not known. */
export const approvalQuestion = (day: string, count?: number) =>
  `${dayjs(day).format('YYYY年M月D日')}${count ?? ''}条运行图操作是否通过审批？`
