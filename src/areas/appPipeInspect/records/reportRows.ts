/*
 * Defines the labelled rows for a reported problem, its processing and its audit. The rows of a
 * report are built per call, since its type can add some in the middle; the two lists for verdicts
 * are fixed and differ only in their labels.
 */
import type { ViewRow } from '@/components/form/viewRows'
import type { OtherProblemReport, Verdict } from '@/net/patrolService'

/**
 * Each field may be missing, so an empty object fits too.
 */
export type ReportInfo = Partial<NonNullable<OtherProblemReport['otherReportInfo']>>

/**
 * Keyed by the report's `type`; a type without an entry here adds no rows.
 */
const typeRows: Record<string, ViewRow<ReportInfo>[]> = {
  错混接: [
    { label: '错混接类型', text: 'mixType' },
    { label: '责任单位', text: 'responsibleUnit' },
  ],
  外水: [
    { label: '外水类型', text: 'externalWaterType' },
    { label: '水量(万吨/日)', text: 'waterVolume' },
  ],
}

/** With a type, the rows that only reports of this type have stand among them. */
export const reportRows = (type = ''): ViewRow<ReportInfo>[] => [
  { label: '问题点坐标', text: ({ x, y }) => x && y && `${x}，${y}` },
  { label: '上报人', text: 'createUserName' },
  { label: '分公司', text: 'company' },
  { label: '行政区', text: 'area' },
  { label: '污水系统', text: 'sewageSystem' },
  { label: '片区', text: 'district' },
  { label: '地址', text: 'address' },
  { label: '问题类型', text: 'type' },
  ...(typeRows[type] ?? []),
  { label: '问题描述', text: 'remark' },
  { label: '问题点照片', text: 'fileList', slot: 'photos', wide: true },
]

type VerdictRows = ViewRow<Partial<Verdict>>[]

export const processRows: VerdictRows = [
  { label: '处理人', text: 'createUserName' },
  { label: '处理结果', text: 'result' },
  { label: '处理描述', text: 'description' },
]

export const auditRows: VerdictRows = [
  { label: '审核人', text: 'createUserName' },
  { label: '审核结果', text: 'result' },
  { label: '审核描述', text: 'description' },
]
