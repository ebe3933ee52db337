import { coverRepairService, type CoverCodeInfo } from '@/net/coverRepairService'
import { isSame } from '@/net/ownChanges'
import { rejectWithReason } from '@/net/requestFailure'
import { takeStep } from '@/net/steps'
import type { Order } from '../order'
import type { CoverBinding } from './coverBinding'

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
 * Stores the cover of the company's own that was entered with an order, once that is `allowed`. It begins with what the
 * server holds: an order has one cover, however often it is sent, and one that is stored already cannot hold the order
 * up. So it does no harm to store it again, and a lost answer is a failure like any other.
 */
export async function storeCover(
  { id, wellX, wellY }: Order,
  { edit, getForm }: CoverBinding,
  allowed: Promise<unknown>,
) {
  const entered = getForm()
  if (!entered.codeNo) return void (await allowed)
  const read = async () => (await coverRepairService.getCodeInfoByCoverRepairId(Number(id)))?.[0]
  const [present] = await Promise.all([read().catch(explain), allowed])
  async function store() {
    const own = present ? await edit.over(entered, async () => present) : entered
    const isStored = (cover?: CoverCodeInfo) =>
      cover && enteredFields.every((field) => isSame(cover[field], own[field])) ? cover : undefined
    if (isStored(present)) return
    const cover = { ...own, id: present?.id ?? 0, coverrepairId: id!, x: Number(wellX), y: Number(wellY) }
    await takeStep<unknown>({
      run: () => coverRepairService.saveOrUpdateCodeInfo(cover),
      find: async () => isStored(await read()),
    })
  }
  await store().catch(explain)
}
