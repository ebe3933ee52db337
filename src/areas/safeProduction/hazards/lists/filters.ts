/*
 * Holds the filters of the hazard lists: their empty state, the form rows that edit them, and the
 * query that is made of them. The options come from one cached dictionary, which the rows read
 * through functions so that they show what has been loaded by then. A list starts from
 * `noFilters`, lets the rows write into the fields, and sends the result of `queryOf`.
 */
import type { FormRow } from '@/components/form/formRows'
import { toOptions, type Option } from '@/components/form/options'
import { cachedDictionary } from '@/components/lists/dictionary'
import { dataOrRefusal, type ServiceReply } from '@/net/requestFailure'
import { safeProdService, type RiskEliminateReport } from '@/net/safeProdService'
import type { Paged } from '@/net/serviceTable'
import { newestOnTop, periodRows } from '../../listing'
import { statusFilters } from '../vocabulary'

/**
 * A function and not a constant, so that each caller gets its own `statuses` array.
 */
export const noFilters = () => ({
  startDate: '',
  endDate: '',
  companyId: '',
  riskTypes: '',
  riskLevels: '',
  riskDescribes: '',
  infoIds: '',
  /** The ledger has its chips for these. */
  statuses: [] as string[],
})
export type Filters = ReturnType<typeof noFilters>

/**
 * Fields that a list adds to the filters pass through unchanged. The statuses are joined in the
 * order of `statusFilters`, not of the ticks; a value unknown there is dropped, and no tick gives
 * an empty text.
 */
export const queryOf = <F extends Filters>({ statuses, ...others }: F) => ({
  ...others,
  riskStatus: statusFilters
    .map(({ value }) => value)
    .filter((value) => statuses.includes(value))
    .join(),
})

/** The page in a whole reply, the newest first. A refusal is a failure. */
export const sortedPage = (reply: ServiceReply<Paged<RiskEliminateReport>>) =>
  newestOnTop(dataOrRefusal(reply), 'reportTime')

export const screenDictionary = cachedDictionary(() => safeProdService.getScreenDict())
const companies = screenDictionary.options((all) => all.company, 'id', 'companyName')
/**
 * Leaves out the head office by its label, so a renamed entry would appear among the branches.
 */
export const branches = () => companies.value.filter(({ label }) => label !== '公司本部')
const projects = screenDictionary.options((all) => all.project, 'infoId', 'infoName')
const types = screenDictionary.options((all) => all.riskType, 'id', 'dictName')
const grades = screenDictionary.options((all) => all.listGrad, 'id', 'dictName')
const descriptions = screenDictionary.options((all) => all.riskDescribe, 'id', 'dictName')

type Row = FormRow<Filters>
/**
 * `field` has to be a key of `Filters`, so a misspelt one fails to compile.
 */
const chips = (label: string, field: keyof Filters, options: () => Option[]): Row => ({
  label,
  as: 'chips',
  field,
  options,
  clearable: true,
})
const searched = (label: string, field: keyof Filters, options: () => Option[]): Row => ({
  label,
  as: 'select',
  field,
  options,
  clearable: true,
  searchable: true,
})

/**
 * With `always` unset the row hides while there is at most one company, since there is nothing to
 * choose; this includes the time before the dictionary has loaded.
 */
export const companyRow = (options = () => companies.value, always = false): Row => ({
  ...chips('公司', 'companyId', options),
  shown: () => always || options().length > 1,
})
export const projectRow = (options = (): Option[] => projects.value) => searched('项目', 'infoIds', options)

export const dateRows = periodRows<Filters>('上报时间', 'startDate', 'endDate')

/**
 * Its options are a finished array, because `statusFilters` is fixed and does not wait for the
 * dictionary.
 */
export const statusRow: Row = {
  label: '整改状态',
  as: 'chips',
  field: 'statuses',
  multiple: true,
  options: toOptions(statusFilters, 'value', 'text'),
}

export const hazardRows = [
  chips('隐患类型', 'riskTypes', () => types.value),
  chips('隐患分级', 'riskLevels', () => grades.value),
  searched('隐患描述', 'riskDescribes', () => descriptions.value),
]

/** Of "我的上报" and "我的处理". */
export const personalRows = [companyRow(undefined, true), ...dateRows, statusRow, ...hazardRows, projectRow()]

/** What the user has done, by the `type` that asks for it. */
export const handlingTabs = [
  { code: '0', label: '已整改完成' },
  { code: '1', label: '已整改审批' },
  { code: '2', label: '已延期审批' },
] as const
/**
 * Follows from the table above through `as const`, so a new tab widens the type by itself.
 */
export type HandlingType = (typeof handlingTabs)[number]['code']
