// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { resetAt } from '../../clock'
import { orderTrouble } from '../../trouble'
import { as } from '../callerForTests'
import { legacyOrders } from './legacyOrders'
import { carryOnMove, seedOrders, workOrders } from './workOrders'

type Caller = ReturnType<typeof as>
let branch: Caller
let operations: Caller
let information: Caller

const device = '869029035142040'
/**
 * The device goes into the query, from which newOrder finds the station. `form` is spread last, so
 * a test can replace the facilityName.
 */
const raise = async (type: string, [state, subState]: string[], form: object = {}) =>
  (
    await branch(
      '/iot/workOrder/v2/save',
      { type, state, subState, imei: device },
      { facilityName: '滨江1号井', ...form },
    )
  ).data
const update = (who: Caller, orderSeq: string, [state, subState]: string[], fields = {}) =>
  who('/iot/workOrder/update', { orderSeq, state, subState }, fields)
const newFault = ['未处理', '待运维单位处理']

// The fixed clock makes the dates below exact. Seeded orders begin the day before, so an order
// raised in a test is the first of its day.
beforeEach(() => {
  resetAt('2024-05-02 10:00')
  ;[branch, operations, information] = [as('fengongsi'), as('yunwei'), as('xinxibu')]
})

test('a fault goes from its report over a delay and a refusal to five stars', async () => {
  const { orderSeq, workNo, ...order } = await raise('设备故障', newFault, {
    type: '探头故障',
    reportDescription: '读数不变',
  })
  expect(order).toMatchObject({
    reportType: 5,
    reportTag: '',
    state: 0,
    type: '设备故障',
    reportDate: '2024-05-02 10:00:00',
  })
  // The form's own `type` stays in content and leaves order.type, which came from the query, as it
  // was.
  expect(order.content).toMatchObject({ type: '探头故障', _subState: '待运维单位处理', _devOps: '自运维' })
  // Both numbers share day and count, GD20240502001 and WX20240502001, and differ in the prefix.
  expect(workNo).not.toBe(orderSeq)
  // Asks for 4 although the order is a 5, because list widens either digit to `4,5`. One record is
  // enough, since save puts new orders in front.
  const now = async () =>
    (await branch('/iot/workOrder/list', { imei: device, reportType: '4', pageSize: 1 })).data.records[0]

  await update(operations, orderSeq, ['处理中', '待运维单位处理'])
  const delay = { workNo, delayDate: '2024-05-05 12:00:00', delayReason: '设备采购', delayDescription: '' }
  expect((await operations('/iot/deviceError/delayApply', delay)).data).toEqual({ id: orderSeq })
  // 3 is the number of 待审核; it is workFlowState that tells of the delay.
  expect(await now()).toMatchObject({ state: 3, workFlowState: '延期待审核', delayDate: delay.delayDate })
  await branch('/iot/deviceError/delayReview', { workNo, action: 'true', delayReviewPersonID: '14' })
  expect(await now()).toMatchObject({ orderSeq, state: 2, delayDate: delay.delayDate })

  await update(operations, orderSeq, ['待审核', '待用户审核'], {
    reason: '探头故障',
    handleDate: '2024-05-02 11:00:00',
  })
  const review = { workNo, step: '', reviewDate: '2024-05-02 11:30:00', userId: '14' }
  await branch('/iot/deviceError/review', { ...review, action: 'false' })
  expect(await now()).toMatchObject({ state: 2, content: { _subState: '待运维单位处理' } })
  // Sent without a form: moveOn merges into content, so the reason given in the first round is
  // still found below.
  await update(operations, orderSeq, ['待审核', '待用户审核'])
  await operations('/iot/deviceError/review', { ...review, action: 'true', step: '1', userId: 'automatic' })
  expect(await now()).toMatchObject({ state: 3, content: { _subState: '待评分', reason: '探头故障' } })

  // updateContent leaves the state alone, so the stars need the update after them to close the
  // order.
  await branch('/iot/workOrder/updateContent', { orderSeq }, { score: 5, mark1: '', mark2: '' })
  await update(branch, orderSeq, ['已完成', '已完成'], { finishiTime: '2024-05-02 12:00:00' })
  expect(await now()).toMatchObject({ state: 4, content: { score: 5, reportDescription: '读数不变' } })
  // refuseWhenOver goes by workFlowState, which by now says 已完成.
  expect(await update(branch, orderSeq, newFault)).toMatchObject({ success: false })

  await operations('/iot/workOrderComment/v2/save', { orderSeq, description: '处理完成' })
  await operations('/iot/workOrderComment/v2/save', { workNo, description: '自动通过', commentatorId: 'automatic' })
  // toMatchObject wants arrays of equal length, so these two remarks are the whole trail, the
  // later one first. One was saved by orderSeq and the other by workNo, and both end up with the
  // same order.
  const { records } = (await branch('/iot/workOrderComment/list', { orderSeq, pageSize: 999 })).data
  expect(records).toMatchObject([{ userName: '系统自动审核' }, { userName: '梁浩', description: '处理完成' }])
})

