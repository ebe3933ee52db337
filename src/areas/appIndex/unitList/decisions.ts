import { isBlank } from '@/components/form/formRows'
import type { UnitFilingRecord } from '@/net/pipeService'
import { isIn, Role } from './filings'

export interface Decision {
  state: number
  message: string
}

export const acceptance: Decision = { state: 4, message: '同意备案' }
export const recognition = (role: Role): Decision => ({ state: role === Role.manager ? 6 : 5, message: '同意认定' })
export const refusal = (role: Role, message: string): Decision => ({ state: role === Role.reviewer ? -1 : -2, message })

/** The manager's yes to what was proposed on site. */
export function confirmation(record: UnitFilingRecord): Decision {
  if (isIn(record, 3)) return acceptance
  return isIn(record, 5) ? recognition(Role.manager) : refusal(Role.manager, record.auditOpinion ?? '')
}

/** Whether a filing is as the decision makes it. Each role's opinion is kept in a field of its own. */
export const isDecided = (record: UnitFilingRecord, { state, message }: Decision) =>
  isIn(record, state) && [record.auditOpinion, record.leaderOpinion].some((opinion) => (opinion ?? '') === message)

/** What a reviewer looks at. What was proposed on site counts where it is confirmed. */
export const judgedOf = (record: UnitFilingRecord) => [
  record.auditStatus,
  isIn(record, -1) && record.auditOpinion,
  [record.unitName, record.unitType, record.district, record.road, record.address, record.drawType],
  [record.ownerUser, record.manager, record.maintainer, record.monitor, record.unitRltMark],
  record.uploadUnitPdfList?.map(({ id }) => id),
]

export const hasFourPersons = ({ ownerUser, manager, maintainer, monitor }: UnitFilingRecord) =>
  ![ownerUser, manager, maintainer, monitor].some(isBlank)

export const signedQuestion = '是否已签名《排水单元达标认定表》？'
export const signedAnswers = [
  { code: '1', label: '是' },
  { code: '0', label: '否' },
]

export const templates = [
  {
    title: '运行图与现场情况不一致',
    entries: ['污水管网流向有误', '雨水管网流向有误', '管网接驳位置有误', '存在无管网连接关系的排水设施'],
  },
  { title: '运行图缺少重要排水设施', entries: ['管网', '化粪池', '隔油池', '立管', '雨水篦子', '水质检测井'] },
  { title: '内部未完成雨污分流改造', entries: ['内部未完成雨污分流改造'] },
]

/** From the entries in the order in which they were ticked. */
export function prepareOpinion(ticked: string[]) {
  const [wrong = [], lacking = [], mixed = []] = templates.map(({ entries }) =>
    ticked.filter((entry) => entries.includes(entry)),
  )
  const lacks = lacking.length ? [`${templates[1]!.title}(${lacking.join(',')})`] : []
  return [...wrong, ...lacks, ...mixed.map((entry) => `${entry};`)].join(';')
}

/** The server names a zone without its first two characters. Who only forwards asks for the whole company. */
export const assigneeQuery = ({ companyName, districtName }: UnitFilingRecord, role: Role) => ({
  companyName: companyName ?? '',
  pqName: role === Role.transfer ? '' : (districtName ?? '').slice(2),
})
