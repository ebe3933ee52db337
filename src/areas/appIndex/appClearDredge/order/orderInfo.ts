/*
 * Turns a stored order into the shape that its pages edit, and its quantities back into what is
 * sent. `infoOf` splits comma-joined lists, fills gaps with defaults and lays the quantities out
 * as rows of three columns; `quantitiesOf` takes one column of those rows back to the record's
 * field names. `teamsFor` and `limitOf` read the same rows, the one to offer crews by planned
 * length, the other to cap what was typed.
 */
import { numberOf, type Figure } from '@/components/figures'
import type { FileRecord } from '@/components/photos/storedFiles'
import { dayOf } from '../days'
import type { ClearDredgeOrder, Facilities, Quantities, QuantityKey } from '../records'
import { checklistOf, type ChecklistType } from './checklist'
import { isOwnCrew } from './status'

export type Column = 'plan' | 'actual' | 'audit'

/**
 * The columns and `keys` share their names: `row[column]` is the value, `row.keys[column]` the
 * field of the record that it belongs to.
 */
export interface QuantityRow extends Record<Column, Figure> {
  label: string
  keys: Record<Column, QuantityKey>
}
export type ClearDredgeQuantities = [length: QuantityRow, wells: QuantityRow, inlets: QuantityRow, ...QuantityRow[]]

/**
 * The order counts: `teamsFor` reads the first row as the length, a draft sends rows 0 to 2 and an
 * assignment rows 1 to 3. A further row belongs at the end.
 */
const quantityRows: [label: string, plan: QuantityKey, actual: QuantityKey, audit: QuantityKey][] = [
  ['清疏长度(m)', 'planclLength', 'actualclLength', 'auditLength'],
  ['检查井(个)', 'planclWellNum', 'actualclWellNum', 'auditWellNum'],
  ['雨水篦子(个)', 'planclCombNum', 'actualclCombNum', 'auditCombNum'],
  ['出动人次', 'planPersonNum', 'actualPersonNum', 'auditPersonNum'],
  ['清疏淤泥量(m³)', 'planDesiltNum', 'actualDesiltNum', 'auditDesiltNum'],
]

export interface Feedback {
  remark: string
  /** Absent until the stored ones have come: an empty list would tell the server that there are none. */
  imgs?: FileRecord[]
}

/**
 * Comma-joined text in the record, arrays in the form; `planOf` joins them again.
 */
type Listed = 'dsize' | 'sort' | 'dredgingWay'
export type Basic = Omit<Partial<ClearDredgeOrder>, Listed> & Record<Listed, string[]> & Facilities & { statue: number }

/** One opened order, as its pages show and change it. */
export interface ClearDredgeOrderInfo {
  basic: Basic
  formData: ClearDredgeQuantities
  beforeFeekback: Feedback
  afterFeekback: Feedback
  facilitfiesDetailsStructure: ChecklistType[]
}

/**
 * Without the test an empty text would split into [''], one blank choice instead of none.
 */
const listOf = (text?: string) => (text ? text.split(',') : [])

/** Without an order, that of a new one. */
export function infoOf(order: Partial<ClearDredgeOrder> = {}): ClearDredgeOrderInfo {
  // An order without an id has no stored photos, so its list may start empty; for a stored one it
  // stays undefined until `takeFiles` fills it.
  const feedback = (remark = '') => ({ remark: remark.trim(), imgs: order.id === undefined ? [] : undefined })
  return {
    basic: {
      isQsCarInto: '1',
      ...{ roadName: '', roadStartName: '', roadEndName: '', desiltWay: '', maintainType: '', team: '' },
      ...{ teamLeaderId: '', remark: '', siltationDegree: '', otherProblem: '' },
      ...order,
      statue: Number(order.statue ?? -11),
      dsize: listOf(order.dsize),
      sort: listOf(order.sort),
      dredgingWay: listOf(order.dredgingWay),
      planStartTime: dayOf(order.planStartTime),
      planEndTime: dayOf(order.planEndTime),
      startTime: dayOf(order.startTime),
      endTime: dayOf(order.endTime),
    },
    formData: quantityRows.map(([label, plan, actual, audit]) => ({
      label,
      keys: { plan, actual, audit },
      plan: order[plan] ?? '',
      actual: order[actual] ?? '',
      audit: order[audit] ?? '',
    })) as ClearDredgeQuantities,
    beforeFeekback: feedback(order.befortRemark),
    afterFeekback: feedback(order.afterRemark),
    facilitfiesDetailsStructure: checklistOf(order.qsProblemRltList),
  }
}

/** One column under the names that the server knows. */
export const quantitiesOf = (rows: QuantityRow[], column: Column): Quantities =>
  Object.fromEntries(rows.map((row) => [row.keys[column], row[column]]))

/** Contractors get only orders of middle length. */
export function teamsFor([length]: ClearDredgeQuantities) {
  const metres = numberOf(length.plan) ?? 0
  // Both ends are excluded: 300 leaves the own crew alone, 301 offers both, 10000 the own crew
  // again. A length that cannot be read counts as 0.
  return metres > 300 && metres < 10000 ? ['自营', '外包'] : ['自营']
}

/** What has to stand in a cell instead of what a contractor has typed, and why. */
export function limitOf(row: QuantityRow, column: 'actual' | 'audit', team?: string) {
  const typed = numberOf(row[column])
  if (typed === undefined || isOwnCrew({ team })) return undefined
  // Each stage is capped by the one before it: the dredged figure by the plan, the accepted one by
  // the dredged.
  const highest = numberOf(column === 'actual' ? row.plan : row.actual)
  if (highest === undefined) return column === 'actual' && typed < 0 ? { value: '0', why: '值不能为负数' } : undefined
  const why = column === 'actual' ? '清疏结果的数值不能多于“计划”' : '验收结果的数值不能多于“清疏”'
  // An equal figure passes. With a plan of 100, a typed 120 is replaced by '100'.
  return typed > highest ? { value: String(highest), why } : undefined
}
