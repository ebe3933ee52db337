/*
 * Converts between the server's status codes and the ledger's chips, each of which may gather
 * several codes. Counts go from codes to chips by way of the status names, and ticked chips go
 * back to codes for the query.
 */
import type { RiskCounts } from '@/net/safeProdService'
import { ledgerGroups, statusNames } from '../vocabulary'

/**
 * Counts may be text or missing; anything that is not a number becomes 0 and cannot spoil a sum.
 */
const countOf = (counts: RiskCounts, name: keyof RiskCounts) => Number(counts[name]) || 0

export const chipsOf = (counts: RiskCounts) =>
  ledgerGroups.map((group) => ({
    ...group,
    count: group.codes.reduce((sum, code) => sum + countOf(counts, statusNames[code]!), 0),
  }))

/**
 * Read from the server's own entry and not added up from the chips.
 */
export const totalOf = (counts: RiskCounts) => countOf(counts, '总数')

/** `riskStatus` for the chips that are on, given by their names. */
export const statusOfChips = (names: string[]) =>
  ledgerGroups
    .filter(({ name }) => names.includes(name))
    .flatMap(({ codes }) => codes)
    .sort()
    .join()

export const groupOf = (status: number) => ledgerGroups.find(({ codes }) => codes.includes(Number(status)))
