import type { EcNotice } from '@/net/emergencyService'
import { screen } from '@/shell/screen'
import type { PickerQuery } from './picker/picks'
import type { NoticeQuery, TurnOutQuery } from './turnOut/turnOutQuery'

declare module '@/shell/screen' {
  interface Screens {
    emergencyCommand: TakesNothing
    ecHandleMap: { query: PickerQuery }
    ecDutyPreparation: { query?: TurnOutQuery }
    ecDutyReport: { query?: NoticeQuery; params?: { isAutoArrivedSignIn?: boolean } }
    ecDutyHandover: { query?: NoticeQuery }
    ecSelectMember: { query: { page: 'ecHome' | 'ecDutyPreparation' } }
    ecPlanList: Undeclared
    ecPlanDetail: Undeclared
    ecScanQRCode: TakesNothing
    ecWaterPointDetail: Undeclared
    ecContingencyPlanRecord: Undeclared
    ecContingencyPlanRecordDetail: Undeclared
    ecStatisticAnalysis: Undeclared
    ecWaterlogStaticsList: Undeclared
    ecWaterlogStaticsDetail: Undeclared
    ecPatrolSafetyInfo: Undeclared
    ecPatrolSafetyInfoList: Undeclared
    ecPatrolSafetyInfoDetail: Undeclared
    ecInfoPush: Undeclared
    ecTeamDetail: Undeclared
    ecWeatherInfo: Undeclared
    ecNoticeDefault: TakesNothing
    ecNoticeDetail: { query: { noticeDetail: EcNotice } }
  }
}

export const emergencyRoutes = [
  screen('emergencyCommand', '应急调度', () => import('./home/EmergencyCommand.vue')),
  screen('ecHandleMap', '选择地点', () => import('./picker/EcHandleMap.vue')),
  screen('ecDutyPreparation', '出勤准备', () => import('./turnOut/EcDutyPreparation.vue')),
  screen('ecDutyReport', '现场情况上报', () => import('./report/EcDutyReport.vue')),
  screen('ecDutyHandover', '交接班', () => import('./turnOut/EcDutyHandover.vue')),
  screen('ecSelectMember', '请选择本组组员', () => import('./turnOut/EcSelectMember.vue')),
  screen('ecPlanList', '预警记录'),
  screen('ecPlanDetail', '预案详情'),
  screen('ecScanQRCode', '扫描二维码', () => import('./equipment/EcScanQRCode.vue')),
  screen('ecWaterPointDetail', '风险点详情'),
  screen('ecContingencyPlanRecord', '调度记录列表'),
  screen('ecContingencyPlanRecordDetail', '调度信息详情'),
  screen('ecStatisticAnalysis', '统计分析'),
  screen('ecWaterlogStaticsList', '风险点'),
  screen('ecWaterlogStaticsDetail', '水浸详细信息'),
  screen('ecPatrolSafetyInfo', '巡防安全信息'),
  screen('ecPatrolSafetyInfoList', '风险点'),
  screen('ecPatrolSafetyInfoDetail', '巡防安全信息'),
  screen('ecInfoPush', '水浸情况推送'),
  screen('ecTeamDetail', '应急队伍详情'),
  screen('ecWeatherInfo', '气象信息'),
  screen('ecNoticeDefault', '通知中心', () => import('./notices/EcNoticeDefault.vue')),
  screen('ecNoticeDetail', '通知中心', () => import('./notices/EcNoticeDetail.vue')),
]
