import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { Id } from '@/net/serviceTable'
import { userId } from '../parts/requestsByWorkNo'

/** An anomaly (4) or a fault (5) that was dealt with, or that needs more time, as the screens with orders tell it. */
export interface OrderAtWork {
  reportType: 4 | 5
  workNo: Id
  /** It is late, and the user is one of those who should have been in time. */
  isOverdue?: boolean
}

/** Under which number, and as what kind, photos are kept. */
export interface PhotosOwner {
  bizId: Id
  bizType: string
}

/** Adds to an order's trail, beside everything else: no step waits for it or fails with it. */
export function remark(comment: Parameters<typeof deviceIotFacade.addWorkFlowComment>[0]) {
  deviceIotFacade.addWorkFlowComment(comment).catch((error) => console.error('[失败]添加工单评论', error))
}

export function remarkOverdue({ workNo, isOverdue }: OrderAtWork) {
  if (isOverdue) remark({ workNo, description: '已逾期重新处理', commentatorId: userId() })
}
