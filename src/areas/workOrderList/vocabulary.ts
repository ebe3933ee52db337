import type { Tone } from '@/components/workflow/tone'
import type { LegacyWorkOrder, MovePlan, OrderState, OrderType } from '@/net/deviceIotService'

/** What both generations of device orders are called, and where their photos are kept. */

/** By the number that a record carries as its `state`. Requests write these words, so the server has to know them. */
export const stateNames: OrderState[] = ['未处理', '已逾期', '处理中', '待审核', '已完成', '已取消']
export const stateTones: Tone[] = ['danger', 'danger', 'warning', 'warning', 'success', 'muted']

/** By `reportType`. */
export const typeNames = ['日常巡检', '设备迁移', '设备临时拆除', '申请协助', '监测异常', '设备故障'] as const
export const typeTones: Tone[] = ['plain', 'warning', 'warning', 'warning', 'danger', 'danger']
/** Orders of the earlier work flow call their upkeep otherwise. */
export const legacyTypeNames = ['设备运维', ...typeNames.slice(1)]

/** Who has a part in the work flow. */
export const roles = {
  /** The operations unit, which maintains the devices. */
  maintainer: 'facility-maintainer',
  /** A branch's user, whose devices they are. */
  branch: 'sub-facility-admin',
  /** The information department. */
  information: 'facility-msg-manage',
  admin: 'facility-admin',
  branchHead: 'sub-facility-admin-head',
} as const

const branchHeads = ['head', 'center', 'east', 'west', 'south', 'north'].map((area) => `sub-facility-admin-${area}`)

/** As what a reviewer judges: 1 for the head of a branch, also one who is administrator, 2 for the administrator. */
export const reviewStep = (held: string[]): 1 | 2 | '' =>
  held.some((role) => branchHeads.includes(role)) ? 1 : held.includes(roles.admin) ? 2 : ''

/** The description of an order that the server raised by itself. */
export const raisedForOffline = '设备离线，系统自动上报工单，请及时处理'

/** One kind of photo: when it was taken, its place on the screen, and the name under which it is stored. */
export interface PhotoKind {
  imgType: 'report' | 'delay' | 'handle'
  /** Reports: 1 surroundings, 2 measurement, 3 inside the well. Take-downs: 4 removal, 5 storage. */
  imgUpType: 1 | 2 | 3 | 4 | 5
  bizType: string
}

const kind = (imgType: PhotoKind['imgType'], bizType: string, imgUpType: PhotoKind['imgUpType'] = 1): PhotoKind => ({
  imgType,
  imgUpType,
  bizType,
})

const threeReports = (surroundings: string, measurement: string, inside: string) => [
  kind('report', surroundings),
  kind('report', measurement, 2),
  kind('report', inside, 3),
]

const faultReports = threeReports('deviceError_report_zb', 'deviceError_report_sc', 'deviceError_report_jn')

/** The photos of today's orders, by type, under their `orderSeq`. */
export const photoKinds: Record<OrderType, PhotoKind[]> = {
  0: threeReports('dailyMaintain_report_zb', 'dailyMaintain_report_sc', 'dailyMaintain_report_jn'),
  1: [kind('report', 'deviceMove_report_qy'), kind('handle', 'deviceMove_handle_qy')],
  2: [
    kind('report', 'deviceTakeDown_report_cc'),
    kind('handle', 'deviceTakeDown_handle_cc', 4),
    kind('handle', 'deviceTakeDown_handle_cf', 5),
  ],
  3: [kind('report', 'assistApply_report_xz'), kind('handle', 'assistApply_processCompleted_xz')],
  4: [...faultReports, kind('delay', 'dataError_delayApply'), kind('handle', 'deviceError_processCompleted_gz')],
  5: [...faultReports, kind('delay', 'deviceError_delayApply'), kind('handle', 'deviceError_processCompleted_gz')],
}

const legacyFault = (name: string) => [
  ...threeReports(`${name}_report`, `${name}_report_sc`, `${name}_report_jn`),
  kind('delay', `${name}_delayApply`),
  kind('handle', `${name}_processCompleted`),
]

/** Those of the earlier work flow, under the record's `id`. */
export const legacyPhotoKinds: Record<OrderType, PhotoKind[]> = {
  0: threeReports('dailyMaintain_report', 'dailyMaintain_report_sc', 'dailyMaintain_report_jn'),
  1: [kind('report', 'deviceMove_report'), kind('handle', 'deviceMove_handle')],
  2: [kind('report', 'deviceTakeDown_report'), kind('handle', 'deviceTakeDown_handle')],
  3: [kind('report', 'assistApply_report'), kind('handle', 'assistApply_processCompleted')],
  4: legacyFault('dataError'),
  5: legacyFault('deviceError'),
}

/** The kind of the photos that show how an order was handled. */
export const handledAs = (kinds: PhotoKind[]) => kinds.find(({ imgType }) => imgType === 'handle')!.bizType

/** An order of the earlier work flow as its list hands it on: with numbers for type and state. */
export type ListedLegacyOrder = Omit<LegacyWorkOrder, 'json'> & {
  reportType?: OrderType
  state?: 0 | 1 | 2 | 3 | 4 | 5
  /** Moves: their plan. Upkeeps: what was checked, as the server sends it. */
  json?: string | MovePlan | { name: string; value: unknown }[]
}
