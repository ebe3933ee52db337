import type { FormRow } from '@/components/form/formRows'
import type { ViewRow } from '@/components/form/viewRows'

/** The rows of a form as text. Its slots stay slots. */
export const readOnly = <F extends object>(rows: FormRow<F>[]): ViewRow<F>[] =>
  rows.map((row) => {
    const { label, shown } = row
    if (!row.as) return row
    if (!('field' in row))
      return { label, shown, text: () => '', wide: true, slot: 'slot' in row ? row.slot : undefined }
    return { label, shown, text: row.field as keyof F & string, options: 'options' in row ? row.options : undefined }
  })
