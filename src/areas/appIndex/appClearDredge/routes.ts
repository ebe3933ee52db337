import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    cleanOrderDetail: Undeclared
    earthRiskOrderDetail: Undeclared
  }
}

export const dredgeRoutes = [screen('cleanOrderDetail', '作业详情'), screen('earthRiskOrderDetail', '地陷详情')]
