import type { ViewRow } from '@/components/form/viewRows'
import { coverRepairService } from '@/net/coverRepairService'
import { useRequest } from '@/net/useRequest'
import type { Order } from './order'

/** Rows about the well's order before this one. They stay empty when it cannot be had. */
export function useLastRepairRows({ id }: Order): ViewRow<Order>[] {
  const last = useRequest(async () => (id ? coverRepairService.getWellLastTimeReport({ id }) : undefined), {
    when: 'once',
  })
  return [
    { label: '上次维修时间', text: () => last.data?.repairTime },
    { label: '上次维修工单编号', text: () => last.data?.id },
    { label: '上次维修工单状态', text: () => last.data?.statusStr },
  ]
}
