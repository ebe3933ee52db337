import { shallowReactive } from 'vue'
import { outdated, readNow, unread } from '@/net/presentRecord'
import { useReadAnew } from '@/net/readAnew'
import { failureText, isOutdated, RequestFailure, showFailure } from '@/net/requestFailure'
import type { Page, Paged } from '@/net/serviceTable'
import { useLatest } from '@/shell/latest'
import { behindMask } from '@/shell/loadingMask'
import { shownScreen } from '@/shell/navigation'
import { sameCode } from '../form/options'

/** A page of records, or all of them from a service that knows no pages. */
export type ListAnswer<T> = Partial<Paged<T>> | T[] | null | undefined

export interface ListOptions<T> {
  pageSize?: number
  /** Says a failure in a toast too: in the server's words, or else in these. */
  failed?: string
  /** Reads one of its records, in all its fields, for `current`. Without it all that is there is asked for anew. */
  one?: (record: T) => Promise<T | null | undefined>
}

/**
 * A list that comes page by page. `search` begins it anew and always asks: what was still under way for an
 * earlier search is dropped, so that two searches never mix. `more` asks for the next page, or again for what
 * failed, unless something is under way or there is no more. `reload` asks anew for all that is there, which stays
 * until the answer comes: nobody loses their place. A lost answer has it run by itself (`useSend`). Failures show in
 * the list's state; none of them rejects.
 */
export function usePagedList<T extends object, Q extends object>(
  ask: (query: Q & Page) => Promise<ListAnswer<T>>,
  { pageSize = 10, failed, one }: ListOptions<T> = {},
) {
  const begin = useLatest()
  /** So many pages are there. */
  let pages = 0
  /** What was asked for last was all of them. */
  let anew = false
  /** Stored since the last question, whose answer may not know of it yet. */
  let changes: Partial<T>[] = []
  let running = Promise.resolve()

  const list = shallowReactive({
    items: [] as T[],
    /** How many the server has, as far as it was asked. */
    total: 0,
    state: 'idle' as 'idle' | 'loading' | 'failed' | 'complete',
    /** Why it failed, in words for the user. */
    error: '',
    /** What was searched for last. */
    query: undefined as Q | undefined,

    search(query: Q) {
      list.clear()
      list.query = query
      return load(query)
    },
    async more() {
      if (!list.query) return
      if (list.state === 'idle') await load(list.query)
      else if (list.state === 'failed') await load(list.query, anew)
    },
    async reload() {
      if (list.query) await load(list.query, true)
    },
    /** Takes over what was stored of a record, by its `id`: also into an answer that is still on its way. */
    change(stored: Partial<T>) {
      if (list.state === 'loading') changes.push(stored)
      list.items = withChanges(list.items, [stored])
    },
    /**
     * A tapped record as it is now, for what begins with it: a colleague may have changed it since the list was read.
     * Without an answer the record has gone or could not be read, which the user hears, or he has left.
     */
    async current(record: T): Promise<T | undefined> {
      const screen = shownScreen()
      try {
        const found = await behindMask(() => (one ? readNow(() => one(record)) : readAmongAll(record)))
        if (shownScreen() !== screen) return undefined
        if (!one) return found
        list.change(found)
        // Its own answer may tell less of a record than the list.
        return { ...record, ...found }
      } catch (error) {
        if (shownScreen() !== screen) return undefined
        if (one && isOutdated(error)) void list.reload()
        return void showFailure(error, unread)
      }
    },
    /** As if nothing had been searched for yet. */
    clear() {
      begin()
      pages = 0
      Object.assign(list, { items: [], total: 0, state: 'idle', query: undefined })
    },
  })

  async function readAmongAll(record: T): Promise<T> {
    const screen = shownScreen()
    if (list.state !== 'loading' || !anew) void list.reload()
    for (;;) {
      while (list.state === 'loading') await running
      if (list.state === 'failed') throw new RequestFailure(unread)
      const found = list.items.find((item) => item === record || hasSameId(item, record))
      if (found) return found
      // The mask must not lie over the next screen until all pages have come.
      if (list.state === 'complete' || !list.query || shownScreen() !== screen) throw outdated()
      // What was added at the top has moved it to a later page.
      void list.more()
    }
  }

  const asked = useReadAnew(() => list.reload())
  const load = (query: Q, all = false) => (running = bring(query, all))

  async function bring(query: Q, all: boolean) {
    const isLatest = begin()
    if (all || !pages) asked()
    anew = all
    changes = []
    // What is there comes as one long page, and changes at once.
    const page = all ? { pageNumber: 1, pageSize: pageSize * (pages || 1) } : { pageNumber: pages + 1, pageSize }
    list.state = 'loading'
    try {
      const { records: answered, totalPage, totalRecord = 0 } = asPage(await ask({ ...query, ...page }))
      if (!isLatest()) return
      const records = withChanges(answered ?? [], changes)
      list.items = all ? records : [...list.items, ...unknown(records)]
      list.total = totalRecord
      pages = all ? Math.ceil(list.items.length / pageSize) : page.pageNumber
      list.state = page.pageNumber >= (totalPage ?? Math.ceil(totalRecord / page.pageSize)) ? 'complete' : 'idle'
    } catch (error) {
      if (!isLatest()) return
      list.state = 'failed'
      list.error = failureText(error, '没有加载成功，请稍后重试')
      console.error('[失败]加载列表', error)
      if (failed) showFailure(error, failed)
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

export const hasSameId = (one: object, other: object) =>
  'id' in one && 'id' in other && one.id !== undefined && sameCode(one.id, other.id)

const withChanges = <T extends object>(records: T[], changes: Partial<T>[]) =>
  records.map((record) => {
    const own = changes.filter((stored) => hasSameId(stored, record))
    return own.length ? Object.assign({}, record, ...own) : record
  })

export const asPage = <T>(answer: ListAnswer<T>): Partial<Paged<T>> =>
  Array.isArray(answer) ? { records: answer, totalPage: 1, totalRecord: answer.length } : (answer ?? {})

export type PagedList = Pick<ReturnType<typeof usePagedList>, 'items' | 'state' | 'more'> & { error?: string }

/** For `ListView`: records that come all at once, by other means. `retry` asks again after a failure. */
export const wholeList = <T>(items: T[], state: PagedList['state'] = 'complete', retry?: () => unknown) => ({
  items,
  state,
  more: async () => void (state === 'failed' && (await retry?.())),
})

/** A page of what is there already, for long lists that are drawn as far as somebody scrolls. */
export const pageOf = <T>(all: T[], { pageNumber, pageSize }: Page) => ({
  records: all.slice((pageNumber - 1) * pageSize, pageNumber * pageSize),
  totalRecord: all.length,
})

/** The answer of a service that tells no total: a page that is not full is the last one. */
export const untilShort = <T>(records: T[] | null | undefined, { pageNumber, pageSize }: Page) => ({
  records: records ?? [],
  totalPage: pageNumber + ((records?.length ?? 0) < pageSize ? 0 : 1),
})
