import type { DeviceWorkOrder, OrderSubState } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** An order has moved on by what was done on another screen. Who shows it shows that. */
    'order-changed': { orderSeq: Id; state: DeviceWorkOrder['state']; subState: OrderSubState }
  }
}
