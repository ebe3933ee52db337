import { screen } from '@/shell/screen'
import type { FarmInspectionRecord, ListType, UploadInfo } from './types'

declare module '@/shell/screen' {
  interface Screens {
    /**
     * With `facility`, the JSON text of an order's `FarmFacility`, it shows that with the order, and leads back to the
     * list `type`.
     */
    appFarmPollutionInspection: {
      query?: { facility?: string; uploadInfo?: UploadInfo; from?: 'orderDetailPage'; type?: ListType }
    }
    /** `facilityDetail` is the JSON text of a `PickedFacility`. */
    inspectionRecordReport: { query: { facilityDetail: string } }
    inspectionProblemReport: { query: { facilityDetail: string; reportType?: string } }
    farmProblemReportList: { query: { type: ListType } }
    inspectionProblemDetail: { query: { id: string | number; from: ListType } }
    inspectionProblemHandle: Screens['inspectionProblemDetail']
    inspectionRecordDetail: { query: { orderDetail: FarmInspectionRecord } }
    allRecordList: { query?: { type?: string } }
  }
}

/** An order is handled on the screen that shows it. */
const problemDetail = () => import('./orders/InspectionProblemDetail.vue')

export const farmRoutes = [
  screen('appFarmPollutionInspection', '农污巡检', () => import('./map/AppFarmPollutionInspection.vue')),
  screen('inspectionRecordReport', '日常巡检表', () => import('./report/InspectionRecordReport.vue')),
  screen('inspectionProblemReport', '农污问题上报', () => import('./report/InspectionProblemReport.vue')),
  screen('farmProblemReportList', '问题列表', () => import('./orders/FarmProblemReportList.vue')),
  screen('inspectionProblemDetail', '农污问题上报详情', problemDetail),
  screen('inspectionProblemHandle', '农污问题处理', problemDetail),
  screen('inspectionRecordDetail', '巡检记录上报详情', () => import('./records/InspectionRecordDetail.vue')),
  screen('allRecordList', '巡检列表', () => import('./records/AllRecordList.vue')),
]
