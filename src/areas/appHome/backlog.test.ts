/*
 * Checks which rows shownRows yields for given counts, how it rounds them and how far the module
 * cells span.
 */
import { expect, test } from 'vitest'
import { shownRows } from './backlog'
import type { BacklogCounts } from './backlogService'

const keys = (...given: Parameters<typeof shownRows>) => shownRows(...given).map(({ key }) => key)

test.each<[string, BacklogCounts | undefined, string[]]>([
  ['before the counts have come', undefined, []],
  ['to who leads no area', { unitPzRegAuditNum: null }, ['unitRegExpiredNum']],
  ['to who leads one, also without audits', { unitPzRegAuditNum: 0 }, ['unitPzRegAuditNum']],
])('of the two alternative rows one shows: %s', (_, counts, expected) => {
  const alternatives = ['unitRegExpiredNum', 'unitPzRegAuditNum']
  expect(keys(counts, false).filter((key) => alternatives.includes(key))).toEqual(expected)
})

test('a length is told to the centimetre, an unknown count not at all', () => {
  // 45.123456789 becomes 45.12 and 7 stays 7. The null has to stay null, because a 0 would claim
  // that no work is waiting.
  const counts: BacklogCounts = { preSpotLineLength: 45.123456789, designAskNum: 7, fixPreSubmitNum: null }
  const shown = new Map(shownRows(counts, false).map(({ key, count }) => [key, count]))
  expect([...(Object.keys(counts) as (keyof BacklogCounts)[])].map((key) => shown.get(key))).toEqual([45.12, 7, null])
})

test('the cell of a module spans the rows that show', () => {
  const spans = (inHeadOffice: boolean) => shownRows({}, inHeadOffice).flatMap(({ rowspan }) => rowspan ?? [])
  // The first module has five rows, less the audits of an area leader. Head office also loses
  // overdueSitNum, so the fourth span falls from 2 to 1.
  expect(spans(false)).toEqual([4, 2, 2, 2, 1, 2])
  expect(spans(true)).toEqual([4, 2, 2, 1, 1, 2])
})
