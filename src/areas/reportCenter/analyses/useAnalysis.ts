import { reactive, watch } from 'vue'
import type { Option } from '@/components/form'
import { inOwnWords } from '@/net/requestFailure'
import { safeProdService } from '@/net/safeProdService'
import { required, useRequest } from '@/net/useRequest'
import { companyOptions } from './companies'

interface Analysis<Q, T> {
  /** The filter beside the company. */
  query: () => Q
  ask: (queryForm: Q & { companyId: string }) => Promise<T>
  withHeadOffice?: boolean
  /** Loads what the filter offers, side by side with the companies. */
  prepare?: () => Promise<void>
}

/** Loads the companies once, and the figures whenever the filter changes. Old figures outlast a failure. */
export function useAnalysis<Q extends object, T>({ query, ask, withHeadOffice, prepare }: Analysis<Q, T>) {
  const company = reactive({ id: '', options: [] as Option<string>[] })
  const queryForm = () => ({ ...query(), companyId: company.id })
  /** The filter of the last request; none while the companies are missing. */
  let asked: string | undefined

  const request = useRequest(
    async () => {
      if (!asked) {
        const [dictionary] = await Promise.all([required(safeProdService.riskEliminateStatisticDict()), prepare?.()])
        company.options = companyOptions(dictionary, withHeadOffice)
        company.id = company.options[0]?.code ?? ''
      }
      asked = JSON.stringify(queryForm())
      return required(ask(queryForm()))
    },
    {
      when: 'once',
      failed: '获取统计数据失败',
      onFailure(error) {
        console.error(asked ? '[错误]获取统计数据' : '[失败]获取公司信息', error)
        if (request.data) inOwnWords('加载失败，仍显示上次的数据')(error)
      },
    },
  )
  watch(
    () => JSON.stringify(queryForm()),
    (filter) => asked && filter !== asked && request.reload(),
  )
  return { company, request }
}
