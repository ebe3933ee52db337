import type { Id } from '@/net/serviceTable'
import { remark } from '../parts/remark'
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

export function remarkOverdue({ workNo, isOverdue }: OrderAtWork) {
  if (isOverdue) remark({ workNo, description: '已逾期重新处理', commentatorId: userId() })
}
