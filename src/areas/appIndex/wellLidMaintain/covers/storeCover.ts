import { sameCode } from '@/components/form/options'
import { coverRepairService, type CoverCodeInfo } from '@/net/coverRepairService'
import { isUnanswered, rejectWithReason } from '@/net/requestFailure'
import { takeStep } from '@/net/steps'
import type { WorkingOrder } from '../editor/tab'

const enteredFields = [
  'codeNo',
  'productCompany',
  'batchNo',
  'wellNameAndSize',
  'useNum',
  'constructionCompany',
  'material',
  'otherUseNum',
] as const

const explain = rejectWithReason('关联甲供井盖信息失败')

/**
 * Stores the cover of the company's own that was entered with an order. It begins with what the server holds: an order
 * has one cover, however often it is sent, and one that is stored already cannot hold the order up.
 */
export async function storeCover({ id, jgWellInfo: entered, wellX, wellY }: WorkingOrder) {
  if (!entered?.codeNo) return
  const read = async () => (await coverRepairService.getCodeInfoByCoverRepairId(Number(id)))?.[0]
  const isStored = (cover?: CoverCodeInfo) =>
    cover && enteredFields.every((field) => sameCode(cover[field], entered[field])) ? cover : undefined

  const present = await read().catch(explain)
  if (isStored(present)) return
  const cover = { ...entered, id: present?.id ?? 0, coverrepairId: id!, x: Number(wellX), y: Number(wellY) }
  await takeStep<unknown>({
    run: () => coverRepairService.saveOrUpdateCodeInfo(cover),
    find: async () => isStored(await read()),
  }).catch((error: unknown) => {
    // Nobody knows what became of it, and the user is told so.
    if (isUnanswered(error)) throw error
    explain(error)
  })
}
