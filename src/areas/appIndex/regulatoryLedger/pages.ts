import { computed, inject, onScopeDispose, ref, type InjectionKey } from 'vue'
import { confirm } from '@/shell/dialogs'

export type PageType =
  | 'allOrder'
  | 'orderDetail'
  | 'connectFacility'
  | 'regulatoryInfoDetail'
  | 'regulatoryInfoAdd'
  | 'regulatoryInfoPreviewMap'
  | 'pointsTracePreviewMap'
  | 'regulatoryImg'

const fullPages: (PageType | undefined)[] = ['regulatoryInfoDetail', 'regulatoryInfoAdd', 'regulatoryImg']

/** Says what would be lost by leaving a page now, if anything. */
type Loss = () => string | undefined

/** The pages of the ledger, as a stack. A page lives, and keeps its input, for as long as it is on the stack. */
export function createPages() {
  const historyPageType = ref<PageType[]>([])
  const pageType = computed(() => historyPageType.value.at(-1))
  const losses = new Map<PageType, Loss>()
  let isAsking = false

  const lossOf = (types: PageType[]) => types.map((type) => losses.get(type)?.()).find(Boolean)

  async function mayLose(message: string) {
    if (isAsking) return false
    isAsking = true
    const sure = await confirm({ title: '提示', message, confirmText: '离开', cancelText: '继续填写' })
    isAsking = false
    return sure
  }

  const drop = () => void historyPageType.value.pop()

  return {
    pageType,
    coversMap: computed(() => fullPages.includes(pageType.value)),
    holds: (type: PageType) => historyPageType.value.includes(type),
    start: (type?: PageType) => void (historyPageType.value = type ? [type] : []),

    setPageType(type: PageType, replace = false) {
      if (type === pageType.value) return
      if (replace) drop()
      historyPageType.value.push(type)
    },

    /** The user's step back. It asks first where input would be lost. */
    async goBack() {
      const loss = lossOf(historyPageType.value.slice(-1))
      if (!loss || (await mayLose(loss))) drop()
    },

    /** For a page whose work is done. */
    leave: (type: PageType) => void (pageType.value === type && drop()),

    /** Asks before all pages are closed. Answers nothing when there is nothing to ask. */
    askToClose() {
      const loss = lossOf(historyPageType.value)
      return loss ? mayLose(loss) : undefined
    },

    /** Holds for as long as the calling component lives. */
    guard(type: PageType, loss: Loss) {
      losses.set(type, loss)
      onScopeDispose(() => losses.get(type) === loss && losses.delete(type))
    },
  }
}

export const pagesKey: InjectionKey<ReturnType<typeof createPages>> = Symbol('ledgerPages')

export const usePages = () => inject(pagesKey)!
