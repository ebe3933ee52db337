import { watch, type Ref } from 'vue'
import type { MapImageLayer, TapEvent } from '@/map/contract'
import type { Id } from '@/net/serviceTable'
import type { OpenOrder } from './order/openOrder'
import type { PageState } from './order/status'
import type { PageStack } from './pageStack'
import type { ClearDredgeOrder } from './records'

export interface ClearDredgeHome extends PageStack {
  /** What the list has opened; a new order has no row. */
  orderDetail: { row?: ClearDredgeOrder; type: PageState }
  /** Whoever stands here gets the taps on the map. See `useMapClick`. */
  mapClick: { cb?: (tap: TapEvent) => unknown }
  qsPositionLayer: MapImageLayer
}

interface OrderList {
  isQsCandidate: Ref<boolean>
  /** The user's orders when the list was last shown; nothing where they could not be read. */
  knownIds: () => Id[] | undefined
}

const views: { home?: ClearDredgeHome; list?: OrderList; detail?: OpenOrder } = {}

/** The live views of the panel. Each registers itself when it is built, which is before any page inside it. */
export const clearDredgeStore = {
  setClearDredgeHome: (home: ClearDredgeHome) => void (views.home = home),
  getClearDredgeHome: () => views.home!,
  setOrderList: (list: OrderList) => void (views.list = list),
  getOrderList: () => views.list!,
  setOrderDetail: (detail: OpenOrder) => void (views.detail = detail),
  getOrderDetail: () => views.detail!,
}

/** Takes the panel's taps while `when` holds. A page that closes after the next one has opened leaves that one's alone. */
export function useMapClick(take: (tap: TapEvent) => unknown, when: () => boolean) {
  const { mapClick } = clearDredgeStore.getClearDredgeHome()
  watch(
    when,
    (isWanted, _, onCleanup) => {
      if (!isWanted) return
      mapClick.cb = take
      onCleanup(() => void (mapClick.cb === take && delete mapClick.cb))
    },
    { immediate: true },
  )
}
