/*
 * Checks which page a record opens as for given roles, when an earlier visit calls for a reason,
 * and how opinions and marks are joined into stored text. The cases call the rule functions with
 * plain values and fixed dates, so they share no state.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import type { UnitRegulationRecord } from '../records'
import { opinionOf, pageStateOf, rejectReasons, visitedWithinThreeMonths } from './audit'
import { markText, withMark } from './unitMarks'

// Level 7 lists two roles, and one of them is enough. In the last case report state 2 makes the
// audit level count for nothing.
test.each([
  [2, undefined, ['regulatory-ledger'], 'edit'],
  [-1, '-1', ['regulatory-ledger'], 'edit'],
  [2, undefined, ['regulatory-ledger', 'drainage-unit-view'], 'view'],
  [3, '3', ['regulatory-ledger'], 'view'],
  [3, '7', ['zoom-leader'], 'audit'],
  [3, '6', ['zoom-leader'], 'view'],
  [2, '3', ['zoom-leader'], 'view'],
])('report state %i at level %s is for %j to %s', (reportStstus, auditStatus, roles, state) => {
  const has = (role: string) => roles.includes(role)
  const permission = { edit: has('regulatory-ledger'), readOnly: has('drainage-unit-view') }
  expect(pageStateOf({ reportStstus, auditStatus }, permission, has)).toBe(state)
})

// Three months before 1 June is 1 March, so 2 March falls inside and 28 February outside.
test.each([
  [3, '2026-03-02 10:00:00', true],
  [3, '2026-02-28 10:00:00', false],
  [2, '2026-05-30 10:00:00', false],
])('in June, a record in state %i of %s asks for a reason: %s', (reportStstus, regulationTime, asks) => {
  const record = { reportStstus, regulationTime } as UnitRegulationRecord
  expect(visitedWithinThreeMonths([record], dayjs('2026-06-01'))).toBe(asks)
})

test('an opinion has its reasons in the order of the list, then what was typed', () => {
  const reasons = rejectReasons('检测井')
  // Chosen as fourth, then second, the reasons still come out second, then fourth.
  expect(opinionOf(reasons, [reasons[3]!, reasons[1]!], ' 重测 ')).toBe(
    '单元四人基本信息错误；单元监管信息填报错误；重测',
  )
  expect(opinionOf(reasons, [], '  ')).toBe('')
})

test('the dialog stores known marks in their order; the form changes its one mark and leaves the rest', () => {
  expect(markText(['污水外运', '旧标记', '自建污水处理设施'])).toBe('自建污水处理设施,污水外运')
  expect(withMark('旧标记', '雨水散排', true)).toBe('旧标记,雨水散排')
  expect(withMark('雨水散排,旧标记', '雨水散排', false)).toBe('旧标记')
})
