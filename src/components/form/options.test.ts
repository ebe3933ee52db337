/*
 * Checks how stored codes find their options, for reading labels, locating paths and toggling
 * choices. Codes are compared as text, so "2" finds 2.
 */
import { expect, test } from 'vitest'
import { isChosen, labelOf, pathTo, toggled } from './options'

/**
 * Code 2 is both a group and a member of the other group; the lookup prefers the entry without
 * children.
 */
const people = [
  { code: 1, label: '一分公司', children: [{ code: 2, label: '陈静' }] },
  { code: 2, label: '二分公司', children: [{ code: 0, label: '周强' }] },
]

test.each([
  ['2', '陈静'],
  [0, '周强'],
  [[2, 0], '陈静、周强'],
  [1, '一分公司'],
  ['', ''],
  [null, ''],
])('%j reads "%s"', (chosen, text) => expect(labelOf(people, chosen)).toBe(text))

// A code that is not offered reads itself if it contains Han characters or the options are plain
// texts; risk_level_2 with no options meets neither condition.
test.each([
  [people, 7, ''],
  [people, [2, 7], '陈静'],
  [[], 'risk_level_2', ''],
  [[], '东区分公司', '东区分公司'],
  [['DN300', 'DN500'], 'DN800', 'DN800'],
])('of %j, the code %j that is not offered reads "%s"', (options, chosen, text) =>
  expect(labelOf(options, chosen)).toBe(text),
)

test('a code that a group and a member share means the member', () => {
  expect(pathTo(people, 2).map(({ label }) => label)).toEqual(['一分公司', '陈静'])
})

test('"all" is chosen while nothing else is, and 0 is not nothing', () => {
  expect([undefined, '', [], 0].map((chosen) => isChosen(chosen, ''))).toEqual([true, true, true, false])
  expect(isChosen('', 0)).toBe(false)
  expect(toggled([1, 2], '')).toEqual([])
})

test('toggling finds a code that the server sent as text', () => {
  expect(toggled(['1', '2'], 1)).toEqual(['2'])
  expect(toggled(null, 1)).toEqual([1])
})
