/*
 * Pins down the plain functions behind online study: sorting materials, wording durations and
 * scopes, building rank rows, judging contests, and searching the help topics. They run on small
 * literals, partly cast to the service types, without a server or a component. Several cases give
 * a number as a string, since the code has to read both alike.
 */
import { expect, test } from 'vitest'
import type { ContestGroup, SpecialRankList, StudyItem } from '@/net/safeProdService'
import { afterTap, contestRefusal, isReviewable, reviewOf } from './exams/questions'
import { ownRows, shortNameOf } from './ranking/ranks'
import { durationText, materialsIn, viewerFor } from './study/materials'
import { helpGroups } from './videos/helpTopics'
import { resultsAfter } from './videos/shelf'

test('each item stands in one list, and is found by its body too', () => {
  // Item 1 is news by its `studyType`, although its `dataType` would fit `gzzd`, and matches by
  // its body. Item 2 is `gzzd` by position 1. Types 7 and null fit no position, so not even `qt`
  // takes items 3 and 4.
  const items = [
    { id: 1, studyType: '0', dataType: 1, studyTitle: '汛期', studyContent: '<p>通风</p>' },
    { id: 2, studyType: 2, dataType: '1', studyTitle: '通风', studyContent: null },
    { id: 3, studyType: 2, dataType: 7, studyTitle: '通风' },
    { id: 4, studyType: 2, dataType: null, studyTitle: '通风' },
  ] as unknown as StudyItem[]
  const found = (['xwzx', 'sp', 'wjgg', 'gzzd', 'qt'] as const).map((list) =>
    materialsIn(list, items, '通风').map(({ id }) => id),
  )
  expect(found).toEqual([[1], [], [], [2], []])
  expect(materialsIn('xwzx', items, '台风')).toEqual([])
})

// There is no unit above minutes, so an hour reads as 60 of them.
test('seconds read as minutes and seconds', () => {
  expect([125, 59, 3600].map(durationText)).toEqual(['2分5秒', '0分59秒', '60分0秒'])
})

test.each([
  ['pdf', 'pdf'],
  ['tif', 'picture'],
  ['PDF', 'download'],
  ['jpeg', 'download'],
])('an attachment ending in %s opens as %s', (fileExt, viewer) => expect(viewerFor({ fileExt })).toBe(viewer))

// The third name contains 公司 but neither 分公司 nor 中心, so it falls to the head office just as null
// does.
test('a scope is called by its branch, or else the head office', () => {
  expect(['东区分公司', '维管中心', '公司本部', null].map(shortNameOf)).toEqual(['东区', '维管', '本部', '本部'])
})

// Only a grade with a decimal point becomes a string of two decimals; 85 stays a number. Rank 0,
// as number or string, means no place and gives no row.
test.each([
  [{ userRank: 4, answerGrade: 7.5 }, ['7.50']],
  [{ userRank: 4, answerGrade: 200 / 3 }, ['66.67']],
  [{ userRank: 4, answerGrade: 85 }, [85]],
  [{ userRank: 0, answerGrade: 85 }, []],
  [{ userRank: '0', answerGrade: 85 }, []],
])('the own average %j reads %j', (selfAvgRank, values) => {
  const ranks = { userName: '李伟', selfAvgRank } as SpecialRankList
  expect(ownRows(ranks, 'avgTopRank').map(({ value }) => value)).toEqual(values)
  expect(ownRows(ranks, 'oneceTopRank')).toEqual([])
})

// The status is looked at before `isAnswer`, so the second contest is refused as ended although it
// is open. A review needs both status 3 and a grade other than "-".
test.each([
  [3, false, 80, true, '竞赛已结束，暂不可答题'],
  [3, true, '-', false, '竞赛已结束，暂不可答题'],
  [2, false, 80, false, '答题次数已用完，暂不可答题'],
  [2, true, '-', false, undefined],
])('a contest in status %i, open %s, grade %s', (contestStatus, isAnswer, answerGrade, reviewable, refusal) => {
  const contest = { contestStatus, isAnswer, answerGrade } as ContestGroup
  expect([isReviewable(contest), contestRefusal(contest)]).toEqual([reviewable, refusal])
})

// The digits of "[12, 2]" give the ids 12 and 2. Here ids above 10 are correct, so 12 is right, 2
// is wrong, and the unchosen 21 still counts in "B,D".
test('a review marks what was chosen, and does not take id 1 for a part of 12', () => {
  const optionList = [1, 12, 2, 21].map((id) => ({ id, opttionContent: '通风', isCorrect: id > 10 }))
  const { options, correct } = reviewOf({ optionList, answerSelectOption: '[12, 2]' })
  expect(options.map(({ mark }) => mark)).toEqual([undefined, 'right', 'wrong', undefined])
  expect([options[1]!.text, correct]).toEqual(['B: 通风', 'B,D'])
})

test('a tap replaces a single choice and toggles one of several', () => {
  expect([afterTap([1], 2, false), afterTap([1], 2, true), afterTap([1, 2], 1, true)]).toEqual([[2], [1, 2], [2]])
})

// Undefined means that the groups stay on show, while an empty array means results without a hit.
// Only a search that follows earlier results gives the latter, and an empty keyword leads back to
// the groups.
test('a search without hits leaves the group, but empties earlier results', () => {
  const orders = resultsAfter('工单', helpGroups)
  expect(orders).toHaveLength(3)
  expect(resultsAfter('台风', helpGroups)).toBeUndefined()
  expect(resultsAfter('台风', helpGroups, orders)).toEqual([])
  expect(resultsAfter('', helpGroups, orders)).toBeUndefined()
})
