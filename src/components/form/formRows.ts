import type { DateKind } from './dates'
import type { Option, OptionFinder, Options } from './options'
import type { ViewRow } from './viewRows'

/** A value, or how it follows from the form. */
export type Depending<F, T> = T | ((form: F) => T)

export const resolve = <F, T>(value: Depending<F, T>, form: F) =>
  typeof value === 'function' ? (value as (form: F) => T)(form) : value

/** What every line of a form has. */
interface Labelled<F extends object> {
  label: string
  shown?: (form: F) => boolean
  /** Marks it as one that has to be filled in. `firstMissing` or the form's own checks enforce it. */
  required?: Depending<F, boolean>
  /** A remark below the control. */
  hint?: Depending<F, string>
}

interface Field<F extends object> extends Labelled<F> {
  /** A field of the form, or of the record that `of` finds in it. */
  field: (keyof F & string) | 'value'
  of?: (form: F) => object
  placeholder?: string
  disabled?: Depending<F, boolean>
  /** After the user has changed the field: the place to empty those that depend on it. */
  changed?: (form: F) => void
}

interface TextRow<F extends object> extends Field<F> {
  as: 'text' | 'phone' | 'area'
  /** How many characters it takes. */
  max?: number
  unit?: string
}

/** Holds the text as typed, or with `numeric` a number; '' while it is empty. */
interface NumberRow<F extends object> extends Field<F> {
  as: 'number'
  numeric?: boolean
  unit?: string
  /** How many characters it takes. */
  max?: number
  lowest?: number
  highest?: number
  decimals?: number
  step?: number
}

interface Dated<F extends object> extends Field<F> {
  kind?: DateKind
  earliest?: Depending<F, string | undefined>
  latest?: Depending<F, string | undefined>
}

/** Without `kind`, `date` is "YYYY-MM-DD" and `time` is "YYYY-MM-DD HH:mm". */
interface DateRow<F extends object> extends Dated<F> {
  as: 'date' | 'time'
}

/** `field` holds the start. */
interface RangeRow<F extends object> extends Dated<F> {
  as: 'range'
  endField: keyof F & string
}

/** `select` (or `sheet`) shows its options when it is tapped, the others at once. */
export interface ChoiceRow<F extends object> extends Field<F> {
  as: 'select' | 'sheet' | 'radio' | 'checks' | 'chips'
  options: Depending<F, Options>
  multiple?: boolean
  searchable?: boolean
  /** Looks for the options of a select on the server. */
  finder?: OptionFinder
  clearable?: boolean
  anyLevel?: boolean
  showPath?: boolean
  columns?: number
  /** A field that holds the chosen label, for servers that keep the name beside the code. */
  labelField?: keyof F & string
  /** Takes the place of writing the choice into the field, for options that are plain texts. */
  pick?(code: string): void
}

interface SwitchRow<F extends object> extends Field<F> {
  as: 'switch'
  /** What stands for off and on, in place of false and true: `[0, 1]`, `['否', '是']`. */
  codes?: readonly [off: Option['code'], on: Option['code']]
}

/** A list of `PickedPhoto`s. Photo widgets of other kinds go into a `slot` row. */
interface PhotoRow<F extends object> extends Field<F> {
  as: 'photos'
  max?: number
}

/** The label, and below it the slot of this name. */
interface SlotRow<F extends object> extends Labelled<F> {
  as: 'slot'
  slot: string
  /** The slot brings its own label. */
  bare?: boolean
}

interface HeadingRow<F extends object> extends Labelled<F> {
  as: 'heading'
}

export type FieldRow<F extends object> =
  TextRow<F> | NumberRow<F> | DateRow<F> | RangeRow<F> | ChoiceRow<F> | SwitchRow<F> | PhotoRow<F>

/** One line of a form. Without `as` there is nothing to fill in. */
export type FormRow<F extends object> =
  (Omit<ViewRow<F>, 'tone'> & { as?: undefined }) | FieldRow<F> | SlotRow<F> | HeadingRow<F>

export const shownRows = <F extends object>(rows: readonly FormRow<F>[], form: F) =>
  rows.filter(({ shown }) => shown?.(form) ?? true)

/** The rows as text, for `ViewRows`. Slots stay slots. */
export const readOnly = <F extends object>(rows: readonly FormRow<F>[]): ViewRow<F>[] =>
  rows.map((row) => {
    const { label, shown } = row
    if (!row.as) return row
    if (!('field' in row))
      return { label, shown, text: () => '', wide: true, slot: 'slot' in row ? row.slot : undefined }
    return { label, shown, text: row.field as keyof F & string, options: 'options' in row ? row.options : undefined }
  })

/** The record that holds a row's field. */
export const holderOf = <F extends object>({ of }: FieldRow<F>, form: F) =>
  (of?.(form) ?? form) as Record<string, unknown>

/** The first row that is shown, required and empty. The screen words the message. */
export function firstMissing<F extends object>(rows: readonly FormRow<F>[], form: F) {
  return shownRows(rows, form).find((row): row is FieldRow<F> => {
    if (!('field' in row) || !resolve(row.required, form)) return false
    const value = holderOf(row, form)[row.field]
    return Array.isArray(value) ? !value.length : isBlank(value)
  })
}

/** What may be wrong with a form, and what the user is told then. */
export type Check<F> = [isWrong: (form: F) => boolean, message: string]

/** The first thing that is wrong, in the order of the checks. */
export const firstFault = <F>(checks: Check<F>[], form: F) => checks.find(([isWrong]) => isWrong(form))?.[1]

export const isBlank = (text: unknown) => !String(text ?? '').trim()

/** A picked time as the server wants it. Without one it stays empty. */
export const withSeconds = (time: string) => (time ? `${time}:00` : '')
