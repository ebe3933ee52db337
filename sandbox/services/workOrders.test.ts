// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { findAccount } from '../accounts'
import { answer } from '../answer'
import { setClock } from '../clock'
import { startSession } from '../sessions'
import { resetSandbox } from '../state'
import { orderTrouble } from '../trouble'
import { carryOnMove, seedOrders, workOrders } from './workOrders'

/**
 * One token per login name, so that repeated calls by the same person share a session.
 */
const tokens = new Map<string, string>()

/** Asks as the app does: the header stands in the address, the form in the body. */
async function ask(loginName: string, path: string, query: object, fields: object = {}, files: File[] = []) {
  const token = tokens.get(loginName) ?? startSession(findAccount(loginName)!)
  tokens.set(loginName, token)
  // Form fields win over query fields of the same name. In the fault test `type` is 设备故障 in the
  // query and 探头故障 in the form, so `params.type` becomes 探头故障 and only the separate `query` still
  // holds the order's own type.
  const params = { ...query, ...fields }
  const { body } = await answer({ path: `/iot${path}`, params, query: { ...query }, fields: { ...fields }, files, token })
  return JSON.parse(String(body))
}

const device = '869029035142040'
const raise = async (type: string, [state, subState]: string[], form: object = {}) =>
  (await ask('fengongsi', '/workOrder/v2/save', { type, state, subState, imei: device }, { facilityName: '滨江1号井', ...form })).data
/**
 * Gives back the whole reply, where `raise` gives only its `data`, so that a test can read
 * `success` after a refusal.
 */
const update = (who: string, orderSeq: string, [state, subState]: string[], fields = {}) =>
  ask(who, '/workOrder/update', { orderSeq, state, subState }, fields)
const newFault = ['未处理', '待运维单位处理']

beforeEach(() => {
  resetSandbox()
  // The reset empties the session store, so a token kept from the previous test would belong to
  // nobody.
  tokens.clear()
  // A fixed clock makes the stamps exact: no test sends `reportDate`, yet 10:00:00 on this day is
  // expected back.
  setClock('2024-05-02 10:00')
})

test('a fault goes from its report over a delay and a refusal to five stars', async () => {
  // One order goes by two keys: the `/workOrder` paths are asked with `orderSeq`, the
  // `/deviceError` paths with `workNo`.
  const { orderSeq, workNo, ...order } = await raise('设备故障', newFault, { type: '探头故障', reportDescription: '读数不变' })
  expect(order).toMatchObject({ reportType: 5, reportTag: '', state: 0, type: '设备故障', reportDate: '2024-05-02 10:00:00' })
  expect(order.content).toMatchObject({ type: '探头故障', _subState: '待运维单位处理', _devOps: '自运维' })
  expect(workNo).not.toBe(orderSeq)
  // Reads the order back through the list as another user, so the checks see what was stored and
  // not what a reply claimed. Taking one record relies on the newest order coming first. The
  // filter is '4' although the order itself carries `reportType` 5.
  const now = async () =>
    (await ask('putong', '/workOrder/list', { imei: device, reportType: '4', pageSize: 1 })).data.records[0]

  await update('yunwei', orderSeq, ['处理中', '待运维单位处理'])
  const delay = { workNo, delayDate: '2024-05-05 12:00:00', delayReason: '设备采购', delayDescription: '' }
  expect((await ask('yunwei', '/deviceError/delayApply', delay)).data).toEqual({ id: orderSeq })
  // The request for a delay lifts the state from 2 to 3; its approval brings back 2 and keeps the
  // new date.
  expect(await now()).toMatchObject({ state: 3, workFlowState: '延期待审核', delayDate: delay.delayDate })
  await ask('fengongsi', '/deviceError/delayReview', { workNo, action: 'true', delayReviewPersonID: '14' })
  expect(await now()).toMatchObject({ orderSeq, state: 2, delayDate: delay.delayDate })

  await update('yunwei', orderSeq, ['待审核', '待用户审核'], { reason: '探头故障', handleDate: '2024-05-02 11:00:00' })
  const review = { workNo, step: '', reviewDate: '2024-05-02 11:30:00', userId: '14' }
  await ask('fengongsi', '/deviceError/review', { ...review, action: 'false' })
  expect(await now()).toMatchObject({ state: 2, content: { _subState: '待运维单位处理' } })
  // The refusal put the order back to state 2, so it has to be handed in again. No reason is sent
  // this time, and the one from the first hand-in must survive.
  await update('yunwei', orderSeq, ['待审核', '待用户审核'])
  await ask('yunwei', '/deviceError/review', { ...review, action: 'true', step: '1', userId: 'automatic' })
  expect(await now()).toMatchObject({ state: 3, content: { _subState: '待评分', reason: '探头故障' } })

  await ask('fengongsi', '/workOrder/updateContent', { orderSeq }, { score: 5, mark1: '', mark2: '' })
  await update('fengongsi', orderSeq, ['已完成', '已完成'], { finishiTime: '2024-05-02 12:00:00' })
  expect(await now()).toMatchObject({ state: 4, content: { score: 5, reportDescription: '读数不变' } })
  // A finished order stays finished: even the pair of states it began with is refused.
  expect(await update('fengongsi', orderSeq, newFault)).toMatchObject({ success: false })

  await ask('yunwei', '/workOrderComment/v2/save', { orderSeq, description: '处理完成' })
  // This comment names its order by `workNo`, the one before by `orderSeq`; both must land in the
  // same list.
  await ask('yunwei', '/workOrderComment/v2/save', { workNo, description: '自动通过', commentatorId: 'automatic' })
  const { records } = (await ask('putong', '/workOrderComment/list', { orderSeq, pageSize: 999 })).data
  // Newest first. An array in `toMatchObject` must also match in length, so the earlier steps may
  // not have added comments of their own.
  expect(records).toMatchObject([{ userName: '系统自动审核' }, { userName: '梁浩', description: '处理完成' }])
})

