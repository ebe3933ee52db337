/*
 * Checks how push records become slides, lines of text and targets.
 */
import { expect, test } from 'vitest'
import { infoText, slidesOf, targetOf } from './strip'

const record = (
  pushType: number,
  pushContent = JSON.stringify({ infoName: '猎德', pushContent: '请知悉', infoId: 8 }),
) => ({
  id: 7,
  pushType,
  pushTitle: '标题',
  pushTime: '',
  pushContent,
  hasRead: 0 as const,
})
const message = (pushType: number) => slidesOf([record(pushType)])[0]![0]!

// 25 records are cut to 20, which makes six full slides and one of two.
test('at most twenty messages roll, three at a time', () => {
  expect(slidesOf(Array(25).fill(record(2))).map((slide) => slide.length)).toEqual([3, 3, 3, 3, 3, 3, 2])
})

// Type 2 shows `infoName` and type 14 the notice; the broken record between them gives an empty
// line.
test('a message that does not parse keeps its line and spoils no other', () => {
  expect(slidesOf([record(2), record(2, '{"infoN'), record(14)])[0]!.map(infoText)).toEqual(['猎德', '', '请知悉'])
})

test('a line opens its screen in the name of the home', () => {
  expect(targetOf(message(14))).toEqual({
    screen: 'projectDetail',
    query: { from: 'homePage', data: { infoId: 8, mesId: 7, hasRead: 0 } },
  })
  // The data for type 19 has no `mesId`, so no `hasRead` is added.
  expect(targetOf(message(19))).toEqual({ screen: 'onlineStudy', query: { from: 'homePage', data: {} } })
  expect(targetOf(message(33))).toBeUndefined()
})
