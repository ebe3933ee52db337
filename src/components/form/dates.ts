import dayjs from 'dayjs'

/** How each kind of picker writes its value. Texts of one kind sort as their times do. */
export const dateFormats = {
  year: 'YYYY',
  month: 'YYYY-MM',
  date: 'YYYY-MM-DD',
  datetime: 'YYYY-MM-DD HH:mm',
  second: 'YYYY-MM-DD HH:mm:ss',
  time: 'HH:mm',
} as const

export type DateKind = keyof typeof dateFormats

export interface DateLimits {
  /** Written like the value; longer or shorter will do. */
  earliest?: string
  latest?: string
}

/** Says what is wrong with a range, if anything. */
export type RangeCheck = (start: string, end: string) => string | undefined

/** For a range that needs both its ends. */
export const rangeProblem: RangeCheck = (start, end) => {
  if (!start || !end) return '请选择时间区间'
  return start > end ? '开始时间不能小于结束时间' : undefined
}

/** A server's time, which may be more exact, as this kind of picker writes it. */
export const cutDate = (text: string | null | undefined, kind: DateKind) =>
  (text ?? '').replace('T', ' ').slice(0, dateFormats[kind].length)

export const nowAs = (kind: DateKind) => dayjs().format(dateFormats[kind])

const firstMoment = '0000-01-01 00:00:00'
const lastMoment = '9999-12-31 23:59:59'
const fillUp = (text: string, filler: string, kind: DateKind) => cutDate(text + filler.slice(text.length), kind)

/** Whether the text is a time that exists, written in this kind's way. */
export function isDate(text: string, kind: DateKind) {
  const whole = kind === 'time' ? `2000-01-01 ${text}:00` : fillUp(text, firstMoment, 'second')
  return text.length === dateFormats[kind].length && dayjs(whole).format(dateFormats.second) === whole
}

/** Whether a year, month, day or minute lies wholly outside the limits. */
export function isBeyond(text: string, { earliest, latest }: DateLimits) {
  const before = earliest && text < earliest.slice(0, text.length)
  return Boolean(before || (latest && text.slice(0, latest.length) > latest.slice(0, text.length)))
}

/** The nearest value inside the limits. */
export function withinLimits(text: string, kind: DateKind, { earliest, latest }: DateLimits) {
  if (isBeyond(text, { earliest })) return fillUp(earliest!, firstMoment, kind)
  if (!isBeyond(text, { latest })) return text
  const end = latest!.length === 7 ? dayjs(latest).endOf('month').format(dateFormats.date) : latest!
  return fillUp(end, lastMoment, kind)
}

/** The days of a month ("2026-12") in weeks from Monday; '' stands before the first. */
export function daysOf(month: string): string[] {
  const first = dayjs(`${month}-01`)
  const days = Array.from({ length: first.daysInMonth() }, (_, at) => first.add(at, 'day').format(dateFormats.date))
  return [...Array<string>((first.day() + 6) % 7).fill(''), ...days]
}

export const twoDigits = (number: number) => String(number).padStart(2, '0')
