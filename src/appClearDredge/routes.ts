/*
 * Lists two detail screens, by name and title, for the route table.
 */
import { screen } from '@/shell/screen'

export const dredgeRoutes = [screen('cleanOrderDetail', '作业详情'), screen('earthRiskOrderDetail', '地陷详情')]
