import type { ViewRow } from '@/components/form/viewRows'
import type { OrderReport, OrderType } from '@/net/deviceIotService'
import { stateNames } from '../vocabulary'

/** Tabs of every list of device orders. Badges tell of what waits for somebody. */
export const orderStates = stateNames.map((title, value) => ({
  title,
  value,
  counted: ['未处理', '已逾期', '待审核'].includes(title),
}))

interface Listed {
  reportType?: OrderType
  facilityName?: string
}

/** What a list says about an order. `reportOf` finds what was reported, which moves and take-downs call otherwise. */
export function listRows<R extends Listed>(reportOf: (order: R) => OrderReport): ViewRow<R>[] {
  const told = (report: keyof OrderReport, move: keyof OrderReport) => (order: R) =>
    reportOf(order)[order.reportType === 1 || order.reportType === 2 ? move : report]
  const date = told('reportDate', 'applyDate')
  return [
    { label: '设备名称', text: 'facilityName', tone: () => 'plain' },
    { label: '上报时间', text: date, shown: (order) => Boolean(date(order)) },
    { label: '上报人', text: told('reportPerson', 'applyPerson') },
    { label: '描述', text: told('reportDescription', 'description') },
  ]
}
