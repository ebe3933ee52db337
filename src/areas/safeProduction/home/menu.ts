import { logEvent } from '@/net/logService'
import { toast } from '@/shell/dialogs'
import { hasScreen, openTarget } from '@/shell/navigation'

/** These lists keep what they show, unless they are told to reload. */
const reloading = [
  'messageCenter',
  'riskLedger',
  'dailyWorkSummary',
  'dailyReportLedger',
  'riskHandle',
  'riskHistoryRecord',
  'myReportRisk',
  'myHandleRisk',
  'projectLedger',
  'operationLedger',
  'myDeclareProject',
  'projectDeclareHandle',
  'projectMange',
]

/** A tap on anything of the home that leads somewhere. The server's menu may name screens that the app lacks. */
export function goNext(name: string | undefined, title: string, data?: object) {
  if (!name || !hasScreen(name)) return void toast('功能开发中，敬请期待')
  logEvent(3, title)
  void openTarget(name, { query: { data }, params: reloading.includes(name) ? { shouldReload: true } : {} })
}

/** Glyph and colour by a group's title. Its entries share the colour. */
export const groupLooks: Record<string, { icon: string; colour: string }> = {
  日常工作: { icon: 'xunjianjilu', colour: '#0f6096' },
  隐患排查治理: { icon: 'gantanhao', colour: '#c2500f' },
  项目专栏: { icon: 'zaijiangongdianjian', colour: '#0d7d85' },
  台账管理: { icon: 'xunjianjilu', colour: '#0f6096' },
  统计分析: { icon: 'tongji', colour: '#5a4bb0' },
  学习培训: { icon: 'xuexi', colour: '#17804a' },
  监察考核: { icon: 'quanshuguanli', colour: '#a3344c' },
}

/** Glyphs by the screen that an entry opens. */
export const entryIcons: Record<string, string> = {
  dailyDuty: 'xunjianjilu',
  nextDayPlan: 'rili',
  dailyWorkSummary: 'zhuantixinxi',
  riskReport: 'wentishangbao',
  riskHandle: 'gongchengweixiu',
  myReportRisk: 'shangchuan',
  myHandleRisk: 'lishi',
  riskHistoryRecord: 'lishi',
  informationDeclare: 'bianji1',
  myDeclareProject: 'gerenxinxi',
  projectDeclareHandle: 'hecha',
  riskLedger: 'shujushenpi',
  projectLedger: 'zaijiangongdianjian',
  operationLedger: 'bengzhan',
  dailyReportLedger: 'wenjian',
  projectMange: 'xitongguanli',
  riskAnalysis: 'bingtu',
  dutyAnalysis: 'tongji',
  studyAnalysis: 'zhuantixinxi',
  usageAnalysis: 'zaixianjiance',
  onlineStudy: 'xuexi',
  onlineExam: 'bianji',
  competitionAnswer: 'jiangbei',
  survey: 'pingjia',
  standardSpecification: 'paishuihubanzhengdengji',
  safetyInspection: 'quanshuguanli',
  performanceAppraisal: 'shoucang',
}
