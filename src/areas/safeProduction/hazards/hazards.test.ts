/*
 * Covers the rules of the hazard screens that need no server: page types, leader questions, the
 * time left, the time line, the ledger's chips and the limits on editing a report. The functions
 * are called directly with small literals, mostly in tables whose last columns hold the expected
 * result.
 */
import { describe, expect, test } from 'vitest'
import type { RiskDetail } from '@/net/safeProdService'
import { parseTime, sixDigits } from '../listing'
import { leaderQuestions, reportValue } from './detail/leaderQuestions'
import { asksForAction, choosePage } from './detail/pageType'
import { timeLeftOf, timeParts } from './detail/timeLeft'
import { holdsRectification, stepsOf } from './detail/timeline'
import { chipsOf, statusOfChips } from './lists/ledger'
import type { RiskDetailQuery } from './routes'
import { isEditable } from './vocabulary'

/**
 * Fills in the report's id, so that a case lists only the fields that matter to it.
 */
const opened = (from: string, data: Partial<RiskDetailQuery['data']>) => ({ from, data: { reportId: 7, ...data } })

describe('the page type', () => {
  // The same office may give different types: "分公司安全部" is asked about its leaders with
  // `isSelfEliminate` 0 and only audits with 1. "隐患上报人" is an auditor only without the 0, so with
  // it the type stays open.
  test.each([
    [{ pushType: 1, taskName: '分公司分管领导 获取隐患通知' }, undefined],
    [{ pushType: 1, taskName: '' }, '0'],
    [{ pushType: 9 }, '0'],
    [{ pushType: '2' }, '3'],
    [{ pushType: 11 }, '3'],
    [{ pushType: 7 }, '4'],
    [{ pushType: 4, taskName: '整改人领导 整改审核', isSelfEliminate: 0 }, '5'],
    [{ pushType: 5, taskName: '分公司安全部 整改审核', isSelfEliminate: 0 }, '6'],
    [{ pushType: 5, taskName: '分公司安全部 整改审核', isSelfEliminate: 1 }, '5'],
    [{ pushType: 5, taskName: '隐患上报人 整改审核' }, '6'],
    [{ pushType: 5, taskName: '隐患上报人 整改审核', isSelfEliminate: 0 }, undefined],
  ])('of the message %o is %s', (data, type) => {
    // Passing `asksForAction` on as the answer plays a server that says yes whenever it is asked.
    const query = opened('homePage', data)
    expect(choosePage(query, asksForAction(query)).type).toBe(type)
  })

  // The numbers take in all three push lists: 2 and 12 would rectify, 4 would audit and 6 would
  // audit an extension if the message were still needed.
  test.each([2, 4, 6, 12])('is the view when a message of type %i needs the user no more', (pushType) => {
    expect(choosePage(opened('messageCenter', { pushType, taskName: '整改人领导 整改审核' }), false).type).toBe('0')
  })

  // The ledger row shows that a view opener ignores `auditType` and takes only the title, and the
  // row with a blank `auditType` that it yields neither type nor title.
  test.each([
    ['riskHandle', { tabNum: 0 }, '3', undefined],
    ['riskHandle', { tabNum: 1, auditType: '延期申请审批' }, '4', '延期申请审批'],
    ['riskHandle', { tabNum: 2, auditType: '整改审核', taskName: '总公司分管领导 整改审核' }, '6', '整改审核'],
    ['riskHandle', { tabNum: 2, auditType: ' ' }, undefined, undefined],
    ['riskLedger', { auditType: '整改审核', title: '详情' }, '0', '详情'],
    ['elsewhere', {}, undefined, undefined],
  ])('from %s with %o is %s', (from, data, type, title) => {
    const choice = choosePage(opened(from, data))
    // Whatever type the server gives in the end, an audit names its report.
    expect([choice.type, choice.title, choice.keys.id]).toEqual([type, title, 7])
  })
})

