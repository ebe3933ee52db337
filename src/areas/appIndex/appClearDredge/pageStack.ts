/*
 * Keeps the visited pages as a list whose last entry is the page on screen, or '' when the list is
 * empty. Every move goes through one inner function, which swaps in a new list, because a shallow
 * ref does not notice changes inside its array.
 */
import { computed, shallowRef } from 'vue'

export const listPages = ['allOrder', 'planOrder', 'temporaryOrder'] as const
export const detailPages = [
  'orderDetail',
  'orderPreviewMap',
  'orderCreateMap',
  'orderEditMap',
  'orderEditMap2',
  'problemBootList',
  'problemBootDetail',
  'problemBootAdd',
  'problemBootPreviewMap',
] as const

/** Empty while the panel is closed. */
export type PageType = (typeof listPages)[number] | (typeof detailPages)[number] | ''

export const isAmong = (pages: readonly PageType[], page: string) => pages.includes(page as PageType)

/** The pages that were visited, so that "back" walks them in reverse. */
export function createPageStack() {
  const historyPageType = shallowRef<PageType[]>([])
  const lastPageType = shallowRef<PageType>('')
  const pageType = computed(() => historyPageType.value.at(-1) ?? '')

  // The page being left has to be noted first, as `pageType` follows the history as soon as that
  // is replaced.
  function show(history: PageType[]) {
    lastPageType.value = pageType.value
    historyPageType.value = history
  }

  return {
    pageType,
    lastPageType,
    restart: (first: PageType) => show(first ? [first] : []),
    // With `replace` the new page takes the place of the top one: [allOrder, orderDetail] becomes
    // [allOrder, name]. Naming the current page changes nothing and answers false, so
    // `lastPageType` keeps its value too.
    setPageType(name: PageType, replace = false) {
      if (name === pageType.value) return false
      show([...historyPageType.value.slice(0, replace ? -1 : undefined), name])
      return true
    },
    goBack: () => show(historyPageType.value.slice(0, -1)),
  }
}
export type PageStack = ReturnType<typeof createPageStack>
