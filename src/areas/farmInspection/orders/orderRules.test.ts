/*
 * Pins down the rules for orders: which actions a list offers, who may handle an order, whether it
 * has moved on, and whom it went to. Most cases are tables whose values also fill the test's
 * title. The rules are pure functions, so the tests need no store or service.
 */
import { expect, test } from 'vitest'
import type { FarmProblemDetail } from '../types'
import { actionsOf, dispatchOf, groupsFor, hasMovedOn, mayHandle } from './orderRules'

const all = { dispatch: true, audit: true }

// The last two rows leave the task out: then `toBeApprove` alone decides between the audit and the
// dispatch.
test.each([
  ['镇街交办', false, '待处理', all, ['回退', '问题交办']],
  ['镇街交办', false, '待处理', { ...all, dispatch: false }, []],
  ['镇街交办', false, '问题列表', all, []],
  ['处理上报', true, '待处理', all, []],
  ['问题复核', true, '待处理', all, ['审核']],
  ['问题复核', false, '待处理', all, []],
  ['问题复核', true, '待处理', { ...all, audit: false }, []],
  [undefined, true, '待处理', all, ['审核']],
  [undefined, false, '待处理', all, ['回退', '问题交办']],
] as const)('at %s (to approve: %s) in %s with %o: %o', (currentTask, toBeApprove, list, rights, actions) => {
  expect(actionsOf({ currentTask, toBeApprove }, list, rights)).toEqual(actions)
})

/**
 * The two sources of the next handler hold different names, so a test can tell which of them
 * `dispatchOf` has read.
 */
const order = (taskName: string, noDispatchAndHandle = false, finished = false): FarmProblemDetail => ({
  workFlow: { currentTask: { taskName, finished } },
  problemHandleImport: { noDispatchAndHandle, handleDispatchData: { nextHandleUnit: '清疏班' } },
  dispatchData: { nextHandleUserName: '谷建华' },
})

test.each([
  ['处理上报', false, '待处理', true],
  ['处理上报', false, '处理中', false],
  ['镇街交办', false, '待处理', false],
  ['镇街交办', true, '待处理', true],
  ['问题复核', true, '待处理', false],
] as const)('at %s (without dispatch: %s) from %s it may be handled: %s', (task, direct, from, may) => {
  expect(mayHandle(order(task, direct), from)).toBe(may)
})

// A missing name on either side is no change, but a finished task counts as moved on even under
// the same name.
test.each([
  ['镇街交办', { taskName: '镇街交办', finished: false }, false],
  ['镇街交办', { taskName: '处理上报', finished: false }, true],
  ['镇街交办', { taskName: '镇街交办', finished: true }, true],
  ['镇街交办', { taskName: null, finished: null }, false],
  ['镇街交办', undefined, false],
  [undefined, { taskName: '镇街交办', finished: false }, false],
  [undefined, { taskName: '镇街交办', finished: true }, true],
])('an order listed at %s whose task is %o has moved on: %s', (listed, currentTask, hasMoved) => {
  const detail = { workFlow: { currentTask } } as FarmProblemDetail
  expect(hasMovedOn({ currentTask: listed }, detail)).toBe(hasMoved)
})

test('the next handler is a person, during the audit a unit, and afterwards not told', () => {
  const orders = [order('处理上报'), order('问题复核'), order('问题复核', false, true)]
  expect(orders.map((one) => dispatchOf(one)?.next)).toEqual(['谷建华', '清疏班', undefined])
})

// 丙镇 and the empty town have no group of their own, so both fall back to all groups.
test("handlers are those of the order's town, where it has any", () => {
  const groups = { 甲镇: [], 乙镇: [] }
  expect(['乙镇', '丙镇', ''].map((town) => Object.keys(groupsFor(groups, town)).join())).toEqual([
    '乙镇',
    '甲镇,乙镇',
    '甲镇,乙镇',
  ])
})
