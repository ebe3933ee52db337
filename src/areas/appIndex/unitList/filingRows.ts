/*
 * Lists the fields of a filing that are shown or edited, with their order and labels. View rows
 * take their text from a field name or from a function of the record, and may name a slot or a
 * condition for showing. `infoRows` binds inputs to fields instead. The rows for owner, manager
 * and maintainer are built once and shared by `filingRows` and `personRows`.
 */
import type { FormRow, ViewRow } from '@/components/form'
import type { UnitFilingRecord } from '@/net/pipeService'
import { formatNum, isIn } from './filings'

type Row = ViewRow<UnitFilingRecord>

export const unitRows: Row[] = [
  { label: '单元类型', text: 'unitType' },
  { label: '行政区', text: 'district' },
  { label: '所在街道', text: 'road' },
  { label: '污水管渠(m)', text: ({ wsLine }) => formatNum(wsLine) },
  { label: '雨水管渠(m)', text: ({ ysLine }) => formatNum(ysLine) },
  { label: '排水单元(㎡)', text: ({ unitArea }) => formatNum(unitArea) },
  { label: '联系人', text: 'linkman' },
  { label: '联系电话', text: 'phone', slot: 'phone' },
  { label: '具体地址', text: 'address' },
  { label: '图纸类型', text: 'drawType', slot: 'drawing' },
  { label: '备注说明', text: 'remark' },
  { label: '排水单元达标编号', text: 'preUnitCode' },
]

/**
 * Gives two rows, to be spread into a list. The second label grows out of the first: 管理人 leads to
 * 管理人联系电话.
 */
const person = (label: string, name: Row['text'], phone: Row['text']): Row[] => [
  { label, text: name },
  { label: `${label}联系电话`, text: phone, slot: 'phone' },
]
const owner = person('权属人', 'ownerUser', 'ownerPhone')
const manager = person('管理人', 'manager', 'managerPhone')
const maintainer = person('养护人', 'maintainer', 'maintainerPhone')
/**
 * Gates the receipt number and the unit number, which stay hidden in states 2, 3, -1 and -2.
 */
const isAccepted = (record: UnitFilingRecord) => isIn(record, 4, 5, 6)

/**
 * The supervisor is read from `pzName` and `pzPhone` here, but from `monitor` and `monitorPhone`
 * in `personRows`.
 */
export const filingRows: Row[] = [
  ...owner,
  ...manager,
  ...maintainer,
  ...person('监管人', ({ pzName }) => `Quenlith，${pzName || '-'}`, 'pzPhone'),
  { label: '备案回执号', text: 'backUpCode', shown: isAccepted },
  { label: '达标单位编号', text: 'unitNo', shown: isAccepted },
  { label: '处理人', text: 'handlerName' },
  { label: '处理人意见', text: 'auditOpinion' },
  { label: '片长', text: 'defalutUserName' },
  { label: '片长意见', text: 'leaderOpinion' },
  { label: '暂存意见', text: () => '', slot: 'interim', wide: true },
]

export const personRows: Row[] = [
  ...owner,
  ...maintainer,
  ...manager,
  ...person('监管人', 'monitor', 'monitorPhone'),
  { label: '达标单位编号', text: 'unitNo' },
]

/**
 * An object is used where the label says more than the value that goes into the record.
 */
const unitTypes = [
  '居民住宅',
  '工业',
  '商业企业',
  { code: '机关事业单位', label: '机关事业单位（含学校）' },
  '城中村',
  '部队',
]
const districts = ['白云区', '天河区', '荔湾区', '越秀区', '海珠区', '黄埔区']

/**
 * `showInfoForm` edits a copy of the whole filing with these rows, so fields without a row keep
 * their value in that copy.
 */
export const infoRows: FormRow<UnitFilingRecord>[] = [
  { label: '单元名称', as: 'text', field: 'unitName' },
  { label: '单元类型', as: 'select', field: 'unitType', options: unitTypes, placeholder: '请输入单元类型' },
  { label: '行政区', as: 'select', field: 'district', options: districts, placeholder: '请输入行政区' },
  { label: '所在街道', as: 'text', field: 'road' },
  { label: '联系人', as: 'text', field: 'linkman' },
  { label: '联系电话', as: 'phone', field: 'phone' },
  { label: '具体地址', as: 'text', field: 'address' },
]
