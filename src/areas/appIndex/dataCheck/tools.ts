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
  /** Steps back from the map as far as the whole circle needs. The middle stays under the crosshair. */
  showQuestionArea: () => void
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
  showQuestionArea() {
    const { center, extent, width, height, zoom } = page.baseView
    const { left, top, right, bottom } = page.baseView.uncovered()
    const room = Math.min(width / 2 - left, right - width / 2, height / 2 - top, bottom - height / 2)
    const radius = (page.distance / extent.width) * width
    // Each level shows twice as much.
    const levels = Math.ceil(Math.log2(radius / Math.max(room, 1)))
    if (levels > 0) page.setMapCenter(center.x, center.y, zoom - levels)
  },
})
