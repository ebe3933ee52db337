import type { DeviceWorkOrder, OrderSubState } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** An order has moved on by what was done on another screen. Who shows it shows that. */
    'order-changed': { orderSeq: Id; state: DeviceWorkOrder['state']; subState: OrderSubState }
    /** The same for an order of the earlier work flow that was handled. Only the server knows its next state. */
    'legacy-order-handled': void
  }
}
