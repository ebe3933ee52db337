/*
 * Ties the names of the two record pages to the visit data each one takes as params, and loads
 * each page's component only on demand.
 */
import type { WashVisit } from '../cleanPipe/washRecord'
import type { RiskVisit } from '../earthRisk/riskRecord'
import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    cleanOrderDetail: { params: WashVisit }
    earthRiskOrderDetail: { params: RiskVisit }
  }
}

export const dredgeRoutes = [
  screen('cleanOrderDetail', '作业详情', () => import('../cleanPipe/CleanOrderDetail.vue')),
  screen('earthRiskOrderDetail', '地陷详情', () => import('../earthRisk/EarthRiskOrderDetail.vue')),
]
