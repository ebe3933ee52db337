/*
 * Tests that a draft store neither creates an order twice nor counts it twice when the server's
 * answer is lost. The service, the list and the patrol link are replaced by spies, and the open
 * order by a bare object that hands its form straight to the save. The first test has to recognise
 * a new order in the list, the second a known one by its status.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RequestFailure } from '@/net/requestFailure'
import { taskLink } from '@/session/taskLink'
import { clearDredgeService } from '../clearDredgeService'
import { clearDredgeStore } from '../clearDredgeStore'
import type { ClearDredgeOrder } from '../records'
import type { OpenOrder } from './openOrder'
import { infoOf, type ClearDredgeOrderInfo } from './orderInfo'
import { createDraftStore } from './storeDraft'

// Fake time lets the waiting after a lost answer pass at once.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** An order that only its author knows. */
const alone = (order: { id?: string; info: ClearDredgeOrderInfo; detail?: { data: ClearDredgeOrder } }) =>
  ({
    storePhotos: () => Promise.resolve([]),
    store: async (save: (info: unknown) => Promise<unknown>) => ({ result: await save(order.info), show: () => {} }),
    ...order,
  }) as unknown as OpenOrder

/**
 * The name bears its ends already, as submitting '滨江东路' from 桥头 to 泵站 would send it; otherwise the
 * lookup would not match.
 */
const own = { id: 'new', roadName: '滨江东路(桥头~泵站)', partionWkt: 'POLYGON ((1 1))' }

// The last number is 1 where the order has to be found and 0 where it must not be. Each row after
// the first changes one field of `own`: the id to one that was listed before, or the range.
test.each<[string, Partial<ClearDredgeOrder>, number]>([
  ['is the one of this road and range', {}, 1],
  ['was there before', { id: 'known' }, 0],
  ['lies elsewhere', { partionWkt: 'POLYGON ((2 2))' }, 0],
])('after a lost answer the order %s', async (_, fields, links) => {
  const create = vi.spyOn(clearDredgeService, 'createQsOrder')
  // `unanswered` marks the failure as one after which the order may exist all the same.
  create.mockReset().mockRejectedValue(new RequestFailure('请求超时', { unanswered: true }))
  const records = [{ ...own, ...fields }] as ClearDredgeOrder[]
  vi.spyOn(clearDredgeService, 'getOrderViewPageAction').mockResolvedValue({ records })
  const link = vi.spyOn(taskLink, 'connectPatrolTask')
  link.mockReset().mockResolvedValue(undefined)
  // The ids that were listed before the submit; an order among them cannot be the new one.
  clearDredgeStore.setOrderList({ isQsCandidate: {} as never, knownIds: () => ['known'] })

  const info = infoOf({ roadName: '滨江东路', roadStartName: '桥头', roadEndName: '泵站', partionWkt: own.partionWkt })
  const store = createDraftStore(alone({ info }))
  // Both outcomes are turned into a number right away, so a rejection is handled while the time is
  // still being moved on.
  const stored = store(true).then(
    () => 1,
    () => 0,
  )
  await vi.advanceTimersByTimeAsync(20_000)
  // Success and the patrol link go together, and in each case `createQsOrder` has run just once:
  // an order that is not found is not sent again.
  expect([await stored, link.mock.calls.length, create.mock.calls.length]).toEqual([links, links, 1])
})

// The first answer belongs to the save and the second, lost one to the submit. The detail then
// shows status -1 instead of -11, which proves that the submit arrived.
test('a draft that was saved is submitted once, though the answer to that is lost', async () => {
  const stored = { id: 'draft', statue: -11 } as ClearDredgeOrder
  const create = vi.spyOn(clearDredgeService, 'createQsOrder')
  create.mockReset().mockResolvedValueOnce({ id: 'draft' })
  create.mockRejectedValueOnce(new RequestFailure('请求超时', { unanswered: true }))
  vi.spyOn(clearDredgeService, 'getOrderDetailAction').mockResolvedValue({ ...stored, statue: -1 })
  const link = vi.spyOn(taskLink, 'connectPatrolTask')
  link.mockReset().mockResolvedValue(undefined)

  const store = createDraftStore(alone({ id: 'draft', info: infoOf(stored), detail: { data: stored } }))
  // Saving ends its step, so the submit after it counts as a new one and is really sent.
  await store(false)
  await store(true)
  expect(link).toHaveBeenCalledExactlyOnceWith({ bizType: '管内淤积', bizId: 'draft' })
})
