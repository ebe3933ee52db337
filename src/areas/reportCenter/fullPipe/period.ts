/*
 * Turns the chosen days, months or years into the period to ask for, with its wording. Dates stay
 * text in the form YYYY-MM-DD, which sorts by time, so an end such as "2021-04-31" can be compared
 * without being parsed.
 */
import dayjs from 'dayjs'
import type { Settings } from './settings'

export interface Period {
  start: string
  /** The server takes day 31 in every month. */
  end: string
  /** Whether the server's monthly means cover it. */
  isHistory: boolean
  /** It reaches back to the time when the self-maintained gauges still counted. */
  isBeforeCutOver: boolean
  text: string
}

const cutOver = '2021-09-01'

export function periodOf({ queryType, timeRangeItem, timeRange1, timeRange2 }: Settings, today = dayjs()): Period {
  const span = (start: string, end: string, isHistory: boolean, text: string) => ({
    ...{ start, end, isHistory, text },
    isBeforeCutOver: start < cutOver || end < cutOver,
  })
  const worded = (ends: string[], format: string) => ends.map((end) => dayjs(end).format(format)).join('至')
  if (queryType === '1') return span(...timeRangeItem, false, worded(timeRangeItem, 'YYYY年MM月DD日'))

  const months = [timeRange1, timeRange2]
  if (queryType === '2') {
    const [start, end] = [`${timeRange1}-01`, `${timeRange2}-31`]
    const isOver = [start, end].every((day) => day < today.format('YYYY-MM-DD'))
    return span(start, end, isOver, worded(months, 'YYYY年MM月'))
  }

  const endYear = timeRange2.slice(0, 4)
  // The running year ends with the month before this one: in July 2026 the end is "2026-06-31" and
  // the text says 1~06月. Other years run to December.
  const lastMonth = Number(endYear) === today.year() ? today.subtract(1, 'month').format('YYYY-MM') : `${endYear}-12`
  const text = `${worded(months, 'YYYY年')}(1~${lastMonth.slice(5)}月)`
  return span(`${timeRange1.slice(0, 4)}-01-01`, `${lastMonth}-31`, true, text)
}