test('a move waits until the desk has planned it, and says who carried it out', async () => {
  const { orderSeq } = await raise('设备迁移', ['待审核', '待运维单位复核'], { destination: '滨江东路 8 号' })
  expect(carryOnMove(orderSeq).content).toMatchObject({
    _subState: '待运维单位审核',
    json: { position: '滨江东路 8 号' },
  })
  // The first call has moved the sub-state on to 待运维单位审核, so the order no longer counts as
  // waiting.
  expect(() => carryOnMove(orderSeq)).toThrow('不在待运维单位复核')
  // handled notes the worker only when the order is already in 处理中, so this step has to come
  // before the next.
  await update(information, orderSeq, ['处理中', '待运维单位处理'])
  const { data } = await update(operations, orderSeq, ['处理中', '待用户确认'])
  // No form was sent with the last update: handled took the name from the caller. Moves get
  // applyDate in place of reportDate, here the time of raising.
  expect(data.content).toMatchObject({ applyDate: '2024-05-02 10:00:00', handlePerson: '梁浩' })
})

test('help that is done, and photos that failed before, are found where the order looks for them', async () => {
  const { orderSeq, workNo } = await raise('申请协助', newFault)
  await operations('/iot/assistApply/process', { workNo, action: 'true', handlePersonId: '13' })
  const { data } = await operations('/iot/assistApply/processCompleted', {
    workNo,
    handleDate: '',
    handleDescription: '已开井',
  })
  expect(workOrders.value[0]).toMatchObject({
    state: 4,
    content: { handlePerson: '梁浩', handleDescription: '已开井' },
  })

  // latin1 writes each escape as one byte, which gives the three bytes a JPEG begins with; UTF-8
  // would write two for each.
  const photo = new File([Buffer.from('\xff\xd8\xff', 'latin1')], 'a.jpg', { type: 'image/jpeg' })
  const send = () =>
    operations('/iot/sysUploadFile/uploadFile', {}, { bizType: 'assistApply_processCompleted', bizId: data.id }, [
      photo,
    ])
  // The awaits below run one after another, so the first two uploads meet the trouble and the
  // third gets through. The single photo found at the end shows that the failed ones left nothing.
  orderTrouble({ path: '/iot/sysUploadFile/uploadFile', calls: 2, status: 500 })
  expect([await send(), await send(), await send()].map(({ success }) => success)).toEqual([false, false, true])
  // The upload used the id that processCompleted answered with; reading uses orderSeq and a kind
  // ending in _xz, and has to reach the same photo.
  const kind = { bizId: orderSeq, bizType: 'assistApply_processCompleted_xz' }
  expect((await branch('/iot/sysUploadFile/getUploadFilesByBizId', kind)).data).toHaveLength(1)
})

// newOrder looks at the type before the state, so the anomaly row can do without a state. `0` is
// refused because states are sent as words, not as numbers.
test.each([
  [
    'an unknown order',
    '/workOrder/update',
    { orderSeq: 'GD1', state: '处理中', subState: '待运维单位处理' },
    '工单不存在：GD1',
  ],
  ['no order', '/workOrder/updateContent', {}, '缺少工单编号'],
  [
    'a state that there is not',
    '/workOrder/v2/save',
    { type: '设备故障', state: '0', subState: '待评分' },
    '工单状态无效：0',
  ],
  ['an anomaly under its own name', '/workOrder/v2/save', { type: '监测异常' }, '工单类型无效：监测异常'],
  ['a review by nobody', '/deviceError/review', { workNo: 'fault', action: true }, '缺少审核人'],
])('%s is refused', async (_, path, query, msg) => {
  // The newest seeded order is a plain fault. With a known number the review row finds it and
  // fails on the reviewer instead of on the order.
  workOrders.value[0]!.workNo = 'fault'
  expect(await branch(`/iot${path}`, query)).toMatchObject({ success: false, msg })
})

