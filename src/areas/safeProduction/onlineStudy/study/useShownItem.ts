import { shallowRef } from 'vue'
import type { StudyItem } from '@/net/safeProdService'
import { useScreen } from '@/shell/navigation'

/** The item that the screen was opened with, for as long as the screen is shown. */
export function useShownItem() {
  const item = shallowRef<StudyItem>()
  useScreen<'news'>({
    entered: ({ query }) => (item.value = query.item?.id === undefined ? undefined : query.item),
    left: () => (item.value = undefined),
  })
  return item
}
