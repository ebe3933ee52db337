/*
 * Checks how a turn-out is prepared: how the form opens, what a hand-over puts into it and into
 * the record, and how leaders and members are sorted and chosen. The hand-over test follows the
 * data all the way, from the message through handOverQuery and startingForm to turnOutRecord. The
 * list tests compare user ids, so the expected values show order as well as choice.
 */
import { expect, test } from 'vitest'
import type { EcMessage } from '@/net/emergencyService'
import { firstSelection, leaderRows, memberChoice, memberRows } from './people'
import { firstDrawer, isInline, startingForm, turnOutRecord } from './turnOutForm'
import { handOverQuery } from './turnOutQuery'

// A drawer opens by itself only where the form is not in the page; a hand-over also needs a point
// other than 0 and a crew that is no patrol.
test.each([
  ['标准组', {}, false, undefined],
  ['巡防组', {}, true, undefined],
  ['巡防组', { origin: 'taskDispatch', pointId: 3 }, true, undefined],
  ['标准组', { origin: 'taskDispatch', pointId: 3 }, false, 'forced'],
  ['大型组', { origin: 'extraTurnout' }, false, 'open'],
  ['巡防组', { origin: 'dutyHandover', teamType: '标准组', pointId: 3 }, false, 'forced'],
  ['巡防组', { origin: 'dutyHandover', teamType: '巡防组', pointId: 3 }, true, undefined],
  ['标准组', { origin: 'dutyHandover', teamType: '巡防组', pointId: 3 }, false, undefined],
  ['标准组', { origin: 'dutyHandover', teamType: '标准组', pointId: 0 }, false, undefined],
] as const)('%s opened with %o: form in the page %s, drawer %s', (role, query, inline, drawer) => {
  expect([isInline(role, query), firstDrawer(role, query)]).toEqual([inline, drawer])
})

test('a hand-over is sent with the kind and the figures of the crew that is taken over', () => {
  const crew = { persons: 6, mainCars: '甲', otherCars: '乙,丙', videoNo: 'v' }
  const message: EcMessage = {
    type: 'meet',
    msg: '',
    toMeetId: 9,
    positionId: 3,
    teamType: '标准组',
    x: 113,
    y: 23,
    ...crew,
  }
  const query = handOverQuery(message, 70)
  // endPoint puts y before x.
  expect(query).toMatchObject({ endPoint: '23,113', noticeId: 70 })
  // The role's 8 people and its kind 大型组 must give way to the 6 people and the kind 标准组 of the
  // crew.
  const form = startingForm({ teamType: '大型组', personnelCount: 8, carCount: 2, equipCount: 2 }, query)
  expect(turnOutRecord(form, '大型组', query, { videoNo: form.videoNo })).toEqual({
    ...crew,
    ...{ teamType: '标准组', pointId: 3, carCount: 2, equidCount: 2, turnOutType: 'normal', freeTeamUserIds: '[]' },
    ...{ toMeetId: 9, result: '出勤' },
  })
})

test('free leaders come first', () => {
  const leaders = ['出勤中', '空闲中', '休假', '空闲中'].map((state, userId) => ({ userId, name: '', state }))
  // Sorting is stable, so 1 stays before 3, and 0 before 2.
  expect(leaderRows(leaders).map(({ index, userId }) => `${index}:${userId}`)).toEqual(['01:1', '02:3', '03:0', '04:2'])
})

test('members of other crews never count, and own ones who are left out are released', () => {
  const rows = memberRows([
    { userId: 1, name: '', state: '空闲中' },
    { userId: 2, name: '', state: '待出勤' },
    { userId: 3, name: '', state: '出勤中', beChosen: 0 },
    { userId: 4, name: '', state: '出勤中', beChosen: 1 },
    { userId: 5, name: '', state: '休假' },
  ])
  // 休假 is not in the list of states, so its index of -1 puts member 5 first.
  expect(rows.map(({ userId }) => userId)).toEqual([5, 3, 4, 2, 1])
  // Member 2 is stored but dropped as 待出勤; 4 comes in through beChosen.
  expect(firstSelection(rows, [1, 2])).toEqual([4, 1])
  // Member 3 is selected yet greyed, so it does not count; 4 is in the crew but not selected, so
  // it is released.
  expect(memberChoice(rows, [1, 3])).toEqual({ chosen: [1], released: [4] })
})
