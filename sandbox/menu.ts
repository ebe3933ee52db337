import type { Account } from './accounts'

/** An entry of the server's menu, or a right: rights are the leaves below the entry that they belong to. */
export interface MenuNode {
  id: string
  /** Code of the entry or right. Among the entries of 安全生产 also the name of the screen. */
  funUrl: string
  title: string
  /**
   * Undefined on leaves of the fixed tree, but always an array, perhaps empty, in what `menuOf`
   * returns.
   */
  children?: MenuNode[]
}

/**
 * The code serves as `id` too, so it has to be unique across the whole tree. Grants are matched by
 * code alone, without the path to it.
 */
const node = (funUrl: string, title: string, children?: MenuNode[]): MenuNode => ({
  id: funUrl,
  funUrl,
  title,
  children,
})

const safeProduction = [
  node('aqsc-work', '日常工作', [
    node('dailyDuty', '日常履职'),
    node('nextDayPlan', '次日计划'),
    node('dailyWorkSummary', '每日小结'),
  ]),
  node('aqsc-risk', '隐患排查治理', [
    node('riskReport', '隐患上报'),
    node('riskHandle', '隐患处理'),
    node('myReportRisk', '我的上报'),
    node('myHandleRisk', '我的处理'),
    node('riskHistoryRecord', '历史记录'),
  ]),
  node('aqsc-project', '项目专栏', [
    node('informationDeclare', '信息申报'),
    node('myDeclareProject', '我的申报'),
    node('projectDeclareHandle', '申报处理'),
  ]),
  node('aqsc-ledger', '台账管理', [
    node('riskLedger', '隐患台账'),
    node('projectLedger', '项目台账'),
    node('operationLedger', '运营台账'),
    node('dailyReportLedger', '日报台账'),
    node('projectMange', '项目管理'),
  ]),
  node('aqsc-analysis', '统计分析', [
    node('riskAnalysis', '隐患分析'),
    node('dutyAnalysis', '履职分析'),
    node('studyAnalysis', '学习分析'),
    node('usageAnalysis', '使用分析'),
  ]),
  node('aqsc-study', '学习培训', [
    node('onlineStudy', '在线学习'),
    node('onlineExam', '在线考试'),
    node('competitionAnswer', '竞赛答题'),
  ]),
]

/** Every entry and right that can be granted. */
const menuTree: MenuNode[] = [
  node('gwdt', '管网标准库', [
    node('app-data-check-order-view', '查看数据核查工单'),
    node('app-data-check-order-assign', '分派数据核查工单'),
    node('app-data-check-order-feedback', '反馈数据核查工单'),
    node('app-data-check-order-report', '上报数据核查工单'),
    node('app-data-check-order-resend', '转派数据核查工单'),
  ]),
  node('gwyxt', '管网运行图', [
    node('edit-execution-map', '编辑运行图'),
    node('app-concern-manage-view', '查看关注点'),
    node('app-concern-manage-add', '新增关注点'),
  ]),
  node('psjb', '接收统计'),
  node('gjjl', '接收日志'),
  node('zxjc', '监测检测', [node('facility-maintain', '设施维护')]),
  node('sblb', '设备列表'),
  node('workOrderList', '监测设备工单'),
  node('workOrderListOld', '设备旧工单'),
  node('gwjs', '管网接收', [node('pipe-handover', '管线接收')]),
  node('ztxx', '运行图日志'),
  node('yytj', '运营统计'),
  node('wsxtjc', '污水系统监测'),
  node('aqsc', '安全生产', safeProduction),
  node('workVideo', '工地视频', [node('workVideo-view', '查看视频')]),
  node('yjdd', '应急调度', [
    node('ecAddWaterPoint', '新增风险点'),
    node('ecSelectMember', '选择人员'),
    node('ecIsCaptain', '队长'),
  ]),
  node('yxtj', '运行统计'),
  node('unitJudge', '排水管理'),
  node('clearDredge', '清疏管理'),
  node('cleanPipe', '洗管洗井'),
  node('reportCenter', '报表中心'),
  node('wellLidMaintain', '井盖维修'),
  node('farmPollutionInspection', '农污巡检', [
    node('farm-inspection-demonstration', '演示巡检'),
    node('farm-inspection-dispatch', '问题交办'),
    node('farm-inspection-audit', '问题审核'),
  ]),
  node('structuralDefects', '结构性缺陷'),
  node('in-patrolSubject', '管网巡查'),
  node('in-cleanSubject', '清疏养护'),
  node('in-pipe-modify', '管线迁改'),
  node('punchCardLog', '打卡日志'),
  node('earthRisk', '地陷风险'),
  node('problemPointCheck', '问题点复核', [
    node('problemPointCheck-PZ', '片长复核'),
    node('problemReviewPression', '问题点编辑'),
  ]),
  node('siteSupervision', '工地监管'),
  node('design-consultation', '排水咨询'),
  node('outletProblemManage', '排口问题管理'),
]

/** What of the menu an account was granted. Whatever is granted brings the entries above it. */
export function menuOf({ menus }: Pick<Account, 'menus'>): MenuNode[] {
  // `all` says that a wildcard further up already covers these nodes.
  const granted = (nodes: MenuNode[], all: boolean): MenuNode[] =>
    nodes.flatMap((entry) => {
      const allBelow = all || menus.includes(`${entry.funUrl}/*`)
      // The children are settled first, because a single one that stays is enough to keep this
      // entry.
      const children = granted(entry.children ?? [], allBelow)
      // With `gwyxt` alone the entry stays with empty `children`: naming an entry doesn't grant
      // the rights below it. The copy matters, since assigning to `entry` would cut down the
      // shared tree for later calls. An empty list makes `flatMap` drop the entry.
      return allBelow || children.length || menus.includes(entry.funUrl) ? [{ ...entry, children }] : []
    })
  // With no grants this gives an empty menu, and codes that match no node are ignored.
  return granted(menuTree, menus.includes('*'))
}
