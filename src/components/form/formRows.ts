import type { ViewRow } from './viewRows'

/** What every line of a form has. */
interface Labelled<F extends object> {
  label: string
  shown?: (form: F) => boolean
}

interface Field<F extends object> extends Labelled<F> {
  /** A field of the form, or of the record that `of` finds in it. */
  field: (keyof F & string) | 'value'
  of?: (form: F) => object
  /** Marks it as one that has to be filled in. What is really checked stands in the form's checks. */
  required?: boolean | ((form: F) => boolean)
  placeholder?: string
}

interface TextRow<F extends object> extends Field<F> {
  as: 'text' | 'number' | 'phone' | 'area'
  /** How many characters it takes. */
  max?: number
}

/** "YYYY-MM-DD HH:mm", or empty. */
interface TimeRow<F extends object> extends Field<F> {
  as: 'time'
  /** With or without seconds. */
  earliest?: string
  latest?: string
}

/** One of several: `sheet` shows them when the line is tapped, `radio` at once. */
export interface ChoiceRow<F extends object, A extends 'sheet' | 'radio' = 'sheet' | 'radio'> extends Field<F> {
  as: A
  options: readonly string[]
  /** Takes the place of writing the choice into the field. */
  pick?: (option: string) => void
}

/** On or off. */
interface SwitchRow<F extends object> extends Field<F> {
  as: 'switch'
}

/** One line of a form. Without `as` there is nothing to fill in. */
export type FormRow<F extends object> =
  | (Omit<ViewRow<F>, 'tone'> & { as?: undefined })
  | TextRow<F>
  | TimeRow<F>
  | ChoiceRow<F, 'sheet'>
  | ChoiceRow<F, 'radio'>
  | SwitchRow<F>

/** What may be wrong with a form, and what the user is told then. */
export type Check<F> = [isWrong: (form: F) => boolean, message: string]

/** The first thing that is wrong, in the order of the checks. */
export const firstFault = <F>(checks: Check<F>[], form: F) => checks.find(([isWrong]) => isWrong(form))?.[1]

export const isBlank = (text: unknown) => !String(text ?? '').trim()

/** A picked time as the server wants it. Without one it stays empty. */
export const withSeconds = (time: string) => (time ? `${time}:00` : '')
