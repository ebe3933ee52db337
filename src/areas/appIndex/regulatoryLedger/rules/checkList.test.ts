/*
 * Checks which dictionary entries make up the check list of a version and status, which defaults a
 * new record starts with, and how switches and counts decide what is shown. The first tests use
 * small dictionaries of their own, the later ones open a record through the helpers. Answers
 * change that record, so the order of the `answer` calls matters.
 */
import { expect, test } from 'vitest'
import type { UnitDict } from '../records'
import { buildCheckList, groupsOf, judgeVisible } from './checkList'
import { answer, item, open } from './recordForTests'
import { profiles } from './versions'

const entry = (id: number, viewType: number | string, version?: string) => ({
  id,
  dictName: `项${id}`,
  viewType,
  version,
})
const ids = (items: { id: number }[] = []) => items.map(({ id }) => id)

test.each([
  [1, '已达标', [1]],
  [2, '已达标', [2, 3]],
  [2, '未达标', [2, 4]],
  [2, '待定', []],
] as const)('version %i asks a unit that is %s for %j', (version, status, expected) => {
  // Entry 1 has no version and counts as version 1. An unknown status gets nothing, not even entry
  // 2, which is for every unit.
  const dict: UnitDict = { chartSituation: [entry(1, 1), entry(2, '1', '2'), entry(3, 2, '2'), entry(4, 3, '2')] }
  expect(ids(buildCheckList(dict, profiles[version], status, true).chartSituation)).toEqual(expected)
})

test('known advice comes in its fixed order, before the rest', () => {
  const dict: UnitDict = { regulationAdvice: [5, 70, 90, 4, 75].map((id) => entry(id, 1, '2')) }
  // 5 stays before 4 because unknown advice keeps the order of the dictionary.
  expect(ids(buildCheckList(dict, profiles[2], '已达标', true).regulationAdvice)).toEqual([75, 90, 70, 5, 4])
})

test('only a new record has defaults, except in version 1', () => {
  expect([2480, 2483, 2488, 2660].map((id) => item(open(5), id).checked)).toEqual([true, true, true, false])
  expect(item(open(5, {}, {}), 2480).checked).toBe(false)
  expect([item(open(2), 45).checked, item(open(2), 49).value, item(open(2), 71).disabled]).toEqual([true, '0', true])
  expect(item(open(1, {}, {}), 3).checked).toBe(true)
  expect(item(open(1), 5).childLabel).toBe('雨污错混接')
  expect(item(open(3), 98).label).toBe('不一致理由')
})

test('the storage questions stand beside their switch, and show with it', () => {
  // This record is dropped. The next one must still have the questions in place, so building one
  // list may not disturb another.
  open(5)
  const log = open(5)
  expect(ids(log.sections.ysFacilityCheck)).toEqual([2710, 2712, 2716])
  expect(ids(item(log, 2710).optionList)).toEqual([2711])
  const shown = () => [2712, 2624].map((id) => judgeVisible(log, item(log, id)))
  // The two items work in opposite ways: 2712 appears once 2710 is on, 2624 disappears once 2620
  // is on.
  expect(shown()).toEqual([false, true])
  answer(log, 2710, true)
  answer(log, 2620, true)
  expect(shown()).toEqual([true, false])
})

test('a group that a lower count has dropped comes back with its answers', () => {
  const log = open(5)
  answer(log, 2661, '2')
  // Places count from 0, so this text belongs to the second one.
  answer(log, 2662, '北门', 1)
  answer(log, 2661, '1')
  answer(log, 2661, '2')
  expect([0, 1].map((group) => item(log, 2662, group).value)).toEqual(['', '北门'])
})

// Drawing is more lenient than submitting: 2.5 is rounded up to 3 groups here, though `checkData`
// refuses it as a count.
test.each([
  ['-1', 0],
  ['abc', 0],
  ['2.5', 3],
  ['100000', 200],
])('a count of %s gives %i groups', (count, groups) => {
  const log = open(5)
  answer(log, 2661, count)
  expect(groupsOf(item(log, 2661))).toHaveLength(groups)
})
