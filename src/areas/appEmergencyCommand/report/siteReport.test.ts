/*
 * Checks the rules of a site report without a screen: which states a crew may report, whether a
 * begun report still fits the present task, which place it is about, what is missing and what is
 * sent. Most cases build on emptyReport and noPlace or on small literals, so they name only the
 * fields that matter. The tests share no changing state; the one form that is changed belongs to
 * its own test.
 */
import { describe, expect, test } from 'vitest'
import type { LocatedPoint } from '../map/dutyPoints'
import {
  emptyReport,
  isElsewhere,
  noPlace,
  placeFor,
  placeOf,
  reportFault,
  siteReport,
  statesFor,
  taskOf,
  type ReportForm,
} from './siteReport'

// A patrol is held to two states only while it is on its roads and not yet in place; with an empty
// role the same info gives all four usual ones.
test.each([
  ['巡防组', { turnOut: '已出勤未到位', type: '布防道路' }, '无积水 在路上'],
  ['巡防组', { turnOut: '已到位', type: '布防道路' }, '有积水 无积水 已处理 在路上 任务交办'],
  ['巡防组', { turnOut: '已到位', report: '有积水' }, '有积水 已处理 任务交办'],
  ['标准组', { turnOut: '已到位', report: '有积水' }, '有积水 已处理'],
  ['', { turnOut: '已出勤未到位', type: '布防道路' }, '有积水 无积水 已处理 在路上'],
] as const)('%s with %o may report %s', (role, info, states) => expect(statesFor(role, info).join(' ')).toBe(states))

describe('a report that was begun', () => {
  const point: LocatedPoint = { type: '新增风险点', name: '市场', oid: 1, location: [113, 23], x: 113, y: 23 }
  const points = [point, { ...point, oid: 2, y: 24 }]
  // Slightly off the point's y of 23. It must not be taken for oid 2 at y 24, or the first case
  // below would count as another task.
  const atMarket = { turnOut: '已到位', taskName: '市场', x: 113, y: 23.0001 } as const
  const onItsRoads = { turnOut: '已出勤未到位', type: '布防道路', taskName: '道路巡防' } as const
  // All cases pass a move from 3 to 1: a report begun for 3 therefore fits a task at 1, while one
  // begun for 1 does not fit point 2.
  const task = { startId: 7, pointId: 1 }
  test.each([
    ['stays with its point, wherever that has been moved', task, 7, atMarket, false],
    ['is not for the next point of the same name', task, 7, { ...atMarket, y: 24 }, true],
    ['is not for the roads after the point', task, 7, onItsRoads, true],
    ['ends with its warning', task, 8, atMarket, true],
    ['follows the point that the user has chosen in place of its own', { startId: 7, pointId: 3 }, 7, atMarket, false],
    ['stays when nobody knows what it was for', {}, 7, atMarket, false],
    ['stays with a patrol wherever it drives', { startId: 7, pointId: 0 }, 7, onItsRoads, false],
  ] as const)('%s', (_, begunFor, startId, info, isOther) =>
    expect(isElsewhere(begunFor, taskOf(startId, info, points)!, { from: 3, to: 1 })).toBe(isOther),
  )
})

test('a patrol on its roads reports standing water at the point that it has just added, and there alone', () => {
  const onItsRoads = { turnOut: '已出勤未到位', type: '布防道路' } as const
  const addedPoint = { ...noPlace(false), taskName: '市场', locationWkt: 'POINT(113 23)' }
  const form = { ...emptyReport(), addedPoint }
  expect(statesFor('巡防组', onItsRoads, addedPoint)).toContain('有积水')
  expect(placeOf({ ...form, state: '有积水' }, noPlace(false))).toBe(addedPoint)
  // Without an added point the missing place is named before the missing depth.
  expect(reportFault({ ...emptyReport(), state: '有积水' }, noPlace(false), 1)).toBe('请选择要上报的任务地点')
  expect(placeOf({ ...form, state: '无积水' }, noPlace(false))).toEqual(noPlace(false))
})

test('what is missing of standing water is asked for in the order of the form', () => {
  const form = emptyReport()
  const answers: [string, Partial<ReportForm>][] = [
    ['请选择状态', { state: '有积水' }],
    ['请选择或输入水深', { waterHeight: '12' }],
    ['请输入积水长度', { waterLength: '3' }],
    ['请输入积水宽度', { waterWidth: '2', otherReason: '  ' }],
    ['请选择或输入积水原因', { otherReason: '施工' }],
    ['请选择或输入处理措施', { handle: ['泵排'] }],
    ['请选择交通情况', { traff: '拥堵' }],
    ['至少需要上传1张图片', {}],
  ]
  for (const [fault, answer] of answers) {
    // The fault is checked before its answer goes in, and the answers pile up in one form. A
    // reason of two blanks is trimmed away and still counts as missing.
    expect(reportFault(form, noPlace(), 0)).toBe(fault)
    Object.assign(form, answer)
  }
  expect(reportFault(form, noPlace(), 1)).toBeUndefined()
})

test('a road that a patrol has named goes with "无积水"; on the way the address stands in its place', () => {
  const place = {
    hasTask: false,
    taskName: '辅路',
    district: '天河区',
    unit: '中区',
    locationWkt: 'POINT(1 2)',
    isNewRoad: true,
  }
  const report = (state: ReportForm['state']) => siteReport({ ...emptyReport(), state }, place, '泰城路160号')
  expect(report('无积水')).toMatchObject({
    roadName: '辅路',
    type: 'new',
    district: '天河区',
    locationWkt: 'POINT(1 2)',
  })
  // Two roadName entries are spread into this report, and the address wins because it comes later.
  expect(report('在路上').roadName).toBe('泰城路160号')
  expect(report('在路上')).not.toHaveProperty('type')
})

test('a task without coordinates has no location, rather than one of "undefined"', () => {
  const points = [{ oid: 1, name: '市场', district: '天河区', x: 113, y: 23 }]
  const place = (taskName: string) => placeFor({ teamType: '标准组', points }, { turnOut: '已到位', taskName })
  // The crew's own point 市场 lends its coordinates; 别处 matches none and the info has none either,
  // which leaves an empty text.
  expect([place('市场').locationWkt, place('别处').locationWkt]).toEqual(['POINT(113 23)', ''])
})
