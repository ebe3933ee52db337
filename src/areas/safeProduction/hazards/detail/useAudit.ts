import { sameCode } from '@/components/form/options'
import { sureOf } from '@/net/createSaver'
import { withReason } from '@/net/requestFailure'
import { safeProdService } from '@/net/safeProdService'
import { useSend } from '@/net/useSend'
import type { AuditKeys } from './pageType'

/** The lists of what waits for the user. */
export const waiting = { extension: '2', rectification: '3' } as const
type Waiting = (typeof waiting)[keyof typeof waiting]

async function hasLeft(status: Waiting, { id, taskId }: AuditKeys) {
  const { records, totalPage } = await safeProdService.rectifyDisposeList({ status, pageNumber: 1, pageSize: 100 })
  const waits = records.some((one) => sameCode(one.id, id) && (!taskId || sameCode(one.taskId, taskId)))
  // What is missing on the first of several pages may wait on another.
  return waits || totalPage > 1 ? undefined : true
}

/**
 * Sends a verdict of either audit, and calls `done` when the server has it. It takes each verdict once: after a lost
 * answer the hazard no longer waits for the user.
 */
export function useAudit<Verdict>(
  status: Waiting,
  keys: AuditKeys,
  post: (verdict: Verdict) => Promise<unknown>,
  done: () => void,
) {
  const send = useSend()
  return async (verdict: Verdict) => {
    const work = () =>
      sureOf(
        () => post(verdict),
        () => hasLeft(status, keys),
      )
    if (await send(work, { done: '审批成功', failed: withReason('审批失败，请重试') })) done()
  }
}
