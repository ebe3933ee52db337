import { useLatest } from '@/shell/latest'
import type { MapPage } from '../page/mapPage'
import { dataCheckService } from './dataCheckService'
import type { ReviewOrder } from './orders'

/** Orders to check the network's data. */
export interface DataCheckTools {
  /** Asks anew for the open orders. The present ones stay when that fails, and false is answered. */
  loadOrders: () => Promise<boolean>
  /** Whether the user may raise questions about the data, beside those who have the right for it. */
  mayCreateAndRead: () => Promise<boolean>
  /** Draws the circle that a question is about around the middle of the map. */
  drawQuestionArea: () => void
}

/** Asks for the open orders and keeps them, unless they were asked for again meanwhile. */
export function orderLoader(keep: (orders: ReviewOrder[]) => void) {
  const begin = useLatest()
  return async () => {
    const isLatest = begin()
    try {
      const orders = await dataCheckService.getUnHandleList(true)
      if (isLatest()) keep(orders)
      return true
    } catch (error) {
      console.error('获取核查工单错误', error)
      return false
    }
  }
}

export const mayCreateAndRead = async () => Boolean(await dataCheckService.checkUserHasCreateAndReadRole())

export const dataCheckTools = (page: MapPage): DataCheckTools => ({
  loadOrders: orderLoader((orders) => (page.orderList = orders)),
  mayCreateAndRead,
  drawQuestionArea: () => void (page.problemReportWKT = page.drawCircle(page.baseView.center, page.distance)),
})
