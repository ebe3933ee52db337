/*
 * Checks what `useAudit` concludes when the answer to a verdict is lost: `done` may run only if
 * the time line shows the user's own matching step and the task has left his list. The service is
 * mocked for both lookups and the clock is faked, so the retries take no real time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RequestFailure } from '@/net/requestFailure'
import { safeProdService, type RiskEliminateReport } from '@/net/safeProdService'
import { userStore } from '@/session/userStore'
import { waiting } from './ownStep'
import { useAudit } from './useAudit'

// Months count from zero, so this is 26 December at 10:00:00, one second before the step in `own`.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 11, 26, 10) }))
afterEach(() => void vi.useRealTimers())

const own = { id: 2, operationType: '延期审核', operationUserName: '彭建国', operationTime: '2026-12-26 10:00:01' }

// The columns are the step on the time line, the tasks still listed, the number of pages and
// whether `done` is expected. The listed id '7' is text while the audit's key is the number 7, and
// they must still match.
test.each([
  ['is settled by the user', own, [], 1, true],
  ['is settled by another', { ...own, operationUserName: '邓勇' }, [], 1, false],
  ['was refused by the user in other words', { ...own, auditOpinion: '时间不够' }, [], 1, false],
  ['follows one that he settled before', { ...own, operationTime: '2026-12-26 09:58:00' }, [], 1, false],
  ['still waits', own, [{ id: '7' }], 1, false],
  ['is followed by another task of his', own, [{ id: '7', taskName: '分公司安全部 整改审核' }], 1, true],
  ['may wait on another page', own, [{ id: 8 }], 2, false],
])('after a lost answer, an audit that %s: %j, %j of %i pages, %s', async (_, step, records, totalPage, isDone) => {
  userStore.setUserInfo({ id: '1', name: '彭建国', loginName: 'aqbanzhang' })
  vi.spyOn(safeProdService, 'getReportOperation').mockResolvedValue({
    resultExtentionList: [step],
    resultDisposeList: [],
  })
  vi.spyOn(safeProdService, 'rectifyDisposeList').mockResolvedValue({
    records: records as RiskEliminateReport[],
    totalPage,
    totalRecord: records.length,
  })
  const done = vi.fn()
  const lost = () => Promise.reject(new RequestFailure('请求超时', { unanswered: true }))
  const audit = useAudit(waiting.extension, { id: 7, taskName: '延期申请审批' }, async () => {}, lost, done)
  // Not awaited, because the promise can settle only after the fake clock below has moved on.
  void audit({ auditResult: '1', extensionTime: 48 })
  await vi.advanceTimersByTimeAsync(20_000)
  expect(done.mock.calls.length > 0).toBe(isDone)
})