test('the working week holds every type and state, and can be made longer', () => {
  const all = (read: (order: (typeof workOrders.value)[number]) => unknown) =>
    [...new Set(workOrders.value.map(read))].sort()
  expect(all(({ reportType }) => reportType)).toEqual([0, 1, 2, 3, 4, 5])
  expect(all(({ state }) => state)).toEqual([0, 1, 2, 3, 4, 5])
  // Thirteen is the length of the subStates list that moveOn checks against, so the seeds reach
  // each sub-state.
  expect(all(({ content }) => content._subState)).toHaveLength(13)
  // The first 60 stay, and seededOrders(60, 1000) adds 940 behind them.
  seedOrders(1000)
  const dates = workOrders.value.map(({ reportDate }) => reportDate!)
  // Date texts of fixed width sort like the times they name, so the reversed sorted copy is the
  // list with the newest first.
  expect(dates).toEqual([...dates].sort().reverse())
  expect(dates[0]).toBe('2024-05-01 17:12:00')
  // Nine orders a day spread 1000 over 112 days; day and running number together must not repeat.
  expect(new Set(workOrders.value.map(({ orderSeq }) => orderSeq)).size).toBe(1000)
})

/** An order that waits in the earlier work flow. */
const kept = (type: string, state: string) =>
  legacyOrders.value.find(({ workFlowType, workFlowState }) => workFlowType === type && workFlowState === state)!

test('a fault of the earlier work flow passes both reviews, a move that is refused ends', async () => {
  // This is the stored object, which the requests change in place, so its workFlowState can be
  // read again after each step.
  const fault = kept('设备故障', '未处理')
  const { workNo, id } = fault
  const review = { workNo, action: 'true', reviewDate: '2024-05-02 10:00:00', userId: '14' }
  await operations('/iot/deviceError/startProcess', { workNo, handlePersonId: '13' })
  const states = [fault.workFlowState]
  // The `false` review sends the fault back to 处理中. After the second repair, an empty step passes
  // the first review and step 2 the last.
  const steps: [string, object][] = [
    ['processCompleted', { workNo, reason: '电池没电' }],
    ['review', { ...review, action: 'false', step: '' }],
    ['processCompleted', { workNo, reason: '电池故障' }],
    ['review', { ...review, step: '' }],
    ['review', { ...review, step: '2' }],
  ]
  for (const [step, query] of steps) {
    const { data } = await operations(`/iot/deviceError/${step}`, query)
    if (step === 'processCompleted') expect(data).toEqual({ id })
    states.push(fault.workFlowState)
  }
  // One state noted after startProcess and one after each of the five steps make six.
  expect(states).toEqual(['处理中', '分公司待审核', '处理中', '分公司待审核', '管理员待审核', '已完成'])
  expect(fault).toMatchObject({ reason: '电池故障', handlePerson: '梁浩' })

  const move = kept('设备迁移', '处理中')
  const handled = { workNo: move.workNo, action: 'true', handlePersonId: '13' }
  expect((await operations('/iot/deviceMove/handle', handled)).data).toEqual({ id: move.id })
  await branch('/iot/deviceMove/review', { workNo: move.workNo, action: 'false', step: '1', reviewPersonId: '15' })
  expect(move.workFlowState).toBe('已取消')
  // The same request went through above, so what stops it now is that the move has ended.
  expect(await operations('/iot/deviceMove/handle', handled)).toMatchObject({ success: false })
})

test('the earlier orders are those between two dates', async () => {
  const list = async (dateStart: string) =>
    (await branch('/iot/workFlow/getPage', { dateStart, dateEnd: '9999', unitRoleKey: '', pageSize: 200 })).data.content
  const all = await list('')
  expect(all).toHaveLength(legacyOrders.value.length)
  expect(all[0].reportDate).toMatch('2024-05-01')
  // Some orders carry applyDate instead of reportDate. The lower bound is inclusive: starting from
  // the tenth order's date leaves ten orders, places 0 to 9.
  const { reportDate, applyDate } = all[9]
  expect(await list(reportDate ?? applyDate)).toEqual(all.slice(0, 10))
})

test('a device that has come back measured twelve times in every whole hour', async () => {
  // From 22:00 to 10:00 are 12 hours, and 12 * 12 readings make 144.
  const window = { dateStart: '2024-05-01 22:00:00', dateEnd: '2024-05-02 10:00:00' }
  expect(
    (await operations('/iot/monitorData/getByItemID', { itemId: `${device}_urbanWaterLine`, ...window })).data,
  ).toHaveLength(144)
})
