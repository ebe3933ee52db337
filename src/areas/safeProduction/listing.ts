import dayjs from 'dayjs'
import type { FormRow } from '@/components/form/formRows'
import type { Id } from '@/net/serviceTable'

/* What the lists of safe production have in common. */

/** A list that stays as it was left, unless it is told to start afresh. */
export interface KeptList {
  params?: { shouldReload?: boolean }
}

const lastYear = () => dayjs().subtract(1, 'year').format('YYYY-01-01')

/** The first and the last day of a filter. Either may stay empty. */
export const periodRows = <F extends object>(
  label: string,
  start: keyof F & string,
  end: keyof F & string,
): FormRow<F>[] => [
  {
    label,
    as: 'date',
    field: start,
    placeholder: '请选择开始时间',
    earliest: lastYear,
    latest: (filters) => String(filters[end]) || undefined,
  },
  {
    label: '至',
    as: 'date',
    field: end,
    placeholder: '请选择结束时间',
    earliest: (filters) => String(filters[start]) || lastYear(),
  },
]

/** Several chosen numbers as the server takes them, whatever the order of the taps. */
export const ascending = (codes: readonly (number | string)[]) =>
  codes
    .map(Number)
    .sort((a, b) => a - b)
    .join()

/** Milliseconds of "YYYY-MM-DD HH:mm:ss", which the `Date` of an iPhone's web view refuses. 0 for what is no time. */
export const parseTime = (time?: string | number) => (time && dayjs(time).valueOf()) || 0

/** The number on a card: six digits, the last ones of a longer id. */
export const sixDigits = (id: Id) => `000000${id}`.slice(-6)

/** The server hands over the rows of a page in any order. Pages are not merged with each other. */
export function newestOnTop<T, P extends object>(page: (P & { records?: T[] }) | undefined, field: keyof T) {
  const timeOf = (record: T) => parseTime(record[field] as string | number)
  return { ...page, records: [...(page?.records ?? [])].sort((one, other) => timeOf(other) - timeOf(one)) }
}
