import type { HomeMenuEntry } from '@/session/menu'

/** Every entry of the home screen, in the order of its tiles. The server's menu tree grants them. */
export const menuTable: readonly HomeMenuEntry[] = [
  { text: '管网标准库', id: 'gwdt', link: 'appIndex', img: 'c1', icon: 'icon-guanwang' },
  { text: '管网运行图', id: 'gwyxt', link: 'appIndex', img: 'c3', icon: 'icon-xunjianjilu' },
  { text: '接收统计', id: 'psjb', link: 'appStatistics', img: 'c5', icon: 'icon-guanwangyali' },
  { text: '接收日志', id: 'gjjl', link: 'appReceiveLog', img: 'c4', icon: 'icon-lishiguijijiluhehuifang' },
  { text: '监测检测', id: 'zxjc', link: 'appIndex', img: 'c5', icon: 'icon-zaixianjiance' },
  { text: '设备列表', id: 'sblb', link: 'onlineMonitor', img: 'c1', icon: 'icon-wenjian' },
  { text: '监测设备工单', id: 'workOrderList', link: 'workOrderList', img: 'c5', icon: 'icon-zaixianjiance' },
  { text: '设备旧工单', id: 'workOrderListOld', link: 'workOrderListOld', img: 'c5', icon: 'icon-zaixianjiance' },
  { text: '管网接收', id: 'gwjs', link: 'appIndex', img: 'c1', icon: 'icon-guanwangwenti' },
  { text: '运行图日志', id: 'ztxx', link: 'appWorkLog', img: 'c4', icon: 'icon-zhuantixinxi' },
  { text: '运营统计', id: 'yytj', link: 'appMotionStatistics', img: 'c1', icon: 'icon-shujushenpi' },
  { text: '污水系统监测', id: 'wsxtjc', link: 'sewageSystemMonitoring', img: 'wsxtjc' },
  { text: '安全生产', id: 'aqsc', link: 'safeProduction', img: 'c4', icon: 'icon-zhuantixinxi', childMenus: [] },
  { text: '工地视频', id: 'workVideo', link: 'workVideo', img: 'c4', icon: 'icon-zhuantixinxi', childMenus: [] },
  { text: '应急调度', id: 'yjdd', link: 'emergencyCommand', img: 'c4', icon: 'icon-zhuantixinxi' },
  { text: '运行统计', id: 'yxtj', link: 'executionSummaryLog', img: 'c4', icon: 'icon-zhuantixinxi' },
  { text: '排水管理', id: 'unitJudge', link: 'appIndex', img: 'yuantougl' },
  { text: '清疏管理', id: 'clearDredge', link: 'appIndex', img: 'c3', icon: 'icon-qingshu1' },
  { text: '洗管洗井', id: 'cleanPipe', link: 'appIndex', img: 'c3', icon: 'icon-xiguanxijing' },
  { text: '报表中心', id: 'reportCenter', link: 'reportCenter', img: 'report_center_icon' },
  { text: '井盖维修', id: 'wellLidMaintain', link: 'appIndex', img: 'wellLidMaintain' },
  { text: '农污巡检', id: 'farmPollutionInspection', link: 'appFarmPollutionInspection', img: 'wellLidMaintain' },
  { text: '结构性缺陷', id: 'structuralDefects', link: 'appIndex', img: 'structuralDefects' },
  { text: '管网巡查', id: 'in-patrolSubject', link: 'in-patrolSubject', img: 'patrolSubject' },
  { text: '清疏养护', id: 'in-cleanSubject', link: 'in-cleanSubject', img: 'c3', icon: 'icon-qingshu1' },
  { text: '管线迁改', id: 'in-pipe-modify', link: 'in-pipeModify', img: 'pipeModify' },
]

/** Only for those who lead the check-ins at monitoring points. */
export const checkInLog: HomeMenuEntry = {
  text: '打卡日志',
  id: 'punchCardLog',
  link: 'punchCardLog',
  img: 'c1',
  icon: 'icon-wenjian',
}

/** Opens the second grid instead of a screen. */
export const themeTile: HomeMenuEntry = {
  text: '专题工作',
  id: 'themeWork',
  img: 'c1',
  icon: 'icon-wenjian',
  power: true,
}

/** Map modules behind the theme tile, by the code of the server node that grants each. */
export const themeTable: readonly HomeMenuEntry[] = (
  [
    { text: '地陷风险', id: 'earthRisk', img: 'earthRisk' },
    { text: '问题点复核', id: 'problemPointCheck', img: 'problemCheck' },
    { text: '工地监管', id: 'siteSupervision', img: 'c4', icon: 'icon-zaijiangongdianjian' },
    { text: '排水咨询', id: 'design-consultation', img: 'c1', icon: 'icon-wenjian' },
    { text: '排口问题管理', id: 'outletProblemManage', img: 'outlet' },
  ] as const
).map((entry) => ({ ...entry, link: 'appIndex', power: true }))
