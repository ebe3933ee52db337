/*
 * Checks how an order is read for the user: the screen that opens for a right and a state, the
 * tone of the time left, and the short texts for durations, addresses and handlers. It also checks
 * that the latest refusal is found in either order of steps.
 */
import { expect, test } from 'vitest'
import type { CoverRepairOrder } from '@/net/coverRepairService'
import { disposeDurationStr, latestStep, remainTone, shortAddress, shortHandlers } from './order'
import { openingOf, rolesBy } from './roles'

// Undefined means that no screen opens.
test.each<[string, object, boolean, string | undefined]>([
  ['pdr', { status: '2', belongProject: 'project01' }, true, 'detail'],
  ['pdr', { status: '2' }, true, undefined],
  ['pdr', { status: -3 }, false, 'edit'],
  ['none', { status: '3', canSendAudit: 1 }, false, 'approvalOrderBeforeSend'],
  ['pdr', { status: '3', canSendAudit: '0' }, false, 'detail'],
  ['jgadmin', { status: '7' }, false, 'approvalProcessingOpinion'],
  ['wgbzzz', { status: '8' }, false, 'editTakePictures'],
  ['wwzz2', { status: '6' }, false, 'detail'],
  ['pdr', { status: '9', canAccept: '1' }, false, 'editAcceptance'],
  ['pdr', { status: '9' }, false, 'detail'],
])('%s taps %j (redeploying: %s) and gets %s', (right, order, isRedeploy, opened) => {
  // Grants exactly one right for each case.
  const roles = rolesBy((code) => code === `coverRepair-${right}`)
  expect(openingOf(order as CoverRepairOrder, roles, isRedeploy)).toBe(opened)
})

// 14.4 of 24 is 0.6 and 7.2 of 24 is 0.3; both limits belong to 'warning'. Unknown hours give NaN,
// which passes neither comparison.
test.each([
  [0, 5, 'muted'],
  [10, 6.1, 'success'],
  [24, 14.4, 'warning'],
  [24, 7.2, 'warning'],
  [10, 2.9, 'danger'],
  [10, undefined, 'warning'],
])('of %s hours, %s left look %s', (timeLimit, remainHours, tone) => {
  expect(remainTone({ timeLimit, remainHours })).toBe(tone)
})

// Seconds are rounded up to minutes: 90,061 make 1502, which is 1440 + 60 + 2.
test.each([
  ['9', 90_061, '1天1时2分'],
  ['0', 30, '1分'],
  ['-9', 3600, '1时'],
  ['0', 0, '-'],
  ['9', undefined, '-'],
  ['8', 30, '-'],
] as const)('in state %s, %s seconds read %s', (status, disposeDuration, text) => {
  expect(disposeDurationStr({ status, disposeDuration })).toBe(text)
})

const refusedTwice: [string, string, string?][] = [
  ['2', '3'],
  ['3', '-3', '照片不清'],
  ['-3', '3'],
  ['3', '-3', '地址不对'],
]
// Oldest first, all four steps link up with the next one or the status; reversed, only two do.
test.each([
  ['oldest', refusedTwice],
  ['newest', [...refusedTwice].reverse()],
])('tells the last refusal when the %s step comes first', (_, moves) => {
  const processList = moves.map(([nowStatus, nextStatus, auditRemark]) => ({ nowStatus, nextStatus, auditRemark }))
  const order = { status: -3, processList } as unknown as CoverRepairOrder
  expect(latestStep(order, { nextStatus: '-3' })?.auditRemark).toBe('地址不对')
})

test('lists shorten addresses and handlers', () => {
  // The third address keeps its province and city because they don't stand at the start.
  expect(
    ['广东省广州市天河区', '广东广州天河区', '天河区广东省广州市'].map((address) => shortAddress({ address })),
  ).toEqual(['天河区', '天河区', '天河区广东省广州市'])
  expect(['甲,乙', '甲,乙,丙'].map((toDoUser) => shortHandlers({ toDoUser }))).toEqual(['甲,乙', '甲,乙...'])
})
