import type { DeclarationRow, DeclareChildType, DeclareProcessStep } from '@/net/safeProdService'

const editWindow = 600_000

/** Its author may still change a declaration for ten minutes … */
export function isFresh(row: DeclarationRow, kind: DeclareChildType, now: number) {
  const filedAt = kind === 5 ? row.signTimestamp : row.createTimeStamp
  return Boolean(filedAt) && now - filedAt! < editWindow
}

/** … unless its audit has moved on. */
export const isUntouched = (process: DeclareProcessStep[]) => process.length < 3 && process.at(-1)?.auditStatus === 0
