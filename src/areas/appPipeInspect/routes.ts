import type { PatrolAreaKeyNode } from '@/net/patrolService'
import { screen } from '@/shell/screen'
import type { SubjectType } from './map/mapObjects'
import type { FacilityRecord } from './map/patrolFacilityQuery'

/** What a report page is opened with. */
export interface ReportQuery {
  subjectType: SubjectType
  facilityInfo: FacilityRecord
  /** Metres that the finger covered on the map. */
  bufferDistance: number
}

/** Has the map page show where a problem lies. */
interface PointQuery {
  pointInfo?: { type: string; address: string; x?: number; y?: number; wkt?: string }
}

declare module '@/shell/screen' {
  interface Screens {
    'in-patrolSubject': {
      query?: PointQuery & {
        /** The report of the well `wellData` wants one of its pipes picked, or with `isViewPipe` shown. */
        isConnectPipe?: boolean
        wellData?: FacilityRecord
        pipeInfo?: FacilityRecord
        isViewPipe?: boolean
      }
    }
    'in-cleanSubject': {
      /** A report page wants its work range shown and picked. */
      query?: PointQuery & { isFromReportPage?: boolean }
    }
    'in-pipeModify': TakesNothing
    'in-keyPointCheckIn': { query: { keyPointInfo: PatrolAreaKeyNode; inspectionPerformanceText?: string } }
    'in-openWellReport': { query: ReportQuery }
    'in-otherProblemReport': { query: ReportQuery }
    'in-taggedPipeReport': { query: ReportQuery }
    'in-completeCleanReport': { query: { isEndClean: boolean } }
    'in-cleanOrderReport': TakesNothing
  }
}

/** The screens of the patrol sub-app. */
export const patrolRouteList = [
  screen('in-patrolSubject', '管网巡查', () => import('./patrol/AppInspectionModule.vue')),
  screen('in-cleanSubject', '清疏养护', () => import('./clean/CleanSubject.vue')),
  screen('in-pipeModify', '管线迁改', () => import('./relocation/PipeModify.vue')),
  screen('in-keyPointCheckIn', '关键节点打卡', () => import('./patrol/LastKeyPointPage.vue')),
  screen('in-openWellReport', '开井上报', () => import('./report/OpenWellReportPage.vue')),
  screen('in-otherProblemReport', '其他问题上报', () => import('./report/OtherProblemReportPage.vue')),
  screen('in-taggedPipeReport', '挂牌管网上报', () => import('./report/TaggedPipeReportPage.vue')),
  screen('in-completeCleanReport', '已完成清疏情况上报', () => import('./clean/CompleteCleanReportPage.vue')),
  screen('in-cleanOrderReport', '清疏工单上报', () => import('./clean/CleanOrderReportPage.vue')),
]
