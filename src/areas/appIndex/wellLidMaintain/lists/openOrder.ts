import type { CoverRepairDict, CoverRepairOrder } from '@/net/coverRepairService'
import { openScreen } from '@/shell/navigation'
import { coverRepairStore } from '../coverRepairStore'
import { openingOf } from '../roles'

export const openDetail = (detailData: CoverRepairOrder, { orderTypeList, dispatchWayList }: CoverRepairDict) =>
  openScreen('wellLidMaintainDetail', { params: { detailData, orderTypeList, dispatchWayList } })

/** Opens the screen on which the user can do the most with an order. Answers whether there is one. */
export function openOrder(order: CoverRepairOrder, dict: CoverRepairDict, isRedeploy = false): boolean {
  const pageType = openingOf(order, coverRepairStore.getRoles(), isRedeploy)
  if (pageType === 'detail') void openDetail(order, dict)
  else if (pageType) void openScreen('wellLidMaintainExecution_detail', { params: { order, pageType, back: -1 } })
  return Boolean(pageType)
}