// Both ticks together become '3' on the notice but '2' in the audit, and their order in the list
// is '2' before '1'. No tick has to stay undefined and not become an empty text.
test.each([
  [[], undefined, undefined],
  [['1'], '1', '1'],
  [['2'], '2', '2'],
  [['2', '1'], '3', '2'],
])('the ticks %j are sent as %s on a notice and as %s in an audit', (ticks, onNotice, inAudit) => {
  expect([reportValue(leaderQuestions[2]!, ticks), reportValue(leaderQuestions[7]!, ticks)]).toEqual([
    onNotice,
    inAudit,
  ])
})

/**
 * Serves as the present moment in the table below; the third column is the deadline in seconds
 * from here.
 */
const noon = parseTime('2026-03-01 12:00:00')
// In the last row the deadline is 600 seconds before noon, at 11:50, and the rectification was at
// 11:00. That leaves 50 minutes, or 3000 seconds, although the deadline has passed by now.
test.each([
  ['runs', {}, 90_061, { seconds: 90_061, running: true, urgent: false }],
  ['is urgent below a day', {}, 86_399, { seconds: 86_399, running: true, urgent: true }],
  ['stands at nothing after the deadline', {}, -5, { seconds: 0, running: false, urgent: false }],
  [
    'stands at what was left when it was rectified',
    { disposeStatus: 2, reformedTime: '2026-03-01 11:00:00' },
    -600,
    { seconds: 3000, running: false, urgent: false },
  ],
])('the time left %s', (_, report, toDeadline, expected) => {
  const detail = { riskEliminateReport: report, nowTime: noon, endTime: noon + toDeadline * 1000 }
  expect(timeLeftOf(detail as RiskDetail)).toEqual(expected)
})

test('the time left is told in whole parts', () => {
  // The sum is 255,661 seconds: 71 whole hours are 2 days and 23 hours, and 4261 whole minutes
  // leave 1 minute beyond the hours.
  expect(timeParts(2 * 86_400 + 23 * 3600 + 61).map(({ amount }) => amount)).toEqual([2, 23, 1, 1])
})

test('the first chip stands for three codes', () => {
  const counts = { 待整改: '2', 整改未完成: 3, 整改未完成但超期: 4, 超期未整改: 5 }
  // Counts may come as text: '2' + 3 + 4 has to add up to 9 and not join into a string. Chips
  // whose counts are missing show 0.
  expect(chipsOf(counts).map(({ count }) => count)).toEqual([9, 0, 0, 5])
  // The codes come out sorted, whatever the order in which the chips were named.
  expect(statusOfChips(['整改完成', '整改未完成'])).toBe('0,1,2,5')
})

test('a report may be changed for ten minutes, and is numbered by six digits', () => {
  // The limit itself still counts: 600,000 milliseconds are exactly ten minutes, and one more
  // closes the report.
  expect([600_000, 600_001].map((nowTime) => isEditable({ nowTime, reportTimestamp: 0 }))).toEqual([true, false])
  // Short numbers are padded with zeros and long ones keep their last six digits.
  expect([42, 1_234_567].map(sixDigits)).toEqual(['000042', '234567'])
})

test('only an audit at the end of the time line waits, and only a done rectification counts', () => {
  const step = (operationType: string, operationTime = '') => ({ id: 1, operationType, operationTime })
  // Builds the time line from the given steps and keeps only the `waiting` flags, in order.
  const waiting = (...steps: ReturnType<typeof step>[]) => stepsOf(steps).map((one) => one.waiting)
  // The first audit has no time either, but does not wait because another step follows it.
  expect(waiting(step('整改审核'), step('整改审核'))).toEqual([false, true])
  expect(waiting(step('隐患上报', '今天'), step('隐患整改'))).toEqual([false, false])
  expect([[step('隐患整改')], [step('隐患整改', '今天')]].map(holdsRectification)).toEqual([false, true])
})
