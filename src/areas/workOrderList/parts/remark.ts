import { deviceIotFacade } from '@/net/deviceIotFacade'

/** Adds to an order's trail, beside everything else: no step waits for it or fails with it. */
export function remark(comment: Parameters<typeof deviceIotFacade.addWorkFlowComment>[0]) {
  deviceIotFacade.addWorkFlowComment(comment).catch((error) => console.error('[失败]添加工单评论', error))
}
