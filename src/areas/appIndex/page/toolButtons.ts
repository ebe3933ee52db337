import type { MapPage } from './mapPage'
import * as modes from './modeNumbers'

export interface ToolButton {
  /** Two words stand below each other. */
  label: string | ((page: MapPage) => string)
  /** Name of a glyph. */
  icon: string
  run: (page: MapPage) => void
  /** Always, without it. */
  shown?: (page: MapPage) => unknown
  /** Modes in which it is the active tool. */
  modes?: number[]
  active?: (page: MapPage) => boolean
  badge?: (page: MapPage) => number
}

const isInternal = (page: MapPage) => page.isInternalUser
const mayEdit = (page: MapPage) => page.isEditMode
const onChart = (page: MapPage) => page.isExecutionMode
const inModule =
  (...ids: string[]) =>
  ({ currentModuleId }: MapPage) =>
    ids.includes(currentModuleId)
const inMode =
  (...numbers: number[]) =>
  ({ mode }: MapPage) =>
    numbers.includes(mode)

const raisesQuestions = (page: MapPage) => {
  const { report, createAndRead } = page.promission.dataCheckOrder
  return (report || createAndRead) && !inModule('unitJudge', 'clearDredge', 'structuralDefects')(page)
}
const sharesConcerns = (page: MapPage) =>
  page.promission.concernManage.view && !inModule('unitJudge', 'structuralDefects')(page)

/** Orders that nobody has answered yet. */
const openOrders = (page: MapPage) => page.orderList.filter(({ state }) => state !== 3).length

/** What people do on the map, in every module. */
export const mapTools: ToolButton[] = [
  {
    label: (page) => (page.isEditMode ? '修改' : '查询'),
    icon: 'sousuo',
    run: (page) => page.showFacility(),
    shown: (page) => !page.receiveVisible && isInternal(page),
    modes: [modes.modeQuery],
  },
  {
    label: '新增',
    icon: 'zengjia',
    run: (page) => page.showFacilityAdd(),
    shown: mayEdit,
    modes: [modes.modeAddPoint],
  },
  { label: '关联', icon: 'wulianwang', run: (page) => page.connect(), shown: mayEdit, modes: [modes.modeConnect] },
  { label: '删除', icon: 'shanchu', run: (page) => page.trash(), shown: mayEdit, modes: [modes.modeTrash] },
  { label: '追溯', icon: 'suyuan', run: (page) => page.pipeTrace(), shown: onChart, modes: [modes.modeTrace] },
  {
    label: '接收',
    icon: 'guanwangjieshou',
    run: (page) => page.startReceive(),
    shown: (page) => page.receiveVisible && !page.isEditMode,
    modes: [modes.modeReceivePoint, modes.modeReceiveArea],
  },
  {
    label: '笔记',
    icon: 'biaozhu',
    run: (page) => page.operateMark(),
    shown: onChart,
    modes: [modes.modeAddNote, modes.modeEditNote],
  },
  { label: '地图', icon: 'tuceng', run: (page) => page.showMapLegend(), shown: isInternal },
  { label: '定位', icon: 'dingwei', run: (page) => void page.locateMap(0) },
  {
    label: '核查',
    icon: 'hecha',
    run: (page) => page.showProblemReport(),
    shown: (page) => isInternal(page) && raisesQuestions(page),
    modes: [modes.modeProblemReport],
  },
  {
    label: '设备',
    icon: 'zaixianjiance',
    run: (page) => page.showOnlineMonitor(),
    shown: inModule('zxjc'),
    modes: [modes.modeOnlineMonitor],
  },
  {
    label: '关注',
    icon: 'guanzhu',
    run: (page) => page.showConcernManage(),
    shown: (page) => isInternal(page) && sharesConcerns(page),
    modes: [modes.modeConcernManage],
  },
  {
    label: '清疏',
    icon: 'qingshu1',
    run: (page) => page.showClearDredge(),
    shown: inModule('clearDredge'),
    modes: [modes.modeClearDredge],
  },
]

