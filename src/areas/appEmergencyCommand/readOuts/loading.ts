import { watch } from 'vue'
import { emergencyService, type WarningEvent } from '@/net/emergencyService'
import { failureText, isSessionEnd } from '@/net/requestLayer'
import { required, useRequest } from '@/net/useRequest'
import { useScreen } from '@/shell/navigation'
import { complain } from '../feedback'

/** Options of a request that tells its failure in the server's words, or else in these. */
export const telling = (failed: string, duration = 2500) => ({
  failed,
  onFailure(error: unknown) {
    console.error(`[失败]${failed.replace(/失败$/, '')}`, error)
    if (!isSessionEnd(error)) complain(failureText(error, failed), duration)
  },
})

/** All warnings so far, the latest first, whenever the screen is shown. */
export const useWarningEvents = (loaded?: (events: WarningEvent[]) => void) =>
  useRequest(() => required(emergencyService.getReserveStartList({ date: '', reserveLevel: '', spot: '1' })), {
    ...telling('获取历史所有预警信息失败'),
    loaded,
  })

/**
 * Asks whenever the question changes, and not while there is none. What was shown stays until the latest answer
 * is there.
 */
export function useAnswerTo<Q, T>(
  question: () => Q | undefined,
  ask: (question: Q) => Promise<T>,
  options: ReturnType<typeof telling> & { loaded?: (data: T) => void },
) {
  const request = useRequest(() => ask(question()!), { ...options, when: 'asked' })
  const refresh = () => question() !== undefined && void request.reload()
  watch(() => JSON.stringify(question()), refresh)
  useScreen({ entered: () => ['idle', 'failed'].includes(request.state) && refresh() })
  return request
}
