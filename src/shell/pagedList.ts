import { shallowReactive } from 'vue'
import type { Page, Paged } from '@/net/serviceTable'
import { useLatest } from './latest'

/**
 * A list that comes page by page. `search` begins it anew and always asks: what was still under way for an
 * earlier search is dropped, so that two searches never mix. `more` asks for the next page, or again for one
 * that failed, unless one is under way or there is none. Failures show in the list's state; neither rejects.
 */
export function usePagedList<T extends object, Q extends object>(
  ask: (query: Q & Page) => Promise<Partial<Paged<T>> | null | undefined>,
  pageSize = 10,
) {
  const begin = useLatest()
  let pageNumber = 1

  const list = shallowReactive({
    items: [] as T[],
    state: 'idle' as 'idle' | 'loading' | 'failed' | 'complete',
    /** What was searched for last. */
    query: undefined as Q | undefined,

    search(query: Q) {
      list.clear()
      list.query = query
      return load(query)
    },
    async more() {
      if (list.query && (list.state === 'idle' || list.state === 'failed')) await load(list.query)
    },
    /** As if nothing had been searched for yet. */
    clear() {
      begin()
      pageNumber = 1
      Object.assign(list, { items: [], state: 'idle', query: undefined })
    },
  })

  async function load(query: Q) {
    const isLatest = begin()
    list.state = 'loading'
    try {
      const { records, totalPage, totalRecord = 0 } = (await ask({ ...query, pageNumber, pageSize })) ?? {}
      if (!isLatest()) return
      list.items = [...list.items, ...unknown(records ?? [])]
      list.state = ++pageNumber > (totalPage ?? Math.ceil(totalRecord / pageSize)) ? 'complete' : 'idle'
    } catch (error) {
      if (!isLatest()) return
      list.state = 'failed'
      console.error('[失败]加载列表', error)
    }
  }

  /** What was added at the top meanwhile moves known records to the next page. */
  function unknown(records: T[]) {
    const idOf = (record: T) => (record as { id?: unknown }).id ?? record
    const known = new Set(list.items.map(idOf))
    return records.filter((record) => !known.has(idOf(record)))
  }

  return list
}

export type PagedList = Pick<ReturnType<typeof usePagedList>, 'items' | 'state' | 'more'>
