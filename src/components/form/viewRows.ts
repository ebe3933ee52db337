import type { Tone } from '../workflow/tone'
import { labelOf, type Options } from './options'

/** One line of a record as it is read: what it is called, and what stands there. */
export interface ViewRow<R extends object> {
  label: string
  /** A field of the record, or what is made of it. */
  text: (keyof R & string) | ((record: R) => unknown)
  /** Without it the line is always there, also with nothing in it. */
  shown?: (record: R) => boolean
  /** Puts the text into a mark of this colour. */
  tone?: (record: R) => Tone
  /** The value is a code, or a list of codes, of these. */
  options?: Options | ((record: R) => Options)
  /** Follows the value, if there is one. */
  unit?: string
  /** The value stands below its label: for long texts and photos. */
  wide?: boolean
  /** The slot of this name shows in place of the text. */
  slot?: string
}

/** What a line says. */
export function textOf<R extends object>(row: Pick<ViewRow<R>, 'text' | 'options' | 'unit'>, record: R): string {
  const { text, options, unit = '' } = row
  const value = typeof text === 'function' ? text(record) : record[text]
  const offered = typeof options === 'function' ? options(record) : options
  const shown = offered ? labelOf(offered, value) : Number.isNaN(value) ? '' : String(value ?? '')
  return shown && shown + unit
}

/** A longer label takes two lines, so that it leaves the values their room. In em. */
const longestLabel = 8
const widthOf = (text: string) => [...text].reduce((sum, letter) => sum + (letter > '\u00ff' ? 1 : 0.65), 0)

/**
 * Words with which the second line of a label may begin. Phones bring a dictionary that knows them all, but a slow one
 * takes 80 ms to open it, and the first list of the day would wait for that.
 */
const beginnings =
  /(?=[(（]|信息|加权|变更|建筑|我司|或维修|排放|探头|措施|是否|有无|未?覆盖|标记|水量|现场|系统|联系|规格|负责人|重点)/

/** The pieces between which a label may be broken. */
export const partsOf = (label: string) => (widthOf(label) > longestLabel + 0.7 ? label.split(beginnings) : [label])

/** Of a label in two lines, broken where they come out most alike. */
function brokenWidth(label: string) {
  const words = partsOf(label)
  const splits = words.map((_, at) => [words.slice(0, at).join(''), words.slice(at).join('')])
  return Math.min(longestLabel, ...splits.map((lines) => Math.max(...lines.map(widthOf))))
}

/** The width in em that lines up the values beside these labels. */
export function labelWidth(rows: readonly { label: string; wide?: boolean }[]): number {
  const widths = rows
    .filter(({ wide }) => !wide)
    .map(({ label }) => (partsOf(label).length > 1 ? brokenWidth(label) : Math.min(widthOf(label), longestLabel + 0.7)))
  return Math.max(5, ...widths) + 0.1
}

/** What is missing reads "-"; 0 is a value. */
export const orDash = (value: unknown) => (Number.isNaN(value) ? '' : String(value ?? '').trim()) || '-'

/** Numbers come as numbers or as text; only 1 means yes. */
export const yesNo = (value: unknown) => (Number(value) === 1 ? '是' : '否')

/** Lines about a part of a record. Without that part there are none. */
export const inside = <R extends object, P extends object>(
  find: (record: R) => P | undefined,
  rows: ViewRow<P>[],
): ViewRow<R>[] =>
  rows.map(({ label, text, shown, options, unit, wide }) => ({
    label,
    wide,
    text: (record) => textOf({ text, options, unit }, find(record)!),
    shown: (record) => {
      const part = find(record)
      return Boolean(part && (shown?.(part) ?? true))
    },
  }))
