import type { ScreenName } from '@/shell/screen'
import type { BacklogCounts, BacklogKey } from './backlogService'
import type { MapPage } from '@/session/vmRegistry'

/** Where in the app a piece of work is done. */
export interface BacklogTarget {
  /** Entry of the home screen that leads there. */
  module: string
  /** What the map page then shows … */
  view?: keyof MapPage
  /** … or which of its inner screens opens. */
  screen?: ScreenName
}

export interface BacklogRow {
  module: string
  detailModule: string
  /** Stands in red behind the label. */
  redTip?: string
  key: BacklogKey
  /** Of what is measured, not counted. */
  unit?: string
  /** Without it the work is done on the web alone. */
  target?: BacklogTarget
}

const ledger: BacklogTarget = { module: 'unitJudge', view: 'showRegulatoryLedger' }
const households: BacklogTarget = { module: 'unitJudge', view: 'showSewerage' }
const repairOrders: BacklogTarget = { module: 'wellLidMaintain', screen: 'wellLidMaintainList' }

const rowsOf = (module: string, rows: Omit<BacklogRow, 'module'>[]): BacklogRow[] =>
  rows.map((row) => ({ module, ...row }))

const backlogRows: BacklogRow[] = [
  ...rowsOf('排水管理', [
    { detailModule: '单元监管审核', key: 'unitRegAuditNum', target: ledger },
    { detailModule: '单元监管即将过期工单', redTip: '（剩余时间<1天）', key: 'unitRegExpiredNum', target: ledger },
    { detailModule: '待片长审核工单', key: 'unitPzRegAuditNum', target: ledger },
    { detailModule: '排水单元推送问题（本部营运部）', key: 'unitRegPrePushProbNum' },
    { detailModule: '临街排水户问题审核', key: 'suProblemAuditNum', target: households },
  ]),
  ...rowsOf('井盖维修', [
    { detailModule: '工单审核', key: 'repairAuditNum', target: repairOrders },
    { detailModule: '工单验收', key: 'repairAcceptNum', target: repairOrders },
  ]),
  ...rowsOf('结构性缺陷', [
    { detailModule: '待关联管网/项目', key: 'prjfixPreRltNum' },
    { detailModule: '关联管网/项目（已超45天）', key: 'prjfixRltExpirekNum' },
  ]),
  ...rowsOf('工地巡检', [
    { detailModule: '待填写区、市局协调内容（不填写则默认不需协调）', key: 'patrolMaccNum' },
    { detailModule: '逾期未巡检', key: 'overdueSitNum' },
  ]),
  ...rowsOf('设计条件咨询', [
    { detailModule: '待回复数量', key: 'designAskNum', target: { module: 'design-consultation' } },
  ]),
  ...rowsOf('排水设施', [
    { detailModule: '待标记管网权属', key: 'preSpotLineLength', unit: 'km', target: { module: 'psjb' } },
    { detailModule: '修补测待提交成果', key: 'fixPreSubmitNum' },
  ]),
]

/** Entries of the home screen that lead to open work. Who holds none of them is not reminded. */
export const backlogModules = [...new Set(backlogRows.flatMap(({ target }) => target?.module ?? []))]

export interface ShownRow extends BacklogRow {
  count?: number | null
  /** Rows that the cell of the module spans; only its first row has one. */
  rowspan?: number
}

/** Lengths of pipe come with all their decimals. */
const shownCount = (count?: number | null) => (count == null ? count : Number(Number(count).toFixed(2)))

/** The rows that concern somebody. Before the first answer there are no counts. */
export function shownRows(counts: BacklogCounts | undefined, inHeadOffice: boolean): ShownRow[] {
  // Whoever leads an area has audits of their own, and sees them in place of the orders about to expire.
  const leadsArea = counts?.unitPzRegAuditNum != null
  const hidden: Partial<Record<BacklogKey, boolean>> = {
    unitRegExpiredNum: !counts || leadsArea,
    unitPzRegAuditNum: !leadsArea,
    overdueSitNum: inHeadOffice,
  }
  const rows = backlogRows.filter(({ key }) => !hidden[key])
  return rows.map((row, at) => ({
    ...row,
    count: shownCount(counts?.[row.key]),
    rowspan:
      rows[at - 1]?.module === row.module ? undefined : rows.filter(({ module }) => module === row.module).length,
  }))
}
