import { shallowRef, watch } from 'vue'
import { hasSameId } from './pagedList'

interface Source<T> {
  items: T[]
  change: (stored: Partial<T>) => void
}

/**
 * The record that a detail shows in a list's place. It stays the list's own: it follows when the list is loaded again,
 * and `change` tells both what the detail has stored.
 */
export function useOpenedRecord<T extends object>(list: Source<T>) {
  const record = shallowRef<T>()

  watch(
    () => list.items,
    (items) => {
      const shown = record.value
      if (shown) record.value = items.find((item) => hasSameId(item, shown)) ?? shown
    },
    { flush: 'sync' },
  )

  function change(stored: Partial<T>) {
    const changed = Object.assign({}, record.value, stored)
    record.value = changed
    list.change('id' in changed ? { ...stored, id: changed.id } : stored)
  }

  return { record, change }
}
