import { computed, shallowRef, watch } from 'vue'
import type { Page, Paged } from '@/net/serviceTable'
import { usePagedList } from '../lists/pagedList'

interface OrderState<S> {
  title: string
  value: S
  /** A badge tells how much waits there. */
  counted?: boolean
}

/**
 * The lists behind `StateTabs`: one for each state, that comes page by page. `search` begins them all anew.
 * `refresh` is for who comes back: the tab and the place in it stay, the orders come as they are now. Only what is
 * seen is asked for: the list that shows, and those with a badge.
 */
export function useStateLists<T extends object, Q extends object, S extends string | number>(
  states: OrderState<S>[],
  ask: (state: S, query: Q & Page) => Promise<Partial<Paged<T>>>,
  /** What is searched for until somebody searches. */
  question: Q,
) {
  const shown = shallowRef(states[0]!.value)
  const all = states.map((state) => ({
    ...state,
    list: usePagedList<T, Q>((query) => ask(state.value, query)),
    isFresh: false,
  }))
  type StateList = (typeof all)[number]
  const find = (value: S) => all.find((one) => one.value === value)!

  function bring(one: StateList) {
    if (one.isFresh && one.list.state !== 'failed') return
    one.isFresh = true
    void (one.list.query ? one.list.reload() : one.list.search(question))
  }
  watch(shown, (value) => bring(find(value)))
  // Whoever tries again in one tab waits for the badges of the others, too.
  watch(
    () => find(shown.value).list.state,
    (state, before) => {
      if (state !== 'loading' || before !== 'failed') return
      for (const { list } of all) if (list.state === 'failed') void list.more()
    },
  )

  function refresh() {
    for (const one of all) one.isFresh = false
    for (const one of all) if (one.counted || one.value === shown.value) bring(one)
  }

  return {
    shown,
    tabs: computed(() =>
      all.map(({ title, value, counted, list }) => ({ title, value, count: counted ? list.total : 0 })),
    ),
    listOf: (value: S) => find(value).list,
    search(query: Q) {
      question = query
      for (const { list } of all) list.clear()
      refresh()
    },
    refresh,
  }
}
