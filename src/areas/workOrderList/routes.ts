import { at, screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    workOrderList: Undeclared
    workOrderListOld: Undeclared
    orderList: Undeclared
    orderDetail: Undeclared
    'orderDetail-old': Undeclared
    orderCreate: Undeclared
    handleDone: Undeclared
    extensionApply: Undeclared
  }
}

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
