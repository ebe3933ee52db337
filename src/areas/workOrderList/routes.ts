/*
 * Declares what each work order screen must be handed and builds the route list that loads their
 * views. The `Screens` entries describe query and params for type checking, while
 * `workOrderRoutes` supplies the records at run time. Each view sits behind a dynamic import, so
 * its code is fetched only when its loader is called.
 */
import type { DeviceWorkOrder, OrderType } from '@/net/deviceIotService'
import { at, screen } from '@/shell/screen'
import type { FacilityInfo } from './facilityInfo'
import type { DelayedOrder } from './handling/delayApplication'
import type { HandledOrder } from './handling/fileHandling'
import type { ListedLegacyOrder } from './vocabulary'

/**
 * Merges these keys into the interface of the shell module; the block leaves nothing behind at run
 * time.
 */
declare module '@/shell/screen' {
  interface Screens {
    workOrderList: { params?: { resetTab?: boolean } }
    workOrderListOld: { params?: { resetTab?: boolean } }
    orderList: { query: { orderType: number; facilityInfo?: FacilityInfo }; params?: { from?: ScreenName } }
    orderDetail: { query: { orderData: DeviceWorkOrder; facilityInfo?: FacilityInfo } }
    'orderDetail-old': {
      /**
       * Takes the earlier work flow's record, with numbers for type and state, so a
       * `DeviceWorkOrder` does not belong here.
       */
      query: { orderData: ListedLegacyOrder; reportTypeArr?: OrderType[]; facilityInfo?: FacilityInfo }
    }
    orderCreate: { query: { type: OrderType; facilityInfo?: FacilityInfo; orderData?: DeviceWorkOrder } }
    handleDone: { query: HandledOrder }
    extensionApply: { query: DelayedOrder }
  }
}

/**
 * The two work order lists keep the path that `screen` gave them; the six spread in after them are
 * placed again with `/order` before it.
 */
export const workOrderRoutes = [
  screen('workOrderList', '监测设备工单', () => import('./lists/WorkOrderList.vue')),
  screen('workOrderListOld', '监测设备工单', () => import('./lists/LegacyOrderList.vue')),
  ...[
    screen('orderList', '设备工单', () => import('./lists/OrderList.vue')),
    screen('orderDetail', '工单详情', () => import('./detail/OrderDetail.vue')),
    screen('orderDetail-old', '工单详情', () => import('./legacy/LegacyOrderDetail.vue')),
    screen('orderCreate', '工单上报', () => import('./create/OrderCreate.vue')),
    screen('handleDone', '维修记录', () => import('./handling/HandleDone.vue')),
    screen('extensionApply', '工单延期申请', () => import('./handling/ExtensionApply.vue')),
  ].map((record) => at(`/order${record.path}`, record)),
]