test('a move waits until the desk has planned it, and says who carried it out', async () => {
  const { orderSeq } = await raise('设备迁移', ['待审核', '待运维单位复核'], { destination: '滨江东路 8 号' })
  expect(carryOnMove(orderSeq).content).toMatchObject({ _subState: '待运维单位审核', json: { position: '滨江东路 8 号' } })
  // The first call has already moved the sub-state on, so a second one finds nothing to carry on
  // and throws.
  expect(() => carryOnMove(orderSeq)).toThrow('不在待运维单位复核')
  await update('xinxibu', orderSeq, ['处理中', '待运维单位处理'])
  const { data } = await update('yunwei', orderSeq, ['处理中', '待用户确认'])
  // Neither value was sent: the date comes from the clock, the name from the account that asks.
  expect(data.content).toMatchObject({ applyDate: '2024-05-02 10:00:00', handlePerson: '梁浩' })
})

test('help that is done, and photos that failed before, are found where the order looks for them', async () => {
  const { orderSeq, workNo } = await raise('申请协助', newFault)
  await ask('yunwei', '/assistApply/process', { workNo, action: 'true', handlePersonId: '13' })
  const { data } = await ask('yunwei', '/assistApply/processCompleted', { workNo, handleDate: '', handleDescription: '已开井' })
  expect(workOrders.value[0]).toMatchObject({ state: 4, content: { handlePerson: '梁浩', handleDescription: '已开井' } })

  // With latin1 each of the three characters becomes one byte; UTF-8 would make six of them.
  const photo = new File([Buffer.from('\xff\xd8\xff', 'latin1')], 'a.jpg', { type: 'image/jpeg' })
  const send = () =>
    ask('yunwei', '/sysUploadFile/uploadFile', {}, { bizType: 'assistApply_processCompleted', bizId: data.id }, [photo])
  orderTrouble({ path: '/iot/sysUploadFile/uploadFile', calls: 2, status: 500 })
  // The calls run one after the other, and each failure uses up one of the two ordered: 2, 1, 0,
  // then the third gets through.
  expect([await send(), await send(), await send()].map(({ success }) => success)).toEqual([false, false, true])
  const kind = { bizId: orderSeq, bizType: 'assistApply_processCompleted_xz' }
  // Uploaded under the id from the reply, looked up under `orderSeq` and a longer `bizType`. One
  // result means that the failed tries left nothing behind.
  expect((await ask('putong', '/sysUploadFile/getUploadFilesByBizId', kind)).data).toHaveLength(1)
})

test.each([
  ['an unknown order', '/workOrder/update', { orderSeq: 'GD1', state: '处理中', subState: '待运维单位处理' }, '工单不存在：GD1'],
  ['no order', '/workOrder/updateContent', {}, '缺少工单编号'],
  ['a state that there is not', '/workOrder/v2/save', { type: '设备故障', state: '0', subState: '待评分' }, '工单状态无效：0'],
  ['an anomaly under its own name', '/workOrder/v2/save', { type: '监测异常' }, '工单类型无效：监测异常'],
  ['a review by nobody', '/deviceError/review', { workNo: 'fault', action: true }, '缺少审核人'],
])('%s is refused', async (_, path, query, msg) => {
  // Lets the review row find an order, so that it is refused for the missing reviewer and not for
  // an unknown number.
  workOrders.value[0]!.workNo = 'fault'
  expect(await ask('fengongsi', path, query)).toMatchObject({ success: false, msg })
})

test('the working week holds every type and state, and can be made longer', () => {
  // Distinct values, sorted as text, which is also the order of numbers while they have one digit.
  const all = (read: (order: (typeof workOrders.value)[number]) => unknown) => [...new Set(workOrders.value.map(read))].sort()
  expect(all(({ reportType }) => reportType)).toEqual([0, 1, 2, 3, 4, 5])
  expect(all(({ state }) => state)).toEqual([0, 1, 2, 3, 4, 5])
  expect(all(({ content }) => content._subState)).toHaveLength(13)
  const dates = seedOrders(1000).map(({ reportDate }) => reportDate!)
  // Dates written from year to second sort as text in order of time, so this proves newest first.
  expect(dates).toEqual([...dates].sort().reverse())
  expect(new Set(workOrders.value.map(({ orderSeq }) => orderSeq)).size).toBe(1000)
})
