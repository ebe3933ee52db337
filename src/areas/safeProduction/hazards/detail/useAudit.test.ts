import { expect, test, vi } from 'vitest'
import { RequestFailure } from '@/net/requestFailure'
import { safeProdService, type RiskEliminateReport } from '@/net/safeProdService'
import { useAudit, waiting } from './useAudit'

test.each([
  ['no longer waits', [], 1, true],
  ['still waits', [{ id: '7' }], 1, false],
  ['may wait on another page', [{ id: 8 }], 2, false],
])('after a lost answer, a hazard that %s is audited: %j of %i pages, %s', async (_, records, totalPage, isDone) => {
  vi.spyOn(safeProdService, 'rectifyDisposeList').mockResolvedValue({
    records: records as RiskEliminateReport[],
    totalPage,
    totalRecord: records.length,
  })
  const done = vi.fn()
  const lost = () => Promise.reject(new RequestFailure('请求超时', { unanswered: true }))
  await useAudit(waiting.extension, { id: 7 } as Parameters<typeof useAudit>[1], lost, done)(undefined)
  expect(done.mock.calls.length > 0).toBe(isDone)
})
