import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder } from '@/net/deviceIotService'

/** The order as the server has it now. No request gives one alone, so it is looked for among its device's. */
export async function askOrder({ orderSeq, imei = '', reportDate }: Partial<DeviceWorkOrder>) {
  const query = { imei, dateStart: reportDate, pageNumber: 1, pageSize: 100 }
  const { records } = await deviceIotFacade.getOrderListByImei(query)
  return records.find((other) => other.orderSeq === orderSeq)
}
