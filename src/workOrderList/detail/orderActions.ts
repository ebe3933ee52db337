import type { OrderPage } from './orderPage'

/** The answers of whoever has to confirm that a device was moved or removed. */
export type Confirmation = '确认迁移' | '没有迁移' | '确认拆除' | '没有拆除'

/** What runs behind the buttons of an order. Call it in the screen's set-up. */
export function useOrderActions(page: () => OrderPage) {
  const upcoming = async () => void page()
  return {
    /** "开始处理", or "拒绝处理" of a request for help. */
    startProcessDeviceError: (agree: boolean): Promise<void> => upcoming().then(() => void agree),
    /** Done or called off. With an answer it is the user who says whether the device was moved or removed. */
    handleDone: (done: boolean, answer?: Confirmation): Promise<void> => upcoming().then(() => void [done, answer]),
    orderReview: (approve: boolean): Promise<void> => upcoming().then(() => void approve),
    /** The answer to who asked for more time. */
    delayReview: (agree: boolean): Promise<void> => upcoming().then(() => void agree),
    /** "申请下线": raises a take-down from this order. */
    createOrder: (type: 2): Promise<void> => upcoming().then(() => void type),
  }
}
