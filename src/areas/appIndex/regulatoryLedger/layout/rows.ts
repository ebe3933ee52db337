import { orDash } from '@/components/figures'
import type { DrainageUnit, UnitRegulationRecord } from '../records'
import type { PhotoTask } from '../rules/photoGroups'
import type { UnitCheckItem, WorkingRecord } from '../rules/workingRecord'

/* A record is laid out once, as rows. The form draws them as controls, the detail as text. */

export interface Sheet {
  log: WorkingRecord
  unit: DrainageUnit
  /** The visit before this one. */
  lastRegulatoryRow?: UnitRegulationRecord
  /** The rows are only read. */
  view: boolean
}

interface Marks {
  required?: boolean
  /** Shown in red where it is read. */
  red?: boolean
}

export interface FieldRow extends Marks {
  as: 'switch' | 'text' | 'phone' | 'area' | 'number' | 'select' | 'chips'
  label: string
  holder: object
  field: string
  unit?: string
  options?: string[]
  placeholder?: string
  hint?: string
  disabled?: boolean
  /** A change writes the conclusion anew. */
  concludes?: boolean
}

/** Without a label the text stands alone. */
export interface FactRow extends Marks {
  as: 'fact'
  label: string
  text: string
  wide?: boolean
}

export interface PhotoRow {
  as: 'photos'
  task: PhotoTask
}

/** A text that is chosen by a tap. Without a label it is the item's value, which can be edited. */
export interface TileRow {
  as: 'tile'
  item: UnitCheckItem
  label?: string
}

export type Row = FieldRow | FactRow | PhotoRow | TileRow

export interface Panel {
  title: string
  /** Asked by the panel itself, so that a change redraws only the panels that it concerns. */
  rows: () => Row[]
  /** The wells follow the rows, and these the wells. */
  afterWells?: () => Row[]
  /** Its problems have been pushed on: even the form only shows it. */
  locked?: boolean
}

export type More = Partial<Omit<FieldRow, 'as' | 'holder' | 'field'>>

export const field = <H extends object>(
  as: FieldRow['as'],
  label: string,
  holder: H,
  name: keyof H & string,
  more?: More,
): FieldRow => ({ as, label, holder, field: name, ...more })

export const fact = (label: string, value: unknown, more?: Partial<FactRow>): FactRow => ({
  as: 'fact',
  label,
  text: orDash(value),
  ...more,
})

export const photos = (task: PhotoTask): PhotoRow => ({ as: 'photos', task })

export const when = (condition: unknown, rows: () => Row[]) => (condition ? rows() : [])

/** An item's own switch. */
export const question = (item: UnitCheckItem, more?: More) =>
  field('switch', item.label, item, 'checked', { concludes: true, red: item.isDiffChecked, ...more })

/** How many places an item counts. */
export const count = (item: UnitCheckItem, more?: More) =>
  field('number', item.label, item, 'value', {
    required: true,
    unit: '处',
    concludes: true,
    red: item.isDiffValue,
    ...more,
  })

export const valueIn = ({ holder, field: name }: FieldRow) => (holder as Record<string, unknown>)[name]

/** What a field says where it is read. */
export function asFact(row: FieldRow): FactRow {
  const { as, label, hint = '', required, red, unit = '' } = row
  const value = valueIn(row)
  const text = as === 'switch' ? (value ? '是' : '否') : orDash(value)
  return {
    as: 'fact',
    label: label + hint,
    text: text === '-' ? text : text + unit,
    required,
    red,
    wide: as === 'area',
  }
}
