/*
 * Works out percentages and turns records on their side for the audit tables.
 */
import { numberOf, sumOf } from '@/components/figures'
import type { Column } from '@/components/lists/tableColumns'
import type { FlatRecord } from '@/net/monitorStat/units'
import { rounded } from './statFilter'

/**
 * 7 of 9 gives 77.8. A whole that is missing or 0 gives 0, so nothing is divided by zero.
 */
export const shareOf = (part: unknown, whole: unknown) =>
  numberOf(whole) ? (rounded((numberOf(part) ?? 0) / Number(whole), 100) ?? 0) : 0

/** Each record becomes a column, and each field of the first one a row. */
export const transposed = (heads: readonly string[], records?: FlatRecord[] | null) => ({
  rows: Object.keys(records?.[0] ?? {}),
  columns: [
    { label: '', text: (field) => field },
    ...heads.map((label, at): Column<string> => {
      // Heads and records are matched by position; a head without a record gets empty cells and no
      // sum.
      const record = records?.[at]
      return { label, text: (field) => record?.[field], sum: () => record && sumOf(Object.values(record)) }
    }),
  ] satisfies Column<string>[],
})
