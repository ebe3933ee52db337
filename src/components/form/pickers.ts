/*
 * Opens a sheet in a dialog and resolves to what was picked. The dialog answers with a list, from
 * which the single pickers take the first entry, or with undefined.
 */
import { openDialog } from '../overlays/openDialog'
import type { DateKind, DateLimits } from './dates'
import DateSheet from './DateSheet.vue'
import type { Chosen, Option, Options } from './options'
import OptionSheet from './OptionSheet.vue'

/** The pickers without a field, for a button or a menu. Each answers nothing when the user declines. */

interface ListOptions {
  chosen?: Chosen
  searchable?: boolean
}

/**
 * A plain text is typed as an option with that text as its code; option objects keep the caller's
 * own type.
 */
type OptionOf<O extends Options> = O[number] extends string ? Option<O[number]> : Exclude<O[number], string>

export async function pickOption<O extends Options>(title: string, options: O, more: ListOptions = {}) {
  return (await openDialog(OptionSheet, { title, options, ...more }))?.[0] as OptionOf<O> | undefined
}

export async function pickOptions<O extends Options>(title: string, options: O, more: ListOptions = {}) {
  return (await openDialog(OptionSheet, { title, options, multiple: true, ...more })) as OptionOf<O>[] | undefined
}

/**
 * The sheet takes a list of values, so the single one is wrapped going in and unwrapped coming
 * out.
 */
export async function pickDate(title: string, kind: DateKind, value = '', limits: DateLimits = {}) {
  return (await openDialog(DateSheet, { title, kind, values: [value], ...limits }))?.[0]
}
