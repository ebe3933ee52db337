import { withReason } from '@/net/requestFailure'
import { safeProdService, type ExtensionVerdict, type RectificationVerdict } from '@/net/safeProdService'
import { takeStep } from '@/net/steps'
import { useSend } from '@/net/useSend'
import { userStore } from '@/session/userStore'
import { stillWaits, type waiting } from './ownStep'
import type { AuditKeys } from './pageType'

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

/** Sends a verdict of either audit when `permit` lets it, and calls `done` when the server has it. */
export function useAudit<Verdict extends ExtensionVerdict | RectificationVerdict>(
  status: typeof waiting.extension | typeof waiting.rectification,
  keys: AuditKeys,
  permit: () => Promise<unknown>,
  post: (verdict: Verdict) => Promise<unknown>,
  done: () => void,
) {
  const send = useSend()
  return async (verdict: Verdict) => {
    const opinion = 'auditOpinion' in verdict ? verdict.auditOpinion : ''
    async function work() {
      await permit()
      await takeStep({
        run: () => post(verdict),
        find: async (since) =>
          (await hasAudited(keys, opinion, since)) && !(await stillWaits(status, keys)) ? true : undefined,
      })
    }
    if (await send(work, { done: '审批成功', failed: withReason('审批失败，请重试') })) done()
  }
}
