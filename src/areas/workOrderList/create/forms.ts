import type { OrderType } from '@/net/deviceIotService'
import { formAssistApply } from './formAssistApply'
import { formDailyMaintain } from './formDailyMaintain'
import { formdDataError } from './formdDataError'
import { formdDviceError } from './formdDviceError'
import { formDeviceMove } from './formDeviceMove'
import { formDeviceTakeDown } from './formDeviceTakeDown'
import type { Opening, OrderForm } from './opening'

/** By type of order. Calling one begins a form anew. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each form has fields of its own
export const forms: Record<OrderType, (opening: Opening) => OrderForm<any>> = {
  0: formDailyMaintain,
  1: formDeviceMove,
  2: formDeviceTakeDown,
  3: formAssistApply,
  4: formdDataError,
  5: formdDviceError,
}
