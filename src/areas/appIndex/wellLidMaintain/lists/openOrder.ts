import { sameCode } from '@/components/form/options'
import type { CoverRepairDict, CoverRepairOrder } from '@/net/coverRepairService'
import { openScreen } from '@/shell/navigation'
import { coverRepairStore } from '../coverRepairStore'
import { openingOf } from '../roles'

export const openDetail = (detailData: CoverRepairOrder, { orderTypeList, dispatchWayList }: CoverRepairDict) =>
  openScreen('wellLidMaintainDetail', { params: { detailData, orderTypeList, dispatchWayList } })

/**
 * Opens the screen on which the user can do the most with an order. The editor begins with it as `current` reads it.
 * The detail page opens at once, and reads it anew by itself.
 */
export async function openOrder(
  listed: CoverRepairOrder,
  dict: CoverRepairDict,
  current: () => Promise<CoverRepairOrder | undefined>,
) {
  const roles = coverRepairStore.getRoles()
  const order = openingOf(listed, roles) === 'detail' ? listed : await current()
  if (!order) return
  // What the user may do in its new state only the list tells.
  if (!sameCode(order.status, listed.status)) coverRepairStore.hadUpdate.list = true
  const pageType = openingOf(order, roles)
  if (pageType === 'detail') void openDetail(order, dict)
  else if (pageType) void openScreen('wellLidMaintainExecution_detail', { params: { order, pageType, back: -1 } })
}
