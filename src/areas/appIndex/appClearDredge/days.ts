import dayjs from 'dayjs'

/** "YYYY-MM-DD" of a time in any form; empty when there is none. */
export function dayOf(time?: string | number | null) {
  const day = dayjs(time || NaN)
  return day.isValid() ? day.format('YYYY-MM-DD') : ''
}
