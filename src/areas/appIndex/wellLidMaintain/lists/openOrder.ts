import type { CoverRepairDict, CoverRepairOrder } from '@/net/coverRepairService'
import { openScreen } from '@/shell/navigation'
import { coverRepairStore } from '../coverRepairStore'
import { openingOf } from '../roles'

export const openDetail = (detailData: CoverRepairOrder, { orderTypeList, dispatchWayList }: CoverRepairDict) =>
  openScreen('wellLidMaintainDetail', { params: { detailData, orderTypeList, dispatchWayList } })

/** Opens the screen on which the user can do the most with an order. */
export function openOrder(order: CoverRepairOrder, dict: CoverRepairDict) {
  const pageType = openingOf(order, coverRepairStore.getRoles())
  if (pageType === 'detail') void openDetail(order, dict)
  else if (pageType) void openScreen('wellLidMaintainExecution_detail', { params: { order, pageType, back: -1 } })
}
