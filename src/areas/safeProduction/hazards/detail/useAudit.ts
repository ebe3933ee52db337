import { sameCode } from '@/components/form/options'
import { withReason } from '@/net/requestFailure'
import { safeProdService, type ExtensionVerdict, type RectificationVerdict } from '@/net/safeProdService'
import { takeStep } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { userStore } from '@/session/userStore'
import type { AuditKeys } from './pageType'

/** The lists of what waits for the user. */
export const waiting = { extension: '2', rectification: '3' } as const
type Waiting = (typeof waiting)[keyof typeof waiting]

async function stillWaits(status: Waiting, { id, taskId }: AuditKeys) {
  const { records, totalPage } = await safeProdService.rectifyDisposeList({ status, pageNumber: 1, pageSize: 100 })
  const waits = records.some((one) => sameCode(one.id, id) && (!taskId || sameCode(one.taskId, taskId)))
  // What is missing on the first of several pages may wait on another.
  return waits || totalPage > 1
}

/** A task also ends when somebody else settles the matter, so the time line has to name the user and his opinion. */
async function hasAudited({ id }: AuditKeys, auditOpinion: string, since: string) {
  const { resultExtentionList, resultDisposeList } = await safeProdService.getReportOperation({ reportId: id })
  return [...(resultExtentionList ?? []), ...(resultDisposeList ?? [])].some(
    (step) =>
      (step.operationTime ?? '') >= since &&
      step.operationUserName === userStore.getUserInfo()?.name &&
      (step.auditOpinion ?? '') === auditOpinion,
  )
}

/** Sends a verdict of either audit, and calls `done` when the server has it. */
export function useAudit<Verdict extends ExtensionVerdict | RectificationVerdict>(
  status: Waiting,
  keys: AuditKeys,
  post: (verdict: Verdict) => Promise<unknown>,
  done: () => void,
) {
  const send = useSend()
  return async (verdict: Verdict) => {
    const opinion = 'auditOpinion' in verdict ? verdict.auditOpinion : ''
    const work = () =>
      takeStep({
        run: () => post(verdict),
        find: async (since) =>
          (await hasAudited(keys, opinion, since)) && !(await stillWaits(status, keys)) ? true : undefined,
      })
    if (await send(work, { done: '审批成功', failed: withReason('审批失败，请重试') })) done()
  }
}
