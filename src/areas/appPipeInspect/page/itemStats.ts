import { reactive } from 'vue'
import { useScreen } from '@/shell/navigation'

/** The counters of a page's tools, asked for each time the page is shown. One that fails stays as it was. */
export function useItemStats<K extends string>(counters: Record<K, () => Promise<number | undefined>>) {
  const keys = Object.keys(counters) as K[]
  const itemStats = reactive(Object.fromEntries(keys.map((key) => [key, 0]))) as Record<K, number>

  function getItemStatCount() {
    for (const key of keys) {
      counters[key]().then(
        (count) => (itemStats[key] = Number(count) || 0),
        () => {},
      )
    }
  }
  useScreen({ entered: getItemStatCount })
  return { itemStats, getItemStatCount }
}
