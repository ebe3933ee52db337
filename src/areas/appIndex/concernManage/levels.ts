import dayjs from 'dayjs'
import { twoDigits } from '@/components/form/dates'

/** A day in steps of five minutes. */
export const slots = Array.from(
  { length: 288 },
  (_, at) => `${twoDigits(Math.floor(at / 12))}:${twoDigits((at % 12) * 5)}`,
)

/** Parsing is most of the work for a day of readings, and the server's usual form needs none. */
const minuteOf = (time: string | number = '') =>
  /^\d{4}-\d\d-\d\d \d\d:\d\d(:\d\d)?$/.test(String(time))
    ? String(time).slice(0, 16)
    : dayjs(time).format('YYYY-MM-DD HH:mm')

/** The first reading of each slot. Readings between the slots are not shown, and a slot without one stays a gap. */
export function valuesBySlot<V>(readings: { deviceUpdateTime?: string | number; value?: V }[], day: string) {
  const byMinute = new Map<string, V | undefined>()
  for (const { deviceUpdateTime, value } of readings) {
    const minute = minuteOf(deviceUpdateTime)
    if (!byMinute.has(minute)) byMinute.set(minute, value)
  }
  return slots.map((slot) => byMinute.get(`${day} ${slot}`))
}
