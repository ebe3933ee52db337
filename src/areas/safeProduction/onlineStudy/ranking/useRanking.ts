/*
 * Loads a ranking for the chosen scope, loads it again when the scope changes, and takes the short
 * name of the branch from the answer.
 */
import { ref, watch } from 'vue'
import type { CompanyScope } from '@/net/safeProdService'
import { useRequest, type LoadOptions } from '@/net/useRequest'
import { shortNameOf } from './ranks'

/** A ranking within the user's branch or the whole company. The chosen scope stays while the screen lives. */
export function useRanking<T extends { companyName?: string }>(
  ask: (companyScope: CompanyScope) => Promise<T>,
  options: LoadOptions<T> = {},
) {
  const companyScope = ref<CompanyScope>('0')
  const companyShortName = ref('')
  const request = useRequest(
    async () => {
      // Read once before the wait: the user may switch scope meanwhile, and the name must be
      // judged by the scope that was asked for.
      const scope = companyScope.value
      const ranks = await ask(scope)
      if (scope === '0') companyShortName.value = shortNameOf(ranks?.companyName)
      return ranks
    },
    { failed: '排行榜加载失败，请稍后再试', ...options },
  )
  watch(companyScope, () => void request.load())
  return { companyScope, companyShortName, request }
}

export type Ranking<T extends { companyName?: string }> = ReturnType<typeof useRanking<T>>
