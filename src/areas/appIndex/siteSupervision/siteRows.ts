/*
 * Two sets of lines describe a construction site: one to be read, one to be filled in. The second
 * set also decides which fields a form copy holds, since `detailsOf` walks its rows, so a row
 * added or dropped there changes the form and the copy alike. Both sets draw on the same yes/no
 * codes, and the reason for special attention hangs on that answer.
 */
import type { FormRow } from '@/components/form/formRows'
import type { Options } from '@/components/form/options'
import type { ViewRow } from '@/components/form/viewRows'
import type { SiteDetails, SiteWorkOrder } from './siteService'

/**
 * The codes are numbers because `isFocus` is compared with `===`; the text '1' would find no label
 * here.
 */
const yesOrNo = [
  { code: 1, label: '是' },
  { code: 0, label: '否' },
]
export const focusReasons = [
  { code: '1', label: '曾违法排水' },
  { code: '2', label: '邻近主干管' },
  { code: '3', label: '深基坑降水' },
  { code: '4', label: '群众投诉' },
]

export const siteRows: ViewRow<SiteWorkOrder>[] = [
  { label: '项目名称', text: 'projectName' },
  { label: '排水体制', text: 'drainageSystem' },
  { label: '行政区', text: 'district' },
  { label: '分公司', text: 'company' },
  { label: '污水系统', text: 'sewageSystem' },
  { label: '片区', text: 'zone' },
  { label: '上报时间', text: 'reportTime' },
  { label: '工地重要性', text: 'frequencyRequireStr' },
  { label: '项目业主方单位', text: 'ownerPerson' },
  { label: '业主方单位联系电话', text: 'ownerPersonTel', slot: 'phone' },
  { label: '项目施工方单位', text: 'contractorPerson' },
  { label: '施工方单位联系电话', text: 'contractorPersonTel', slot: 'phone' },
  { label: '监理单位', text: 'supervisingUnit' },
  { label: '工地内有无我司管网设施', text: ({ pipeConclude }) => pipeConclude || '无' },
  { label: '是否属于重点关注工地', text: ({ isFocus }) => yesOrNo.find(({ code }) => code === isFocus)?.label },
  { label: '重点关注原因', text: 'focusReasonStr' },
]

/**
 * `detailsOf` passes an empty list, as it needs only the field names, so no row may depend on
 * `importances` being filled.
 */
export const siteFormRows = (importances: Options): FormRow<SiteDetails>[] => [
  { label: '项目名称', as: 'text', field: 'projectName', required: true },
  { label: '项目地址', as: 'text', field: 'address' },
  { label: '排水体制', as: 'select', field: 'drainageSystem', options: ['分流制', '合流制'] },
  { label: '工地重要性', as: 'select', field: 'frequencyRequire', options: importances },
  { label: '项目业主方单位', as: 'text', field: 'ownerPerson' },
  { label: '业主方单位联系电话', as: 'phone', field: 'ownerPersonTel' },
  { label: '项目施工方单位', as: 'text', field: 'contractorPerson' },
  { label: '施工方单位联系电话', as: 'phone', field: 'contractorPersonTel' },
  { label: '监理单位', as: 'text', field: 'supervisingUnit' },
  {
    label: '是否属于重点关注工地',
    as: 'select',
    field: 'isFocus',
    options: yesOrNo,
    // The assignment runs only when the answer is not 1. It empties the reason, which would
    // otherwise stay in the form while its line is hidden.
    changed: (form) => form.isFocus === 1 || (form.focusReason = ''),
  },
  {
    label: '重点关注原因',
    as: 'select',
    field: 'focusReason',
    options: focusReasons,
    shown: ({ isFocus }) => isFocus === 1,
  },
]

/** A copy of the fields that the form edits. */
export const detailsOf = (site: SiteWorkOrder): SiteDetails =>
  Object.fromEntries(
    siteFormRows([]).flatMap((row) =>
      'field' in row ? [[row.field, site[row.field as keyof SiteDetails] ?? '']] : [],
    ),
  )
