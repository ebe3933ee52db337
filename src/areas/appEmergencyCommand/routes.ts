/*
 * Declares the screens of the emergency area twice: as types that say what must be handed over
 * when one is opened, and as routes that pair a name with a title and a component. Both lists hold
 * the same names, so a new screen needs an entry in each. The components stand behind import
 * functions, so a component is loaded only when its function is called.
 */
import type { EcNotice, PlanRecord, WaterlogRecord } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'
import { screen } from '@/shell/screen'
import type { PickerQuery } from './picker/picks'
import type { NoticeQuery, TurnOutQuery } from './turnOut/turnOutQuery'

/**
 * Merges these entries into the Screens interface of the shell, which needs no edit of that
 * module.
 */
declare module '@/shell/screen' {
  interface Screens {
    emergencyCommand: TakesNothing
    ecHandleMap: { query: PickerQuery }
    ecDutyPreparation: { query?: TurnOutQuery }
    ecDutyReport: { query?: NoticeQuery; params?: { isAutoArrivedSignIn?: boolean } }
    ecDutyHandover: { query?: NoticeQuery }
    /**
     * Any other page is a type error, so a further one has to be added to this union first.
     */
    ecSelectMember: { query: { page: 'ecHome' | 'ecDutyPreparation' } }
    ecPlanList: TakesNothing
    ecPlanDetail: TakesNothing
    ecScanQRCode: TakesNothing
    ecWaterPointDetail: { query: { oid: Id; layerName: string } }
    ecContingencyPlanRecord: TakesNothing
    /**
     * The whole record is handed over, not an id, so the opener must already hold it.
     */
    ecContingencyPlanRecordDetail: { params: { item: PlanRecord } }
    ecStatisticAnalysis: TakesNothing
    ecWaterlogStaticsList: { params: { originList: WaterlogRecord[] } }
    ecWaterlogStaticsDetail: { params: { item: WaterlogRecord } }
    ecPatrolSafetyInfo: TakesNothing
    /**
     * Has the same params as ecWaterlogStaticsList because both names load the same component;
     * change the two entries together.
     */
    ecPatrolSafetyInfoList: { params: { originList: WaterlogRecord[] } }
    ecPatrolSafetyInfoDetail: { query: { submitId: Id; area: string } }
    /**
     * The query may be absent, or present without a startId, so the component cannot count on one.
     */
    ecInfoPush: { query?: { startId?: Id } }
    ecTeamDetail: { query: { turnOutId: Id } }
    ecWeatherInfo: TakesNothing
    ecNoticeDefault: TakesNothing
    ecNoticeDetail: { query: { noticeDetail: EcNotice } }
  }
}

/**
 * Three titles occur twice, 风险点 among them, so only the name tells such screens apart.
 */
export const emergencyRoutes = [
  screen('emergencyCommand', '应急调度', () => import('./home/EmergencyCommand.vue')),
  screen('ecHandleMap', '选择地点', () => import('./picker/EcHandleMap.vue')),
  screen('ecDutyPreparation', '出勤准备', () => import('./turnOut/EcDutyPreparation.vue')),
  screen('ecDutyReport', '现场情况上报', () => import('./report/EcDutyReport.vue')),
  screen('ecDutyHandover', '交接班', () => import('./turnOut/EcDutyHandover.vue')),
  screen('ecSelectMember', '请选择本组组员', () => import('./turnOut/EcSelectMember.vue')),
  screen('ecPlanList', '预警记录', () => import('./readOuts/EcPlanList.vue')),
  screen('ecPlanDetail', '预案详情', () => import('./readOuts/EcPlanDetail.vue')),
  screen('ecScanQRCode', '扫描二维码', () => import('./equipment/EcScanQRCode.vue')),
  screen('ecWaterPointDetail', '风险点详情', () => import('./readOuts/EcWaterPointDetail.vue')),
  screen('ecContingencyPlanRecord', '调度记录列表', () => import('./readOuts/EcContingencyPlanRecord.vue')),
  screen('ecContingencyPlanRecordDetail', '调度信息详情', () => import('./readOuts/EcContingencyPlanRecordDetail.vue')),
  screen('ecStatisticAnalysis', '统计分析', () => import('./readOuts/EcStatisticAnalysis.vue')),
  screen('ecWaterlogStaticsList', '风险点', () => import('./readOuts/EcWaterlogStaticsList.vue')),
  screen('ecWaterlogStaticsDetail', '水浸详细信息', () => import('./readOuts/EcWaterlogStaticsDetail.vue')),
  screen('ecPatrolSafetyInfo', '巡防安全信息', () => import('./readOuts/EcPatrolSafetyInfo.vue')),
  screen('ecPatrolSafetyInfoList', '风险点', () => import('./readOuts/EcWaterlogStaticsList.vue')),
  screen('ecPatrolSafetyInfoDetail', '巡防安全信息', () => import('./readOuts/EcPatrolSafetyInfoDetail.vue')),
  screen('ecInfoPush', '水浸情况推送', () => import('./readOuts/EcInfoPush.vue')),
  screen('ecTeamDetail', '应急队伍详情', () => import('./readOuts/EcTeamDetail.vue')),
  screen('ecWeatherInfo', '气象信息', () => import('./readOuts/EcWeatherInfo.vue')),
  screen('ecNoticeDefault', '通知中心', () => import('./notices/EcNoticeDefault.vue')),
  screen('ecNoticeDetail', '通知中心', () => import('./notices/EcNoticeDetail.vue')),
]
