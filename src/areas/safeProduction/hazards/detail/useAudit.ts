import { withReason } from '@/net/requestFailure'
import { useSend } from '@/net/useSend'

/** Sends a verdict of either audit, and calls `done` when the server has it. */
export function useAudit<Verdict>(post: (verdict: Verdict) => Promise<unknown>, done: () => void) {
  const send = useSend()
  return async (verdict: Verdict) => {
    if (await send(() => post(verdict), { done: '审批成功', failed: withReason('审批失败，请重试') })) done()
  }
}
