/*
 * Runs `useCurrentOrder` on an order as the page shows it and a second record that plays the
 * server's answer. `confirm` has to let changes pass that don't touch the decision and reject the
 * others, and `reload` has to bring the page's own object up to date.
 */
import { expect, test } from 'vitest'
import type { DeviceWorkOrder } from '@/net/deviceIotService'
import { judged } from '../legacy/askLegacyOrder'
import type { ListedLegacyOrder } from '../vocabulary'
import { judged as judgedToday } from './askOrder'
import { useCurrentOrder } from './useCurrentOrder'

type Order = Partial<ListedLegacyOrder> & { updateTime?: string }

/** The page of an order, which the server has otherwise by now. */
function pageOf(shown: Order, now: Order) {
  // The test keeps the very object that the composable writes to, so the effect of `reload` can be
  // read from `order` itself.
  const order = { workNo: 'W1', ...shown } as ListedLegacyOrder
  const ask = async () => ({ workNo: 'W1', ...now }) as ListedLegacyOrder
  return { order, ...useCurrentOrder({ order: () => order, ask, judged }) }
}

const atWork: Order = { state: 2, workFlowState: '处理中' }
const late: Order = { state: 1, workFlowState: '已逾期' }
const inReview: Order = { state: 3, workFlowState: '待分公司审核', handleDescription: '已更换' }

// Lateness is forgiven only from state 0 or 2: in the first case `unlessLate` puts back 2 and 处理中,
// in the fourth the page shows 3, so the 1 stands and differs.
test.each<[string, shown: Order, now: Order, isRefused: boolean]>([
  ['has become late', atWork, late, false],
  ['is dated anew', atWork, { ...atWork, updateTime: '2026-12-27 10:00:00' }, false],
  ['was repaired by a colleague', atWork, inReview, true],
  ['was sent back, and is late since', inReview, late, true],
  ['was repaired once more', inReview, { ...inReview, handleDescription: '又换了一块电池' }, true],
])('a step on an order that %s', async (_, shown, now, isRefused) => {
  const { confirm } = pageOf(shown, now)
  if (isRefused) await expect(confirm()).rejects.toThrow('工单已更新，请重新确认')
  else await confirm()
})

test('what the server no longer says of an order goes from its page, too', async () => {
  const { order, reload, confirm } = pageOf({ ...atWork, delayReason: '现场原因' }, atWork)
  // The answer has no `delayReason`, so the field must be deleted: assigning the found fields
  // alone would leave it there.
  await reload()
  expect(order).toEqual({ workNo: 'W1', ...atWork })
  await confirm()
})

test('an approval ends a request for more time, which is no news to whoever has given it', async () => {
  const approved = { state: 3, workFlowState: '延期待审核', content: { _subState: '待评分' } } as DeviceWorkOrder
  // Both sides are judged alike: the state stays 3, and `wantsTime` is false before because of 待评分
  // and afterwards because of 待审核.
  const ask = async () => ({ ...approved, workFlowState: '待审核' })
  await useCurrentOrder({ order: () => approved, ask, judged: judgedToday }).confirm()
})
