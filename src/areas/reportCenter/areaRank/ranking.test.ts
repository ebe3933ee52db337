/*
 * Checks the month search, the grouping of areas and the number format on plain rows and mocked
 * fetchers.
 */
import { expect, test, vi } from 'vitest'
import { areasOf, formatNum, latestRanking, overviewOf } from './ranking'

test('the search steps back to February 2020 at most, and stops at a failure', async () => {
  const empty = vi.fn(async () => [])
  expect(await latestRanking('2020-04', empty)).toEqual({ month: '2020-02', rows: [] })
  // April, March and February 2020 are asked, and the last is returned although it is empty.
  expect(empty).toHaveBeenCalledTimes(3)

  const failing = vi.fn().mockResolvedValueOnce([]).mockRejectedValue(new Error('down'))
  await expect(latestRanking('2026-01', failing)).rejects.toThrow('down')
  expect(failing.mock.calls).toEqual([['2026-01'], ['2025-12']])
})

test('an area counts for the first direction that its name holds', () => {
  const areas = areasOf([
    { district: '中区片区1', rank: 1, rankChange: '1', scoreChange: '0' },
    { district: '北区东片', rank: 2, rankChange: '-1', scoreChange: '1' },
    { district: '机场', rank: 3 },
  ])
  expect(areas[0]!.districtSplit).toBe('中区 片区1')
  // "北区东片" goes to the east because 东 comes before 北 in the list of branches, and "机场" holds no
  // direction, so it joins no group.
  expect(overviewOf(areas)).toMatchObject([
    { label: '中区分公司', areaCount: 1, rankUpCount: 1, scoreUpCount: 0 },
    { label: '东区分公司', rankDownCount: 1, scoreUpCount: 1 },
  ])
})

test('concentrations', () => {
  expect([0, 'NaN', null, 1.5, '12.34', 123.6, -20].map(formatNum)).toEqual([
    '-',
    '-',
    '-',
    '1.50',
    '12.3',
    '124',
    '-20.00',
  ])
})
