import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { isSame } from '@/net/ownChanges'
import type { Page } from '@/net/serviceTable'
import { type ListAnswer, type ListOptions, usePagedList } from './pagedList'

/** What a list is asked for: its filters and choices, and the keyword without blanks around it. */
export type ListQuery<F, C> = F & C & { keyword: string }

interface Options<T, F, C> extends ListOptions<T> {
  ask: (query: ListQuery<F, C> & Page) => Promise<ListAnswer<T>>
  /** The filter sheet as it is at first. What is entered there counts from `apply` on. Plain JSON values. */
  filters?: () => F
  /** Tabs and chips as they are at first. A change counts at once, and resetting the filters leaves them alone. */
  choices?: () => C
  /** Milliseconds without typing after which the keyword is searched for. */
  pause?: number
  /** Resetting the filters empties the keyword too. */
  resetsKeyword?: boolean
  /** Called with each new search, for the counts and charts that go with the list. */
  searched?: (query: ListQuery<F, C>) => void
}

const copy = <V>(value: V): V => JSON.parse(JSON.stringify(value))

/** A paged list with a keyword, a filter sheet and tabs or chips. It asks nothing before `enter` or `restart`. */
export function useFilteredList<T extends object, F extends object = object, C extends object = object>({
  ask,
  filters = () => ({}) as F,
  choices: firstChoices = () => ({}) as C,
  pageSize,
  pause = 500,
  resetsKeyword,
  failed,
  one,
  searched,
}: Options<T, F, C>) {
  const paged = usePagedList<T, ListQuery<F, C>>(ask, { pageSize, failed, one })
  const keyword = ref('')
  const pending = reactive(filters()) as F
  const choices = reactive(firstChoices()) as C
  const unfiltered = shallowRef(filters())
  const applied = shallowRef(unfiltered.value)
  const scrollTop = ref(0)
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  const question = () => copy({ ...applied.value, ...choices, keyword: keyword.value.trim() }) as ListQuery<F, C>
  const isNew = () => paged.query !== undefined && !isSame(question(), paged.query)

  function search() {
    clearTimeout(timer)
    scrollTop.value = 0
    const query = question()
    searched?.(query)
    return paged.search(query)
  }
  const searchIfNew = () => void (isNew() && search())

  watch(keyword, () => {
    clearTimeout(timer)
    timer = setTimeout(searchIfNew, pause)
  })
  watch(() => JSON.stringify(choices), searchIfNew)

  function replace<V extends object>(target: V, values: V) {
    for (const field of Object.keys(target)) if (!(field in values)) delete target[field as keyof V]
    Object.assign(target, copy(values))
  }
  /** Puts the applied filters back into the sheet. */
  const discard = () => replace(pending, applied.value)

  /** Takes the filters back; choices stay, and mostly the keyword. */
  function reset() {
    if (resetsKeyword) keyword.value = ''
    applied.value = unfiltered.value = filters()
    discard()
    return search()
  }

  /** Everything as at first, but for the given choices. */
  function restart(preset: Partial<C> = {}) {
    keyword.value = ''
    replace(choices, { ...firstChoices(), ...preset })
    return reset()
  }

  const list = {
    keyword,
    pending,
    choices,
    applied: computed(() => applied.value),
    isFiltered: computed(() => !isSame(applied.value, unfiltered.value)),
    /** Where the view was scrolled to, for a view that is built anew. */
    scrollTop,
    keepPlace: (top: number) => void (scrollTop.value = top),
    setKeyword: (typed: string) => void (keyword.value = typed),
    items: computed(() => paged.items),
    total: computed(() => paged.total),
    state: computed(() => paged.state),
    error: computed(() => paged.error),
    query: computed(() => paged.query),
    more: paged.more,
    /** The same records as they are now; the place in the list stays. */
    reload: paged.reload,
    change: paged.change,
    current: paged.current,
    search,
    discard,
    reset,
    restart,
    apply() {
      applied.value = copy(pending)
      return search()
    },
    /** For each visit: the first one, and one with `shouldReload`, begin afresh; others find all as it was left. */
    async enter(shouldReload?: unknown, preset?: Partial<C>) {
      if (shouldReload || !paged.query) await restart(preset)
      else if (paged.state === 'failed') await paged.more()
    },
  }
  return reactive(list) as unknown as Unwrapped<typeof list>
}

type Unwrapped<R> = {
  [K in keyof R]: K extends 'pending' | 'choices' ? R[K] : R[K] extends { value: infer V } ? V : R[K]
}

export type FilteredList<T extends object, F extends object = object, C extends object = object> = ReturnType<
  typeof useFilteredList<T, F, C>
>
