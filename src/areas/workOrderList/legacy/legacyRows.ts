import { nowAs } from '@/components/form/dates'
import type { FormRow } from '@/components/form/formRows'
import { inside, yesNo, type ViewRow } from '@/components/form/viewRows'
import type { MovePlan } from '@/net/deviceIotService'
import { asRecord } from '../parts/asRecord'
import {
  anomalyRows,
  faultRows,
  handlingRows,
  helpRows,
  moveRows,
  planRows,
  repairRows,
  takeDownRows,
  upkeepRows,
} from '../parts/reportRows'
import type { ListedLegacyOrder } from '../vocabulary'
import type { LegacyAnswers } from './legacyPage'

type Rows = ViewRow<ListedLegacyOrder>[]

/** Upkeeps name what was checked themselves. */
function checkRows({ json }: ListedLegacyOrder): Rows {
  const checks = asRecord(json as string | { name: string; value: unknown }[])
  return Array.isArray(checks) ? checks.map(({ name, value }) => ({ label: name, text: () => yesNo(value) })) : []
}

const plan = ({ json }: ListedLegacyOrder) => asRecord(json as string | MovePlan)

/** What was reported. */
export function reportRows(order: ListedLegacyOrder): Rows {
  switch (order.reportType) {
    case 0:
      return [...upkeepRows, ...checkRows(order), { label: '运维详情', text: 'description' }]
    case 1:
      return [...moveRows, ...inside(plan, planRows)]
    case 2:
      return takeDownRows
    case 3:
      return helpRows
    case 4:
      return anomalyRows('reportPersonPhone')
    case 5:
      return faultRows('reportPersonPhone', 'unit')
    default:
      return []
  }
}

/** What was done about it. */
export function doneRows({ reportType }: ListedLegacyOrder): Rows {
  if (!reportType) return []
  return reportType > 3 ? repairRows : handlingRows
}

/** Help is told of on the spot, not for days gone by. */
const earliest = nowAs('second')

/** What can be filled in before an order is reviewed. */
export const opinionRows: FormRow<LegacyAnswers>[] = [{ label: '审核意见', as: 'area', field: 'opinion', max: 100 }]

/** What can be filled in before it is finished. */
export function answerRows({ reportType }: ListedLegacyOrder): FormRow<LegacyAnswers>[] {
  const description = { label: '描述', as: 'area', field: 'handleDescription', max: 100 } as const
  if (reportType !== 3) return [{ ...description, placeholder: '若取消，请填写原因' }]
  return [{ label: '处理时间', as: 'time', field: 'handleDate', earliest }, description]
}
