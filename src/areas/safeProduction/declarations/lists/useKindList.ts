import { computed, reactive, toRefs } from 'vue'
import { useFilteredList } from '@/components/lists/filteredList'
import type { DeclarationRow } from '@/net/safeProdService'
import { isSet, noFilters, type FilterRow, type Filters } from './filters'

type Options<C extends object> = Omit<Parameters<typeof useFilteredList<DeclarationRow, Filters, C>>[0], 'filters'>

/**
 * A list whose filter sheet follows the kind that it shows. Another kind keeps what is in force, until its own sheet
 * is confirmed; but only what that sheet shows marks the list as filtered.
 */
export function useKindList<C extends object>(options: Options<C>, rowsOf: (choices: C) => FilterRow[]) {
  const list = useFilteredList<DeclarationRow, Filters, C>({ ...options, filters: noFilters })
  const filterRows = computed(() => rowsOf(list.choices))

  function apply() {
    const shown = filterRows.value.map(({ field }) => [field, list.pending[field]])
    Object.assign(list.pending, noFilters(), Object.fromEntries(shown))
    return list.apply()
  }

  const isFiltered = computed(() => filterRows.value.some(({ field }) => isSet(list.applied[field])))
  return { list: reactive({ ...toRefs(list), isFiltered, apply }) as unknown as typeof list, filterRows }
}