/** Choices within the active tool. */
export const subTools: ToolButton[] = [
  {
    label: '点选',
    icon: 'dingwei2',
    run: (page) => page.receiveFacilityByPoint(),
    shown: inMode(modes.modeReceivePoint, modes.modeReceiveArea),
    modes: [modes.modeReceivePoint],
  },
  {
    label: '框选',
    icon: 'quyu',
    run: (page) => page.receiveFacilityByDraw(),
    shown: inMode(modes.modeReceivePoint, modes.modeReceiveArea),
    modes: [modes.modeReceiveArea],
  },
  {
    label: '增加',
    icon: 'jia',
    run: (page) => page.addMarkSelect(),
    shown: inMode(modes.modeAddNote, modes.modeEditNote),
    modes: [modes.modeAddNote],
  },
  {
    label: '修改',
    icon: 'bianji',
    run: (page) => page.checkMarkSelect(),
    shown: inMode(modes.modeAddNote, modes.modeEditNote),
    modes: [modes.modeEditNote],
  },
]

/** What the module is about. */
export const moduleTools: ToolButton[] = [
  {
    label: '问题 核查',
    icon: 'gantanhao',
    run: (page) => page.showProblemList(),
    shown: inModule('problemPointCheck'),
    modes: [modes.modeProblemPointCheck],
  },
  {
    label: '核查 工单',
    icon: 'hecha',
    run: (page) => page.showReviewLog(),
    shown: inModule('gwyxt'),
    active: (page) => openOrders(page) > 0,
    badge: openOrders,
  },
  {
    label: '备案 列表',
    icon: 'paishuihubanzhengdengji',
    run: (page) => page.showUnitList(),
    shown: (page) => inModule('unitJudge')(page) && !page.drainageUnitViewOnly,
    modes: [modes.modeUnitList],
    badge: (page) => page.panels.unitList?.getUnitList().length ?? 0,
  },
  {
    label: '监管 列表',
    icon: 'paishuihujianguan',
    run: (page) => page.showRegulatoryLedger(),
    shown: inModule('unitJudge'),
    active: (page) => page.mode === modes.modeRegulatoryLedger || page.isRegulatoryTrace,
  },
  {
    label: '工地 监管',
    icon: 'zaijiangongdianjian',
    run: (page) => page.showSiteSupervision(),
    shown: inModule('siteSupervision'),
    modes: [modes.modeSiteSupervision],
  },
  {
    label: '井盖 维修',
    icon: 'jinggaiweixiu',
    run: (page) => page.showWellLidMaintain(),
    shown: inModule('wellLidMaintain'),
    modes: [modes.modeWellLidMaintain],
  },
  {
    label: '排水 咨询',
    icon: 'pingjia',
    run: (page) => page.showDesignConsultation(),
    shown: inModule('design-consultation'),
    modes: [modes.modeDesignConsultation],
  },
  {
    label: '排口 问题',
    icon: 'hedaopaikouxuncha',
    run: (page) => page.showOutletProblemManage(),
    shown: inModule('outletProblemManage'),
    modes: [modes.modeOutletProblemManage],
  },
  {
    label: '排水 户',
    icon: 'paishuihu',
    run: (page) => page.showSewerage(),
    shown: inModule('unitJudge'),
    modes: [modes.modeSewerage],
  },
  { label: '洗管 洗井', icon: 'xiguanxijing', run: (page) => page.showCleanPipe(), shown: inModule('cleanPipe') },
  { label: '地陷 风险', icon: 'gantanhao', run: (page) => page.showEarthRisk(), shown: inModule('earthRisk') },
  {
    label: '交办 台账',
    icon: 'wenjian',
    run: (page) => page.showHandOverLedger(),
    shown: inModule('structuralDefects'),
    modes: [modes.modeHandOverLedger],
  },
  {
    label: '巡检 台账',
    icon: 'xunjianjilu',
    run: (page) => page.showDailyInspectionLedger(),
    shown: inModule('structuralDefects'),
    modes: [modes.modeDailyInspectionLedger],
  },
]

/** The button as it stands on the page now. */
export function shownTools(page: MapPage, tools: ToolButton[]) {
  return tools
    .filter(({ shown }) => !shown || shown(page))
    .map(({ label, icon, run, modes: own = [], active, badge }) => ({
      label: typeof label === 'string' ? label : label(page),
      icon,
      run: () => run(page),
      active: active ? active(page) : own.includes(page.mode),
      badge: badge?.(page) || undefined,
    }))
}
