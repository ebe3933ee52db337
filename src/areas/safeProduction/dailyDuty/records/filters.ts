/*
 * Builds the rows of the filter sheets above the record lists and holds the dictionaries that feed
 * them. The row builders take their options as an object with a `value`, so a computed list and
 * the plain `kinds` fit alike. The value is read through a function, not copied when the row is
 * built, so a list that is filled later still reaches its row.
 */
import type { FormRow } from '@/components/form/formRows'
import type { Option } from '@/components/form/options'
import { cachedDictionary } from '@/components/lists/dictionary'
import { safeProdService } from '@/net/safeProdService'
import { periodRows } from '../../listing'
import { objectKinds } from '../../objectKinds'

/** One of a long list, which shows only what matches a keyword. */
export interface KeywordRow<F> {
  label: string
  as: 'keyword'
  field: keyof F & string
  options: () => Option[]
}
export type FilterRow<F extends object> = FormRow<F> | KeywordRow<F>

export const noPeriod = { startTime: '', endTime: '' }
export const period = <F extends typeof noPeriod>(label: string) => periodRows<F>(label, 'startTime', 'endTime')

export const byKeyword = <F>(label: string, field: keyof F & string, options: { value: Option[] }): KeywordRow<F> => ({
  label,
  as: 'keyword',
  field,
  options: () => options.value,
})

export const several = <F extends object>(
  label: string,
  field: keyof F & string,
  options: { value: Option[] },
): FormRow<F> => ({
  label,
  as: 'chips',
  field,
  multiple: true,
  options: () => options.value,
})

/**
 * Spread from `several`, so it stays a multiple choice and the field must hold a list of ids.
 */
export const companyRow = <F extends object>(field: keyof F & string, options: { value: Option[] }): FormRow<F> => ({
  ...several<F>('公司', field, options),
  // With one company or none there is nothing to choose, so the row stays hidden; from two on it
  // appears.
  shown: () => options.value.length > 1,
})

/** The people who read these lists know the last kind by another name than those who declare it. */
export const kinds = {
  value: objectKinds.map(({ kind, name }) => ({ code: kind, label: kind === 8 ? '管网清疏' : name })),
}

export const workDictionary = cachedDictionary(() => safeProdService.getWorkDynamicDict())
export const workProjects = workDictionary.options((all) => all.projectList, 'id', 'name')

export const reportDictionary = cachedDictionary(() => safeProdService.getDailyReportDict())
