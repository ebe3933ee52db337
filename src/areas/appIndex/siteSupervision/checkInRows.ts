/*
 * Describes the lines of a check-in twice: `checkInFormRows` for filling one in, and `checkInRows`
 * for reading a stored one. Both keep a question that does not apply as a line with a stroke, but
 * decide it differently. The form looks at its current switches and ticks, while the reading side
 * must cope with reports in which a field is missing, or holds a number or a text.
 */
import type { FormRow } from '@/components/form/formRows'
import type { ViewRow } from '@/components/form/viewRows'
import { otherType, slurry, type CheckInForm } from './checkIn'
import type { Answers, Findings, SitePatrolReport } from './siteService'

type Row = FormRow<CheckInForm>

/**
 * The codes are the 0 and 1 that the form holds and `saveOf` sends.
 */
const yesNo = (label: string, field: keyof Answers): Row => ({ label, as: 'switch', field, codes: [0, 1] })
/**
 * `name` goes into the placeholder and leaves out the unit that `label` shows.
 */
const amount = (label: string, field: keyof Findings, name: string): Row => ({
  label,
  as: 'number',
  field,
  placeholder: `请输入${name}`,
  required: true,
})

/** A question that does not apply keeps its line, with a stroke for an answer. */
const only = (applies: (form: CheckInForm) => unknown, ...rows: Row[]) =>
  rows.flatMap((row): Row[] => [
    { ...row, shown: (form) => Boolean(applies(form)) },
    { label: row.label, text: () => '/', shown: (form) => !applies(form) },
  ])

/**
 * The texts of the types come as a function that is handed on uncalled, so the rows can be built
 * before the texts are known. Conditions are functions of the form too, so a line and its stroke
 * swap as soon as a switch changes. The yield follows the ticked type alone, in step with
 * `saveOf`.
 */
export const checkInFormRows = (illegalTypes: () => string[]): Row[] => [
  yesNo('在建工地有无污水排放', 'isWsDischarge'),
  ...only((form) => form.isWsDischarge, amount('氨氮浓度（mg/L）', 'wsNh', '氨氮浓度')),
  yesNo('工地内有无排放政策性外水', 'isPolicyExtraPs'),
  ...only(
    (form) => form.isPolicyExtraPs,
    amount('氨氮浓度（mg/L）', 'nh', '氨氮浓度'),
    amount('政策性外水水量（m3/d）', 'waterYield', '政策性外水水量'),
  ),
  yesNo('存在问题是否告知施工方', 'isTellContractor'),
  ...only((form) => form.isTellContractor, {
    label: '告知时间',
    as: 'time',
    kind: 'second',
    field: 'tellTime',
    placeholder: '请选择告知时间',
    required: true,
  }),
  { label: '排查基本情况', as: 'area', field: 'checkSituation', required: true },
  { label: '采取措施', as: 'area', field: 'measure', required: true },
  { label: '区进展情况', as: 'area', field: 'districtProgress', required: true, shown: (form) => form.asksProgress },
  yesNo('是否办理建筑类排水许可', 'permissionState'),
  ...only((form) => form.permissionState, {
    label: '排水许可证有效期',
    as: 'date',
    field: 'permitValidityDay',
    placeholder: '请选择排水许可证有效期',
    required: true,
  }),
  yesNo('是否存在违法排水', 'isillegallyPs'),
  ...only((form) => form.isillegallyPs, {
    label: '违法类型',
    as: 'chips',
    multiple: true,
    field: 'types',
    options: illegalTypes,
    required: true,
  }),
  {
    label: '其它类型',
    as: 'text',
    field: 'illegalTypeOther',
    placeholder: '请输入其它类型',
    required: true,
    // This line disappears when it does not apply, with no stroke in its place, as the types above
    // already show whether 其他 is ticked.
    shown: (form) => Boolean(form.isillegallyPs) && form.types.includes(otherType),
  },
  ...only((form) => form.types.includes(slurry), amount('偷排流量（m3/d）', 'wsWaterYield', '偷排流量')),
  ...only((form) => form.isillegallyPs, yesNo('是否已整改', 'isReform')),
]

type Field = keyof SitePatrolReport
/**
 * Asks whether the report has the field at all. An answer of 0 counts as present, so a "no" keeps
 * its line, where a plain truth test would hide it.
 */
export const has = (field: Field) => (report: SitePatrolReport) => report[field] !== undefined && report[field] !== null
/**
 * Stricter than `has`: a blank text hides the line as well.
 */
const told = (field: Field) => (report: SitePatrolReport) => Boolean(report[field])
/**
 * The value becomes text before it is tested, so 0 is shown as 0. Only null, undefined and '' turn
 * into the stroke.
 */
const orStroke = (field: Field) => (report: SitePatrolReport) => String(report[field] ?? '') || '/'
/**
 * Compares as text, so that 0 and '0' both read as 否. Everything else reads as 是, a missing value
 * included: an old report without `permissionState` shows 是.
 */
const unlessDenied = (field: Field) => (report: SitePatrolReport) => (String(report[field]) === '0' ? '否' : '是')
/** Without illegal drainage there is nothing to tell or to put right. */
const ifIllegal = (field: Field) => (report: SitePatrolReport) =>
  String(report[field]) === '1' ? '是' : String(report.isillegallyPs) === '0' ? '/' : '否'

/** Older check-ins show the lines that they have. */
export const checkInRows: ViewRow<SitePatrolReport>[] = [
  { label: '排查时间', text: 'reportTime' },
  { label: '巡检人', text: 'reportPerson' },
  { label: '在建工地有无污水排放', text: unlessDenied('isWsDischarge'), shown: has('isWsDischarge') },
  { label: '氨氮浓度（mg/L）', text: orStroke('wsNh'), shown: has('isWsDischarge') },
  { label: '工地内有无排放政策性外水', text: unlessDenied('isPolicyExtraPs'), shown: has('isPolicyExtraPs') },
  { label: '氨氮浓度（mg/L）', text: orStroke('nh'), shown: has('isPolicyExtraPs') },
  { label: '政策性外水水量（m3/d）', text: orStroke('waterYield'), shown: has('isPolicyExtraPs') },
  { label: '存在问题是否告知施工方', text: ifIllegal('isTellContractor'), shown: has('isTellContractor') },
  { label: '告知时间', text: orStroke('tellTime'), shown: has('isTellContractor') },
  { label: '排查基本情况', text: 'checkSituation', wide: true },
  { label: '存在问题', text: 'existProblem', wide: true, shown: told('existProblem') },
  { label: '采取措施', text: 'measure', wide: true },
  { label: '区进展情况', text: 'districtProgress', wide: true, shown: told('districtProgress') },
  { label: '是否办理建筑类排水许可', text: unlessDenied('permissionState') },
  { label: '排水许可证有效期', text: orStroke('permitValidityDay'), shown: has('permissionState') },
  { label: '是否存在违法排水', text: unlessDenied('isillegallyPs') },
  { label: '违法类型', text: orStroke('illegalTypeFormat') },
  { label: '偷排流量（m3/d）', text: orStroke('wsWaterYield') },
  { label: '是否已整改', text: ifIllegal('isReform') },
]
