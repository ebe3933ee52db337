/*
 * Tests the hazard process through its service paths, each call made as a named account, together
 * with the status worked out for seeded hazards. Most tests follow one hazard through several
 * accounts, so the order of the calls matters. What a step did is read from its answer, from the
 * messages it sent or from the hazard itself.
 */
import { beforeEach, expect, test } from 'vitest'
import { findAccount } from '../../../accounts'
import { hour } from '../../../clock'
import { resetSandbox } from '../../../state'
import { messagesOf } from '../../appHome/messages'
import { as } from '../../callerForTests'
import { findHazard, statusOf } from './record'
import { seedHazard } from './seeds'

// Hazards, tasks and messages live in shared state, so without the reset one test's steps would
// show up in the next.
beforeEach(resetSandbox)

const paths = {
  report: 'riskEliminateReport/commitRiskInfo',
  detail: 'riskEliminateReport/getOneById',
  rectify: 'riskEliminateReport/commitRiskEliminateDispose',
  extend: 'extensionRequest/extension',
  grant: 'extensionRequestAudit/extensionAudit',
  audit: 'riskEliminateDisposeAudit/riskReportAudit',
  headNotice: 'riskEliminateReport/headSendToLeader',
  counts: 'riskEliminateReport/getCountGroupStatus',
}
const ask = (loginName: string, what: keyof typeof paths, query: object = {}) =>
  as(loginName)(`/safeProduction/${paths[what]}`, query)
/**
 * Relies on the list starting with the latest message, and on the account having at least one.
 */
const newest = (loginName: string) => messagesOf(findAccount(loginName)!)[0]!

const finding = {
  infoId: '101',
  infoType: '1',
  reportType: '1',
  riskType: '1',
  riskGrade: '23',
  riskDescribe: '101',
  reformPerson: '1502',
  reformTimeLimit: '24',
}

test('a step is taken once, and only by whoever holds its task', async () => {
  const { id } = (await ask('aqshangbao', 'report', finding)).data
  // Kept from before the step, so the later check shows that this same message loses its mark.
  const task = newest('aqzhenggai')
  expect(task).toMatchObject({ pushType: 2, reportId: id, waiting: true })

  expect((await ask('aqshangbao', 'rectify', { id })).success).toBe(false)
  expect((await ask('aqzhenggai', 'rectify', { id })).success).toBe(true)
  expect((await ask('aqzhenggai', 'rectify', { id })).success).toBe(false)
  expect(task.waiting).toBe(false)
  // The first audit belongs to 整改人领导. The branch's safety department has no task until that one
  // has passed.
  expect((await ask('aqanquanbu', 'audit', { id, auditResult: '1' })).success).toBe(false)
})

test('a description of another type is refused', async () => {
  // Description 101 belongs to type 1, 有限空间, so naming type 2 breaks the relation in the
  // dictionary.
  expect((await ask('aqshangbao', 'report', { ...finding, riskType: '2' })).msg).toBe('隐患类型、分级与描述不匹配')
})

test('the one extension moves the deadline by the granted hours, not the asked ones', async () => {
  const { id, reportedAt, reformTimeLimit } = seedHazard({ hoursAgo: 80, object: 0 })
  const request = { reportId: id, extensionTime: '96', extensionExplain: '雨' }
  expect(statusOf(findHazard(id))).toBe(4)
  await ask('aqzhenggai', 'extend', request)
  // Grants 40 of the 96 hours asked for, so a deadline computed from the request would fail the
  // check below.
  await ask('aqbanzhang', 'grant', { id, auditResult: '1', extensionTime: '40' })

  const { endTime, riskEliminateReport } = (await ask('aqzhenggai', 'detail', { reportId: id })).data
  expect(endTime).toBe(reportedAt + (reformTimeLimit + 40) * hour)
  expect(riskEliminateReport.disposeStatus).toBe(0)
  // Refused although the rectifier's task is still open, because the hazard already carries a
  // request.
  expect((await ask('aqzhenggai', 'extend', request)).success).toBe(false)
})

test.each([
  ['rectified', 1],
  ['rectified finished', 2],
  ['late rectified finished', 3],
  ['rectified rejected', 4],
  ['late rectified', 5],
])('a hazard of last week that was %s has status %i', (told, status) => {
  expect(statusOf(seedHazard({ hoursAgo: 160, told }))).toBe(status)
})

test('the head office is told of what it has found, and decides once who else is', async () => {
  // This reporter's company is 100 and the object's is 200, so the head office's safety leader
  // gets a notice beside the branch deputy. The rectifier has a task but no notice, hence 0.
  const { id: reportId } = (await ask('aqzongbu', 'report', finding)).data
  const typeFor = async (name: string) => (await ask(name, 'detail', { reportId })).data.readAndDispatchType
  expect(await Promise.all(['aqfenguan', 'aqzongbu', 'aqzhenggai'].map(typeFor))).toEqual(['1', '2', '0'])

  await ask('aqzongbu', 'headNotice', { reportId, isReport: '3' })
  expect([newest('aqfuzong').reportId, newest('aqzongjingli').reportId]).toEqual([reportId, reportId])
  // Passing the notice on closed its task, so nothing is left for this account to decide.
  expect(await typeFor('aqzongbu')).toBe('0')
})

test('the first morning has hazards of every status', async () => {
  const counts = Object.values((await ask('aqshangbao', 'counts')).data)
  // Seven statuses, none at zero: the seeds have to keep at least one hazard in each.
  expect(counts).toHaveLength(7)
  expect(counts).not.toContain(0)
})
