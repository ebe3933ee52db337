import { isBlank } from '@/components/form/formRows'
import type { ViewRow } from '@/components/form/viewRows'
import type { FileRecord } from '@/components/photos/storedFiles'
import type { OutletHandling, OutletProblemReport } from '@/net/outletProblemService'

const auditStatuses = ['待调度部审核', '待营运部审核', '待片长审核']

/** How far a report has come: 0 waits to be handled, and one that is closed has passed all audits. */
export function stageOf({ status }: Pick<OutletProblemReport, 'status'>) {
  const stages = ['待处理', ...auditStatuses]
  return stages.includes(status) ? stages.indexOf(status) : stages.length
}

/** The statuses behind each tab. */
export const statusDict = { 待处理: '待处理', 待审核: auditStatuses.join(), 全部: '' }

export const noFilters = () => ({ urgencyLevel: '', companys: '', zones: '', start: '', end: '' })
export type Search = ReturnType<typeof noFilters> & { tab: keyof typeof statusDict; keyword: string }

export const queryOf = ({ tab, start, end, keyword, urgencyLevel, companys, zones }: Search) => ({
  ...{ keyword, urgencyLevel, companys, zones },
  status: statusDict[tab],
  startReportTime: start ? `${start} 00:00:00` : '',
  endReportTime: end ? `${end} 23:59:59` : '',
})

export type Operation = OutletHandling | '审核'

/** What can be done at a status, and which service says whether this user may. */
export function stepAt(status: string) {
  if (status === '待处理') return { judge: 'judgeUserDueAuthority', operations: ['回退问题', '处理上报'] } as const
  return auditStatuses.includes(status)
    ? ({ judge: 'judgeUserAuditingAuthority', operations: ['审核'] } as const)
    : undefined
}

export const opinionLabel = (handling?: OutletHandling) => (handling === '回退问题' ? '回退意见' : '处理结果描述')

export function handlingFault(handling: OutletHandling, description: string, pics: FileRecord[]) {
  if (isBlank(description)) return `${opinionLabel(handling)}不能为空`
  if (pics.some(({ status }) => status === 'uploading')) return '有图片正在上传，请稍候'
  // One that could not be stored yet is sent with the report.
  return pics.length ? undefined : '上传图片不能为空'
}

export const reportRows: ViewRow<OutletProblemReport>[] = [
  { label: '问题ID', text: 'problemId' },
  { label: '问题上报人', text: 'dueUser' },
  { label: '上报人联系方式', text: 'dueUserPhone' },
  { label: '所在道路', text: 'road' },
  { label: '问题类型', text: 'problemType' },
  { label: '上报时间', text: 'reportTime' },
  { label: 'X坐标', text: 'x' },
  { label: 'Y坐标', text: 'y' },
  { label: '紧急程度', text: 'urgencyLevel' },
  { label: '状态', text: 'status', tone: ({ status }) => (stepAt(status) ? 'warning' : 'success') },
  { label: '问题描述', text: 'problemDesciption' },
  { label: '现场照片', text: 'id', slot: 'photos', wide: true, shown: ({ sitePhotos }) => Boolean(sitePhotos?.length) },
]
