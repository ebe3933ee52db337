import type { ViewRow } from '@/components/form/viewRows'
import { coverRepairService, type CoverRepairDictEntry } from '@/net/coverRepairService'
import { entriesOf, listOptions } from '../dictionary'
import { describeText, disposeDurationStr, isPlanned, payRow, remainRow, splitCodes, type Order } from '../order'
import type { DetailParams } from '../routes'

/** The processing opinion as it stood before a change. */
export type ChangeRecord = Order & { last3TimesRepairContent?: string }

const ifPresent = (label: string, field: keyof ChangeRecord): ViewRow<ChangeRecord> => ({
  label,
  text: field,
  shown: (record) => Boolean(record[field]),
})

export const withColons = (rows: ViewRow<ChangeRecord>[]) => rows.map((row) => ({ ...row, label: `${row.label}:` }))

export const baseRows: ViewRow<Order>[] = [
  { label: '设施编号', text: 'wellCuuid' },
  { label: '工单编号', text: 'id' },
  { label: '派单时间', text: 'reportTime' },
  { label: '上报人', text: 'reportPersion' },
  { label: '验收时间', text: 'acceptTime' },
  { label: '维修时间', text: 'repairTime' },
  { label: '当前待办人', text: 'toDoUser' },
  { label: '处理时长', text: disposeDurationStr },
  remainRow,
  { label: '行政区', text: 'district' },
  { label: '分公司', text: 'company' },
  { label: '污水系统', text: 'sewageSystem' },
  { label: '片区', text: 'zone' },
  { label: '支付状态', text: 'payStatusStr' },
  payRow,
]

export const typeRows = ({ orderTypeList, dispatchWayList }: DetailParams) =>
  withColons([
    { label: '问题描述', text: 'problemDescribeStr' },
    { label: '工单类型', text: 'orderType', options: listOptions(orderTypeList) },
    { label: '处理时限', text: 'timeLimit', unit: '小时内处理', shown: isPlanned },
    { label: '派单方式', text: 'dispatchWay', options: listOptions(dispatchWayList) },
    { label: '任务来源', text: 'taskSourceStr' },
    ifPresent('项目名称', 'projectName'),
    ifPresent('施工单位', 'constructionCompanyName'),
  ])

export const opinionRows = withColons([
  { label: '设施类别', text: 'facilityType' },
  { label: '设施类型', text: 'wellSort' },
  { label: '井盖类型', text: 'coverTypeStr' },
  ifPresent('井盖批号', 'coverBatchNo'),
  { label: '路面类型', text: 'roadTypeStr' },
  { label: '维修内容', text: 'repairContentStr' },
  ifPresent('维修内容变更前记录', 'last3TimesRepairContent'),
  { label: '超标准需求或维修量', text: describeText },
  {
    label: '派单标段',
    text: ({ sectionStr, sectionWwName }) => (sectionStr ?? '') + (sectionWwName ? `（${sectionWwName}）` : ''),
  },
])

export const picturesOf = ({ uploadFileList }: Order, kind: string) =>
  (uploadFileList ?? [])
    .filter(({ bizType }) => bizType === kind)
    .map(({ id }) => ({ url: coverRepairService.getImgUrl(id) }))

/** The kinds that one of the order's fields lists, in its order, each with its pictures. */
export const pictureKinds = (order: Order, codes: string | undefined, dictList: CoverRepairDictEntry[]) =>
  splitCodes(codes)
    .flatMap((listed) => entriesOf(dictList, 'needPhotograph').filter(({ code }) => code === listed))
    .map(({ code, dictName }) => ({ name: dictName, pictures: picturesOf(order, code) }))

export type PictureKind = ReturnType<typeof pictureKinds>[number]
