import { sameCode } from '@/components/form/options'
import { coverRepairService, type StoredReceiveRecord, type WellReceiveRecord } from '@/net/coverRepairService'
import { isSame } from '@/net/ownChanges'
import { recordOf } from './receiveRecord'

const listed = async (keyword: string) =>
  (await coverRepairService.getWellReceiveRecordList({ keyword, logstate: '', pageNumber: 1, pageSize: 100 }))
    ?.records ?? []

/**
 * The record as the server has it now, and as it is `known` where the answer leaves something out. No call fetches one,
 * but each has a number by which it can be searched for.
 */
export async function receiptNow(known: StoredReceiveRecord): Promise<StoredReceiveRecord | undefined> {
  const found = (await listed(known.receiveCode)).find(({ id }) => sameCode(id, known.id))
  return found && { ...known, ...found }
}

const entered = ({ wellReceiveModelRltList, ...record }: WellReceiveRecord) => [
  record.receiveDate,
  record.logstate,
  record.productCompany,
  record.receiveUnitName,
  record.receiveAddress,
  wellReceiveModelRltList.map(({ modelType, modelSum }) => [modelType, modelSum]),
]

const photosOf = (record: WellReceiveRecord) => [...record.uploadReceiveFileIds, ...record.otherUploadFileIds]

/**
 * Looks for what was sent. It bears the second at which its form was opened. Photos that were taken off may still be
 * there.
 */
export async function findReceipt(sent: WellReceiveRecord) {
  const receipts = await listed(sent.receiveCode || sent.receiveUnitName)
  return receipts.find((receipt) => {
    const found = recordOf(receipt, receipt.logstate)
    return isSame(entered(found), entered(sent)) && photosOf(sent).every((id) => photosOf(found).includes(id))
  })
}
