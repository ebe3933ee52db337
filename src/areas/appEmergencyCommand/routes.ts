import { screen } from '@/shell/screen'

declare module '@/shell/screen' {
  interface Screens {
    emergencyCommand: Undeclared
    ecHandleMap: Undeclared
    ecDutyPreparation: Undeclared
    ecDutyReport: Undeclared
    ecDutyHandover: Undeclared
    ecSelectMember: Undeclared
    ecPlanList: Undeclared
    ecPlanDetail: Undeclared
    ecScanQRCode: Undeclared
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
    ecNoticeDefault: Undeclared
    ecNoticeDetail: Undeclared
  }
}

export const emergencyRoutes = [
  screen('emergencyCommand', '应急调度'),
  screen('ecHandleMap', '选择地点'),
  screen('ecDutyPreparation', '出勤准备'),
  screen('ecDutyReport', '现场情况上报'),
  screen('ecDutyHandover', '交接班'),
  screen('ecSelectMember', '请选择本组组员'),
  screen('ecPlanList', '预警记录'),
  screen('ecPlanDetail', '预案详情'),
  screen('ecScanQRCode', '扫描二维码'),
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
  screen('ecNoticeDefault', '通知中心'),
  screen('ecNoticeDetail', '通知中心'),
]
