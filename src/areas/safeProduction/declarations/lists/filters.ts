/*
 * Describes the rows of the filter sheets and turns the chosen filters into a query. All classes
 * share one flat set of filters, while the rows decide which of them a sheet shows. `noFilters` is
 * the source of the field names, for the types as well as for `queryOf`, so a new filter has to
 * start there.
 */
import type { FormRow } from '@/components/form/formRows'
import type { Option } from '@/components/form/options'
import type { DeclarationFilters, InfoType } from '@/net/safeProdService'
import { ascending } from '../../listing'
import { gateTypes } from '../objectClasses'

/** The filters of all classes. A sheet shows those of one. */
export const noFilters = () => ({
  companyId: '',
  projectName: '',
  currentStatus: '',
  pumpName: '',
  pumpType: '',
  gateStationName: '',
  gateStationType: '',
  workTeamName: '',
  labelSelect: [] as number[],
})
export type Filters = ReturnType<typeof noFilters>
export type FilterRow = FormRow<Filters> & { field: keyof Filters }

/**
 * The options are a function, so lists that load later are read when needed and not when the row
 * is made.
 */
export const chipRow = (label: string, field: keyof Filters, options: () => Option[]): FilterRow => ({
  label,
  as: 'chips',
  field,
  options,
  clearable: true,
})

export const companyRow = (options: () => Option[]): FilterRow => ({
  ...chipRow('公司', 'companyId', options),
  // With one company or none there is nothing to choose, and the row stays hidden.
  shown: () => options().length > 1,
})

const nameRow = (label: string, field: keyof Filters): FilterRow => ({
  label,
  as: 'text',
  field,
  placeholder: `请输入${label}`,
})

/** What ledgers and own declarations alike are searched by. */
export const classRows: Record<InfoType, FilterRow[]> = {
  1: [nameRow('项目名', 'projectName')],
  2: [nameRow('泵站名', 'pumpName')],
  3: [nameRow('闸站名', 'gateStationName'), chipRow('闸站类型', 'gateStationType', () => gateTypes)],
  4: [nameRow('作业班组', 'workTeamName')],
}

/**
 * The codes are the positions, 0 to 2, so reordering the labels changes what is sent.
 */
export const labelRow: FilterRow = {
  label: '标签',
  as: 'chips',
  field: 'labelSelect',
  multiple: true,
  options: ['正常', '隐患数多', '打卡率低'].map((label, code) => ({ code, label })),
}

/**
 * The number 0 counts as set, as the first label needs. Null, undefined, an empty text and an
 * empty list do not.
 */
export const isSet = (value: unknown) => String(value ?? '') !== ''

/** The fields of the sheet, and whatever another kind's sheet has left in force. The server ignores those. */
export function queryOf(filters: Filters, rows: FilterRow[]): DeclarationFilters {
  const all = { ...filters, labelSelect: ascending(filters.labelSelect) }
  // A shown field goes even when empty. With the project sheet, an empty `projectName` and a
  // `pumpName` of "A" are both sent, but an empty `workTeamName` is not.
  const sent = (Object.keys(noFilters()) as (keyof Filters)[]).filter(
    (field) => isSet(all[field]) || rows.some((row) => row.field === field),
  )
  return Object.fromEntries(sent.map((field) => [field, all[field]]))
}
