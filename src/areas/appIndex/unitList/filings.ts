/*
 * Derives from a filing's status what the list and the detail view offer: text and tone, tab,
 * place in the list, and the bar of buttons for a role. `filterTable` and `barOf` test the status
 * through `isIn` and share `proposals`, so a new state has to be fitted into each of them as well
 * as into `states` and `tabs`.
 */
import type { Tone } from '@/components/workflow/tone'
import type { UnitFilingRecord } from '@/net/pipeService'

/**
 * The order carries meaning: `roleOf` computes these numbers from positions in its list, and
 * `barOf` compares with `>=`.
 */
export const Role = { reviewer: 0, manager: 1, transfer: 2, admin: 3 } as const
export type Role = (typeof Role)[keyof typeof Role]

/** The first right that the user holds decides. */
export const roleOf = (holds: (right: string) => boolean) =>
  (['unit-manager', 'unit-transfer', 'unit-admin'].findIndex((right) => holds(right)) + 1) as Role

/**
 * The conversion lets a status of '4' match 4. A missing one becomes NaN and matches none of the
 * states used here.
 */
export const isIn = ({ auditStatus }: UnitFilingRecord, ...states: number[]) => states.includes(Number(auditStatus))
/**
 * The states that wait for the manager's yes or no.
 */
const proposals = [3, 5, -1]

const states: Record<string, { text: string; tone: Tone }> = {
  2: { text: '待现场复核', tone: 'plain' },
  3: { text: '备案待确认', tone: 'warning' },
  4: { text: '已备案', tone: 'plain' },
  5: { text: '认定待确认', tone: 'warning' },
  6: { text: '已认定', tone: 'success' },
  '-1': { text: '拒绝待确认', tone: 'warning' },
  '-2': { text: '拒绝备案', tone: 'danger' },
}
export const stateOf = ({ auditStatus }: UnitFilingRecord) =>
  states[auditStatus] ?? { text: '-', tone: 'muted' as const }

/** What a tab asks the server for is not always what it shows. */
export const tabs = [
  { code: 'all', label: '全部', asks: '' },
  { code: '2', label: '待现场复核', asks: '2', shows: [2] },
  { code: '-2', label: '拒绝备案', asks: '-2', shows: [-2] },
  { code: '6', label: '已认定', asks: '4,6', shows: [6] },
  { code: 'approve', label: '待确认', asks: '5,-1', shows: proposals },
]
/**
 * The code has to be one of those above, since `filterTable` takes the result apart without a
 * check.
 */
export const tabOf = (code: string) => tabs.find((tab) => tab.code === code)!

/** Those that wait for their review come first, the oldest on top. */
export function filterTable(records: UnitFilingRecord[], tab: string) {
  const { shows } = tabOf(tab)
  const waiting = records.filter((record) => isIn(record, 2))
  // Sorts the new array from `filter`, so the caller's records keep their order. A filing without
  // a date compares as empty text and comes first.
  waiting.sort((one, other) => (one.createDate ?? '').localeCompare(other.createDate ?? ''))
  const all = [...waiting, ...records.filter((record) => !isIn(record, 2))]
  // Both counts cover all records given, not just those that the tab shows.
  return {
    shown: shows ? all.filter((record) => isIn(record, ...shows)) : all,
    status2: waiting.length,
    statusApprove: all.filter((record) => isIn(record, ...proposals)).length,
  }
}

export const hasPdf = ({ uploadUnitPdfList }: UnitFilingRecord) => Boolean(uploadUnitPdfList?.length)

/** Which filings offer a circle, take a tap, and are taken by "全选". The three differ on purpose. */
export const assignable = {
  shown: (record: UnitFilingRecord) => hasPdf(record) || record.drawType === 'GDB',
  byTap: hasPdf,
  // Also takes a filing with neither PDF nor drawing type, which gets no circle.
  byAll: (record: UnitFilingRecord) => hasPdf(record) || record.drawType !== 'CAD',
}

export type DetailButton =
  '隐藏' | '同意认定' | '暂存,待备案' | '运行图不通过' | '同意' | '不同意' | '达标认定' | '转派'

/** The bar below a filing. The main button comes last. */
export function barOf(record: UnitFilingRecord, role: Role): DetailButton[] | 'receipt' {
  // The order of the checks matters. Admins are done with here for four states, and the next line
  // gives them the receipt for the other three.
  if (role === Role.admin && isIn(record, 2, 3, -1, -2)) return ['隐藏']
  if (isIn(record, 6) || (role >= Role.transfer && isIn(record, 4, 5))) return 'receipt'
  if (isIn(record, 2))
    return role === Role.transfer ? ['隐藏', '运行图不通过'] : ['运行图不通过', '暂存,待备案', '同意认定']
  if (role === Role.manager && isIn(record, ...proposals)) return ['不同意', '同意']
  // Only reviewer and manager get this far in state 4, because the higher roles already have the
  // receipt.
  if (isIn(record, 4)) return [role === Role.manager && hasPdf(record) ? '转派' : '隐藏', '达标认定']
  return []
}

/**
 * Zero, empty and non-numeric values all show as a dash; '12.5' becomes 12.50.
 */
export const formatNum = (value: unknown) => (Number(value) ? Number(value).toFixed(2) : '—')

export const interimTypes = [
  { code: 'wfa', label: '待现场复核' },
  { code: 'wip', label: '排水单元整改中' },
  { code: 'wfc', label: '街道未组织现场确认' },
]
