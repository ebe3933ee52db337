import { sameCode } from '@/components/form/options'
import { coverRepairService, type CoverRepairOrder } from '@/net/coverRepairService'
import type { Order } from './order'

/** The order as the server has it now. No call fetches one order, but all of a well come together. */
export async function orderNow({ id, wellCuuid = '' }: Order): Promise<CoverRepairOrder | undefined> {
  const orders = await coverRepairService.getCoverRepairByWell({ wellCuuid })
  return orders?.find((order) => sameCode(order.id, id))
}
