/*
 * Declares the screens of cover repair, what each must be given when opened, and how they nest
 * below the home screen. The types extend the shell's `Screens`, and the route tree uses the same
 * names, so a screen that is added or renamed has to change in both places. Pages are imported on
 * demand.
 */
import type {
  CoverOption,
  CoverRepairOrder,
  CoverWellArea,
  CoverWellPoint,
  StoredReceiveRecord,
} from '@/net/coverRepairService'
import { at, bareFrame, screen, within } from '@/shell/screen'
import { withHouseholds } from '../page/householdView'
import type { PageType } from './editor/pageTypes'

/**
 * `pageType` tells the two forms apart: a new order starts from a well and its area, while every
 * other type needs an existing order and the way back.
 */
export type EditorParams =
  | { pageType: 'add'; point: CoverWellPoint; areaInfo: CoverWellArea & { address: string } }
  /** `back` counts the steps of the history, as a negative number, that lead to the list. */
  | { pageType: Exclude<PageType, 'add'>; order: CoverRepairOrder; back: number }

/**
 * The opener hands over the option lists along with the order.
 */
export interface DetailParams {
  detailData: CoverRepairOrder
  orderTypeList: CoverOption[]
  dispatchWayList: CoverOption[]
}

/**
 * Merges these names into the shell's own interface, so each key must equal the first argument of
 * its `screen()` call.
 */
declare module '@/shell/screen' {
  interface Screens {
    wellLidMaintain: { query?: { isFromPatrolRecord?: string | number | boolean } }
    wellLidMaintainList: TakesNothing
    wellLidMaintainListByWell: { params: { point: CoverWellPoint } }
    wellLidMaintainDetail: { params: DetailParams }
    /**
     * Has no page of its own, only a bare frame around the well selection and the editor.
     */
    wellLidMaintainExecution: TakesNothing
    wellLidMaintainExecution_facilitySelect: {
      /**
       * `point` is optional for all three types, so the page must cope without one.
       */
      params: { pageType: 'add' | 'viewInMap' | 'view'; point?: CoverWellPoint }
    }
    wellLidMaintainExecution_detail: { params: EditorParams }
    wellLidMaintain_receiveOrder: { params: { pageType: 'add' | 'edit' | 'view'; order?: StoredReceiveRecord } }
    wellLidMaintain_receiveList: TakesNothing
    wellLidMaintain_scan: TakesNothing
  }
}

const home = screen('wellLidMaintain', '井盖维修', () => import('./WellLidMaintain.vue'))

/**
 * 'detail' occurs twice, directly below the home screen and below 'execution'. The screen names
 * keep the read-only page and the editor apart.
 */
export const coverRoutes = within(withHouseholds(home), [
  at(
    'list',
    screen('wellLidMaintainList', '已派工单', () => import('./lists/OrderList.vue')),
  ),
  at(
    'listByWell',
    screen('wellLidMaintainListByWell', '本井工单', () => import('./lists/ListByWell.vue')),
  ),
  at(
    'detail',
    screen('wellLidMaintainDetail', '工单详情', () => import('./detail/OrderDetail.vue')),
  ),
  within(at('execution', screen('wellLidMaintainExecution', '新增工单', bareFrame)), [
    at(
      'facilitySelect',
      screen('wellLidMaintainExecution_facilitySelect', '选择井盖', () => import('./FacilitySelect.vue')),
    ),
    at(
      'detail',
      screen('wellLidMaintainExecution_detail', '井盖维修工单', () => import('./editor/OrderEditor.vue')),
    ),
  ]),
  at(
    'receiveOrder',
    screen('wellLidMaintain_receiveOrder', '甲供井盖接收单', () => import('./covers/ReceiveOrder.vue')),
  ),
  at(
    'receiveList',
    screen('wellLidMaintain_receiveList', '甲供井盖接收列表', () => import('./covers/ReceiveList.vue')),
  ),
  at(
    'scan',
    screen('wellLidMaintain_scan', '甲供井盖扫一扫', () => import('./covers/CoverScan.vue')),
  ),
])
