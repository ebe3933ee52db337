import dayjs from 'dayjs'
import type { UnitRegulationRecord } from '../records'
import { splitList } from './values'

interface AuditState {
  text: string
  /** The roles that audit a record in this state. */
  roles: string[]
}

export const auditRoles = {
  areaHead: 'zoom-leader',
  dispatch: 'regulation-audit-dispatch',
  testing: 'regulation-audit-testing',
  operations: 'regulation-audit-operations',
}

/** The levels at which a submitted record waits, by its `auditStatus`, in the order of the filter. */
export const auditStates = new Map<string, AuditState>([
  ['3', { text: '待片长审核', roles: [auditRoles.areaHead] }],
  ['6', { text: '待运营调度部审核', roles: [auditRoles.dispatch] }],
  ['4', { text: '待检测中心审核', roles: [auditRoles.testing] }],
  ['5', { text: '待公司营运部审核', roles: [auditRoles.operations] }],
  ['7', { text: '待片长/检测中心审核', roles: [auditRoles.areaHead, auditRoles.testing] }],
])

/** The `auditStatus` of a record that has passed every level. */
export const auditPassed = '1'

export type Standing = Pick<UnitRegulationRecord, 'reportStstus' | 'auditStatus'>

const levelOf = ({ reportStstus, auditStatus }: Standing) =>
  Number(reportStstus) === 3 ? auditStates.get(String(auditStatus)) : undefined

export const waitsFor = (record: Standing, hasRole: (role: string) => boolean) =>
  Boolean(levelOf(record)?.roles.some(hasRole))

/** What somebody looks at who decides about a record, in whatever order the server lists it. Files are told by id. */
export const judgedOf = ({ reportStstus, auditStatus, lstFileUpload, dictRlt, ...record }: UnitRegulationRecord) => {
  const wells = [record.ysWellRlt, record.wsWellRlt, record.hsWellRlt].flatMap((group) => group ?? [])
  return [
    [reportStstus, auditStatus, splitList(lstFileUpload).sort()],
    Object.fromEntries(
      (dictRlt ?? []).map(({ dictId, result, groupCode }) => [`${dictId}/${groupCode ?? ''}`, result]),
    ),
    Object.fromEntries(wells.map((well) => [well.usid, { ...well, uploadFile: undefined }])),
  ]
}

/** A draft, or a record that was sent back. */
export const isOpenForEdits = ({ reportStstus }: Standing) => [2, -1].includes(Number(reportStstus))

export interface Permission {
  /** Holds over `edit`. */
  readOnly: boolean
  edit: boolean
}

export const mayWrite = ({ edit, readOnly }: Permission) => edit && !readOnly

export type PageState = 'add' | 'edit' | 'audit' | 'view'

export function pageStateOf(record: Standing, permission: Permission, hasRole: (role: string) => boolean): PageState {
  if (!permission.readOnly && waitsFor(record, hasRole)) return 'audit'
  return isOpenForEdits(record) && mayWrite(permission) ? 'edit' : 'view'
}

export function reportState(record: Standing) {
  if (Number(record.reportStstus) === -1) return { text: '未通过', tone: 'danger' } as const
  if (Number(record.reportStstus) === 2) return { text: '已保存', tone: 'muted' } as const
  if (String(record.auditStatus) === auditPassed) return { text: '已通过', tone: 'success' } as const
  return { text: levelOf(record)?.text ?? '已提交', tone: 'warning' } as const
}

/** Another visit so soon needs a reason. A draft is no visit yet. */
export const visitedWithinThreeMonths = (records: UnitRegulationRecord[], today = dayjs()) =>
  records.some(
    ({ reportStstus, regulationTime }) =>
      Number(reportStstus) !== 2 && regulationTime && dayjs(regulationTime).isAfter(today.subtract(3, 'month')),
  )

export const rejectReasons = (wellWord: string) => [
  `单元${wellWord}水质水量监测异常`,
  '单元四人基本信息错误',
  '单元排水路径去向存在异常',
  '单元监管信息填报错误',
]

/** The chosen reasons in the order of the list, then what was typed. */
export const opinionOf = (reasons: string[], chosen: string[], typed: string) =>
  [...reasons.filter((reason) => chosen.includes(reason)), typed.trim()].filter(Boolean).join('；')
