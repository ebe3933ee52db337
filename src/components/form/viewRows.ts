import type { Tone } from '../workflow/tone'

/** One line of a record as it is read: what it is called, and what stands there. */
export interface ViewRow<R extends object> {
  label: string
  /** A field of the record, or what is made of it. */
  text: (keyof R & string) | ((record: R) => unknown)
  /** Without it the line is always there, also with nothing in it. */
  shown?: (record: R) => boolean
  /** Puts the text into a mark of this colour. */
  tone?: (record: R) => Tone
}

/** What a line says. */
export function textOf<R extends object>({ text }: Pick<ViewRow<R>, 'text'>, record: R): string {
  const value = typeof text === 'function' ? text(record) : record[text]
  return String(value ?? '')
}

/** Numbers come as numbers or as text; only 1 means yes. */
export const yesNo = (value: unknown) => (Number(value) === 1 ? '是' : '否')

/** Lines about a part of a record. Without that part there are none. */
export const inside = <R extends object, P extends object>(
  find: (record: R) => P | undefined,
  rows: ViewRow<P>[],
): ViewRow<R>[] =>
  rows.map(({ label, text, shown }) => ({
    label,
    text: (record) => textOf({ text }, find(record)!),
    shown: (record) => {
      const part = find(record)
      return Boolean(part && (shown?.(part) ?? true))
    },
  }))
