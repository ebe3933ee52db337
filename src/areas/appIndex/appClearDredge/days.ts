import dayjs from 'dayjs'

/** "YYYY-MM-DD" of a time in any form; empty when there is none. */
export function dayOf(time?: string | number | null) {
  const day = dayjs(time || NaN)
  return day.isValid() ? day.format('YYYY-MM-DD') : ''
}

/** There are no older records. */
export const firstDay = '2021-01-01'

/** Asks for all records of some days. Nobody has to wait for his place for that. */
export const onDays = (startTime: string, endTime = startTime) =>
  ({ startTime, endTime, pageNumber: 1, pageSize: 99, x: '', y: '' }) as const
