/*
 * Tests the rules of a problem report with tables: which flags hold for a report and its viewer,
 * which new photos count as a change for somebody who decides, and how the advice is numbered. A
 * row of the first table names only what differs from a common report and viewer.
 */
import { expect, it } from 'vitest'
import type { SuProblemReport } from '@/net/sewerageService'
import { isSame } from '@/net/ownChanges'
import { adviceFor, judgedBy, rulesOf, type Viewer } from './reportRules'

const readOnly = ['isRectifyBeforeView', 'isReCheckMsgView']
const editable = ['isRectifyBeforeSave', 'isReCheckMsgView']
const rechecked = ['isRectifyBeforeView', 'isAppShowMsg', 'isReCheckMsgShow']

it.each<[string, Partial<SuProblemReport> | undefined, Partial<Viewer>, string[]]>([
  ['a new report', undefined, {}, editable],
  ['the own draft', { auditStatus: '2' }, {}, editable],
  ["another's draft", { auditStatus: '2' }, { id: 8 }, readOnly],
  ['state 1', { auditStatus: '1' }, {}, [...readOnly, 'isRectifyBeforeSave']],
  ['a failed audit', { auditStatus: '2', auditResult: '0' }, {}, [...readOnly, 'reEditShow']],
  ['a failed audit after "编辑"', { auditStatus: '2', auditResult: 0 }, { reEditState: true }, editable],
  ['an audit', { auditStatus: '3', canAudit: 1 }, { id: 8 }, [...readOnly, 'canProblemAudit']],
  ['state 5, failed', { auditStatus: '5', auditResult: '0', canAudit: 1 }, {}, [...readOnly, 'isAppShowMsg']],
  [
    "a leader's recheck",
    { auditStatus: '7', auditResult: '0' },
    { isLeader: true },
    [...rechecked, 'isReCheckPzSubmitShow'],
  ],
  ["an inspector's recheck", { auditStatus: '7' }, { isInspector: true }, [...rechecked, 'isReCheckXcySubmitShow']],
  ["another's recheck", { auditStatus: '7' }, { id: 8, isLeader: true }, [...readOnly, 'isAppShowMsg']],
  [
    'the audit of a recheck',
    { auditStatus: '8', canAudit: 1, reCheckDetail: '已整改' },
    { id: 8 },
    [...rechecked, 'isReCheckMsgView', 'canReCheckAudit'],
  ],
])('%s', (_, fields, viewer, expected) => {
  // The reporter is 7 and the viewer '7'. The rules compare both as text, so they are the same
  // person unless a row sets the id 8.
  const report = fields && { id: 1, reportPersonId: 7, ...fields }
  const rules = rulesOf(report, { id: '7', isLeader: false, isInspector: false, reEditState: false, ...viewer })
  // Collects the names of all flags that are true, so that one too many fails a row just like one
  // too few.
  const holding = Object.entries(rules).flatMap(([name, holds]) => (holds ? [name] : []))
  // Sorting works in place, so the copy keeps shared lists such as `editable` in their order.
  expect(holding.sort()).toEqual([...expected].sort())
})

it.each<[string, isNews: boolean, keyof SuProblemReport, auditStatus: string, userId: number]>([
  ["a rechecker's own photo", false, 'lstRecheckImg', '7', 7],
  ['another photo of the rectification', true, 'lstReformImg', '7', 7],
  ["a reporter's own photo", false, 'lstProblemImg', '2', 7],
  ['another photo under an audit', true, 'lstProblemImg', '3', 8],
  ['another photo under the audit of a recheck', true, 'lstRecheckImg', '8', 8],
])('%s is news to who may audit: %s', (_, isNews, photos, auditStatus, id) => {
  const report: SuProblemReport = { id: 1, reportPersonId: 7, canAudit: 1, auditStatus }
  // The rules are taken once and used for both versions. In the first row the leader may still
  // submit the recheck, so isReCheckMsgView is false, lstRecheckImg is left out and the new photo
  // makes no difference.
  const judged = judgedBy(rulesOf(report, { id, isLeader: true, isInspector: false, reEditState: false }))
  expect(isSame(judged(report), judged({ ...report, [photos]: [{ id: 'new' }] }))).toBe(!isNews)
})

it('numbers the advice in the order of choice, unless there is only one', () => {
  expect(adviceFor(['A204012', 'A204004'])).toMatch(/^1、督促责任排水户原状.*\n2、督促责任排水户安装.*\n$/)
  // The numbering counts the lines found and not the codes given: of two codes one is unknown,
  // which leaves a single line without a number.
  expect(adviceFor(['unknown', 'A213003'])).toMatch(/^督促责任排水户清理路面污水.*\n$/)
  expect(adviceFor([])).toBe('')
})
