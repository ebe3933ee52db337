/*
 * Lists the screens of the safe production area in three groups and joins them into one exported
 * array. Each entry pairs a screen's name with its title.
 */
import { screen } from '@/shell/screen'

const hazards = [
  screen('safeProduction', '安全生产'),
  screen('riskReport', '隐患上报'),
  screen('riskDetail', '隐患排查治理'),
  screen('riskLedger', '隐患台账'),
  screen('myReportRisk', '我的上报'),
  screen('riskHandle', '隐患处理'),
  screen('myHandleRisk', '我的处理'),
  screen('riskHistoryRecord', '历史记录'),
]

/**
 * Titles may repeat, names do not: projectMange and projectEdit both read 项目管理, so only the name
 * tells them apart.
 */
const declarations = [
  screen('projectLedger', '项目台账'),
  screen('operationLedger', '运营台账'),
  screen('projectMange', '项目管理'),
  screen('projectEdit', '项目管理'),
  screen('projectDetail', '项目信息'),
  screen('pumpDetail', '泵站信息'),
  screen('gateStationDetail', '闸站信息'),
  screen('pipeMaintDetail', '管网信息'),
  screen('myDeclareProject', '我的申报'),
  screen('informationDeclare', '信息申报'),
  screen('projectDeclareHandle', '申报处理'),
]

const dailyWork = [
  screen('dailyDuty', '日常履职'),
  screen('dailyDutySubmit', '日常履职'),
  screen('dailyDutyRecord', '打卡记录'),
  screen('dailyDutyDetail', '打卡详情'),
  screen('nextDayPlan', '次日计划'),
  screen('nextDayPlanRecord', '计划记录'),
  screen('nextDayPlanSubmit', '次日计划'),
  screen('nextDayPlanDetail', '次日计划'),
  screen('dailyWorkSummary', '日常信息汇总'),
  screen('dailyReportLedger', '每日报告台账'),
  screen('dailyReportDetail', '每日报告详情'),
]

/**
 * Spreading keeps the array flat and in order: 8 screens, then 11, then 11, so 30 in all.
 */
export const safeProductionRoutes = [...hazards, ...declarations, ...dailyWork]
