/*
 * Defines the choices by which the list of units is sorted and filtered, and words a unit's state
 * and area for display. The names of the filters are the keys of firstChoices, so a new filter
 * needs a starting value there too. Changes should go through choose, which keeps two of the
 * filters from being set together.
 */
import type { Option } from '@/components/form/options'
import type { Tone } from '@/components/workflow/tone'
import type { DrainageUnit } from '../records'
import { auditStates } from '../rules/audit'
import { belowStandard, standard } from '../rules/checkList'
import { measured } from '../rules/values'

export const nearestFirst = '1'

/**
 * Gives a new object at each call, so one set of choices can be changed without touching the
 * starting values.
 */
export const firstChoices = () => ({
  sort: nearestFirst,
  standardStatus: '',
  regulationStstus: '',
  auditStatus: '',
  needRegulationTimes: '',
  unitLevelType: '',
})
export type Choices = ReturnType<typeof firstChoices>

/**
 * A pair without a code uses its label as the code, so ['一类'] is sent as 一类. An empty code stays
 * empty, because the default replaces only undefined.
 */
const options = (...pairs: [label: string, code?: string][]): Option[] =>
  pairs.map(([label, code = label]) => ({ label, code }))

export const filters: { name: keyof Choices; label: string; options: Option[] }[] = [
  { name: 'sort', label: '排序', options: options(['按最近距离', nearestFirst], ['按面积', '2']) },
  { name: 'standardStatus', label: '达标状态', options: options(['全部达标状态', ''], [standard], [belowStandard]) },
  {
    name: 'regulationStstus',
    label: '监管状态',
    options: options(['全部监管状态', ''], ['已监管', '1'], ['已提交审核', '2'], ['未监管', '0']),
  },
  {
    name: 'auditStatus',
    label: '审核状态',
    options: options(
      ['全部审核状态', ''],
      ...[...auditStates].map(([code, { text }]): [string, string] => [text, code]),
      ['不通过', '-1'],
      ['即将逾期（＜1）', '13'],
    ),
  },
  {
    name: 'needRegulationTimes',
    label: '剩余监管次数',
    options: options(['全部剩余监管次数', ''], ['0'], ['1'], ['2'], ['3'], ['4']),
  },
  {
    name: 'unitLevelType',
    label: '单元分类',
    options: options(['全部单元分类', ''], ['一类'], ['二类'], ['三类'], ['四类']),
  },
]

/** The state of supervision and that of the audit exclude each other. */
export function choose(choices: Choices, name: keyof Choices, code: string) {
  // Only a real choice clears the other filter: picking audit state 13 while regulationStstus is 1
  // empties the latter. Going back to an empty code leaves the other as it was.
  choices[name] = code
  if (code && name === 'regulationStstus') choices.auditStatus = ''
  if (code && name === 'auditStatus') choices.regulationStstus = ''
}

const states: Record<string, { state: string; tone: Tone }> = {
  1: { state: '已监管', tone: 'success' },
  0: { state: '未监管', tone: 'warning' },
  2: { state: '已提交', tone: 'plain' },
  '-1': { state: '未通过', tone: 'danger' },
}

/**
 * A missing or unknown state reads as a dash and has no tone.
 */
export const stateOf = ({ regulationStstus = '' }: DrainageUnit) => states[regulationStstus] ?? { state: '-' }

export function areaOf({ unitArea }: DrainageUnit) {
  // An area that cannot be read as a number gives -㎡, and 12.5 gives 12.50㎡.
  const area = measured(unitArea)
  return `${Number.isNaN(area) ? '-' : area.toFixed(2)}㎡`
}
