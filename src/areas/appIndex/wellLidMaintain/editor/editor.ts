import { reactive } from 'vue'
import { firstFault, isBlank, type Check } from '@/components/form/formRows'
import { mapUtils } from '@/map/mapUtils'
import type { Order } from '../order'
import { createAcceptanceTab } from './acceptanceTab'
import { createOrderTypeTab } from './orderTypeTab'
import { pageTypes, tabNames, type TabId } from './pageTypes'
import { createProcessingOpinionTab } from './processingOpinionTab'
import { prefixed, type EditorTab, type TabContext, type WorkingOrder } from './tab'
import { createTakePicturesTab } from './takePicturesTab'

export interface Opening extends Omit<TabContext, 'order'> {
  /** The order as it came. It is never changed. */
  originOrder: Order
}

const baseChecks = Object.entries({ company: '分公司', district: '行政区', zone: '片区', address: '地址' }).map(
  ([field, label]): Check<Order> => [(order) => isBlank(order[field as keyof Order]), `${label}不能为空`],
)

/** One opening of the editor: the working copy, and the tabs that edit it. */
export function createEditor({ originOrder, ...opening }: Opening) {
  const order = reactive<WorkingOrder>(mapUtils.deepClone(originOrder))
  const context = { ...opening, order }
  const { pageType } = opening
  const { edited } = pageTypes[pageType]

  const tabs = {
    // Nothing can be typed there: it shows the working order itself.
    baseInfo: { checkData: (prefix = '') => prefixed(prefix, firstFault(baseChecks, order)), updateOrder() {} },
    orderType: createOrderTypeTab(context),
    processingOpinion: createProcessingOpinionTab(context),
    takePictures: createTakePicturesTab(context),
    acceptance: createAcceptanceTab(context),
  } satisfies Record<TabId, EditorTab>

  return {
    pageType,
    originOrder,
    order,
    tabs,

    isComplete: (id: TabId) => !edited.includes(id) || !tabs[id].checkData(),
    leaveTab: (id: TabId) => void (edited.includes(id) && tabs[id].updateOrder()),

    /** The first tab that is incomplete. Each one writes before the next is checked, which may depend on it. */
    checkAllData() {
      for (const id of edited) {
        const message = tabs[id].checkData(`${tabNames[id]}-`)
        if (message) return { id, message }
        tabs[id].updateOrder()
      }
      return undefined
    },
    updateAllData: () => edited.forEach((id) => tabs[id].updateOrder()),
    photos: () => edited.flatMap((id) => (tabs[id] as EditorTab).photos?.() ?? []),
  }
}

export type Editor = ReturnType<typeof createEditor>
