/*
 * Lists the routes of the order screens: two keep the path that `screen` gives them, the other six
 * move below `/order`.
 */
import { at, screen } from '@/shell/screen'

export const workOrderRoutes = [
  screen('workOrderList', '监测设备工单'),
  screen('workOrderListOld', '设备旧工单'),
  ...[
    screen('orderList', '设备工单', () => import('./OrderList.vue')),
    screen('orderDetail', '工单详情'),
    screen('orderDetail-old', '工单详情'),
    screen('orderCreate', '工单上报'),
    screen('handleDone', '维修记录'),
    screen('extensionApply', '工单延期申请'),
  ].map((record) => at(`/order${record.path}`, record)),
]
