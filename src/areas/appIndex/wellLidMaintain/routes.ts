import { at, bareFrame, screen, within } from '@/shell/screen'
import { withHouseholds } from '../page/householdView'

declare module '@/shell/screen' {
  interface Screens {
    wellLidMaintain: Undeclared
    wellLidMaintainList: Undeclared
    wellLidMaintainListByWell: Undeclared
    wellLidMaintainDetail: Undeclared
    wellLidMaintainExecution: Undeclared
    wellLidMaintainExecution_facilitySelect: Undeclared
    wellLidMaintainExecution_detail: Undeclared
    wellLidMaintain_receiveOrder: Undeclared
    wellLidMaintain_receiveList: Undeclared
    wellLidMaintain_scan: Undeclared
  }
}

export const coverRoutes = within(withHouseholds(screen('wellLidMaintain', '井盖维修', bareFrame)), [
  at('list', screen('wellLidMaintainList', '已派工单')),
  at('listByWell', screen('wellLidMaintainListByWell', '本井工单')),
  at('detail', screen('wellLidMaintainDetail', '工单详情')),
  within(at('execution', screen('wellLidMaintainExecution', '新增工单', bareFrame)), [
    at('facilitySelect', screen('wellLidMaintainExecution_facilitySelect', '选择井盖')),
    at('detail', screen('wellLidMaintainExecution_detail', '井盖维修工单')),
  ]),
  at('receiveOrder', screen('wellLidMaintain_receiveOrder', '甲供井盖接收单')),
  at('receiveList', screen('wellLidMaintain_receiveList', '甲供井盖接收列表')),
  at('scan', screen('wellLidMaintain_scan', '甲供井盖扫一扫')),
])
