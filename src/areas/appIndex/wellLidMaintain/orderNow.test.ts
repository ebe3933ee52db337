/*
 * Checks how a fresh answer about a well is merged into an order already on screen, and which
 * differences then count as a change. Each test replaces the service call by a spy, so `orderNow`
 * and `orderAsShown` run on a prepared answer without a network.
 */
import { expect, test, vi } from 'vitest'
import { coverRepairService, type CoverRepairOrder } from '@/net/coverRepairService'
import type { Order } from './order'
import { contentOf, orderAsShown, orderNow, turnOf } from './orderNow'

const shown: Order = {
  ...{ id: 5, wellCuuid: 'CU-1', status: '6', toDoUser: '曾国平,萧海', address: '泰城路', remainHours: 9 },
  uploadFileList: [1, 2].map((id) => ({ id, bizType: 'before' })),
  processList: [
    { nowStatus: '2', nextStatus: '4' },
    { nowStatus: '4', nextStatus: '6' },
  ],
}

// `turnOf` is part of `contentOf`, so a change of turn refuses both judgements. A corrected
// address refuses only `contentOf`.
test.each<[string, Order, 'for nobody' | 'for who judges it' | 'for all']>([
  ['time has passed', { remainHours: 8, remainConvert: '8小时' }, 'for nobody'],
  [
    'lists come in another order',
    { toDoUser: '萧海,曾国平', processList: [...shown.processList!].reverse() },
    'for nobody',
  ],
  ['the answer tells less of it', { toDoUser: undefined, address: undefined }, 'for nobody'],
  ['somebody has corrected the address', { address: '泰城路2号' }, 'for who judges it'],
  ['another crew has it', { toDoUser: '彭勇' }, 'for all'],
  ['the repair has begun', { status: '8' }, 'for all'],
])('when %s, the order is another %s', async (_, changes, whom) => {
  // The round trip through JSON drops undefined fields, as in an answer that omits them. Without
  // it, `address: undefined` would overwrite the shown address in the merge.
  const answer: CoverRepairOrder[] = JSON.parse(JSON.stringify([{ ...shown, ...changes }]))
  vi.spyOn(coverRepairService, 'getCoverRepairByWell').mockResolvedValue(answer)
  const isRefused = (judged: (order: Order) => unknown) =>
    orderAsShown(shown, judged).then(
      () => false,
      () => true,
    )
  expect([await isRefused(contentOf), await isRefused(turnOf)]).toEqual([whom !== 'for nobody', whom === 'for all'])
})

// Without a third entry the answer itself is expected. Status '8' differs from the listed '6', so
// its nulls stand; under an equal status, blanks fall back to the listed values, while false and 0
// count as told.
test.each<[string, object, object?]>([
  [
    'as they were listed where the answer leaves them open',
    { toDoUser: '', canSendAudit: null, canAccept: null },
    { toDoUser: shown.toDoUser, canSendAudit: true, canAccept: 1 },
  ],
  ['those of the answer where it tells them', { toDoUser: '彭勇', canSendAudit: false, canAccept: 0 }],
  ['not those of an earlier state', { status: '8', toDoUser: null, canSendAudit: null, canAccept: null }],
])('the handlers and rights of an order are %s', async (_, answer, expected = answer) => {
  const listed: Order = { ...shown, canSendAudit: true, canAccept: 1 }
  vi.spyOn(coverRepairService, 'getCoverRepairByWell').mockResolvedValue([{ ...shown, ...answer } as CoverRepairOrder])
  expect(await orderNow(listed)).toMatchObject(expected)
})

test('no time is left of a repair that is done', async () => {
  // Status '9' differs from '6', so the remaining hours are cleared, while the address missing
  // here is kept from the shown order.
  const done = { id: 5, status: '9' } as CoverRepairOrder
  vi.spyOn(coverRepairService, 'getCoverRepairByWell').mockResolvedValue([done])
  expect(await orderNow(shown)).toMatchObject({ address: '泰城路', remainHours: undefined })
})

test('an order without a well stays as it was listed', async () => {
  // Without `wellCuuid` the same object comes back before anything is requested, hence `toBe`.
  const order: Order = { id: 5 }
  expect(await orderNow(order)).toBe(order)
})
