/*
 * Checks what a repair, an automatic approval and a request for more time ask of the server, in
 * which order, and what is left out once a step fails. The facade methods in members are replaced
 * by spies that note each request in asked, so tests can compare whole sequences. The clock stands
 * still at now, and the user, the review account and the default answers are set before each test.
 * A test that needs other answers calls serverAnswers again, which also starts a new list.
 */
import deployment from '@settings'
import dayjs from 'dayjs'
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { firstFault } from '@/components/form/formRows'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder, OrderContent } from '@/net/deviceIotService'
import { RequestFailure } from '@/net/requestLayer'
import { eventBus } from '@/shell/eventBus'
import { userStore } from '@/session/userStore'
import { approvesByReason, reviewReturn } from './automaticReview'
import { applyForDelay, emptyDelay } from './delayApplication'
import { createHandlingSaver, type HandledOrder } from './fileHandling'
import { emptyHandling, handlingChecks, handlingRecord, type HandlingForm } from './handlingForm'

/**
 * Only these methods are replaced for every test. One that is reached beyond them, such as
 * deviceUpdateContent, needs a spy in the test itself.
 */
const members = [
  ...(['dataErrorProcessCompleted', 'deviceErrorProcessCompleted', 'startProcessDeviceError'] as const),
  ...(['deviceErrorReview', 'addWorkFlowComment', 'getHistoricalDataByMonitor'] as const),
  ...(['applyDataErrorDelay', 'applyDeviceErrorDelay', 'deleteImageById'] as const),
]
type Member = (typeof members)[number]

/** What the server was asked, and the words that tell one request from another. */
let asked: string[]
/**
 * The first of the three that is filled wins, so the approval of step 1 is noted as
 * "deviceErrorReview 1". A repair's record has none of them and leaves the bare method name.
 */
const told = ({ description, step, id }: Record<string, unknown>) => [description, step, id].find(Boolean) ?? ''
/** Answers as told; without it, as a server that has kept what it was sent. A failure refuses. */
function serverAnswers(answers: Partial<Record<Member, unknown>> = {}) {
  asked = []
  for (const name of members) {
    vi.spyOn(deviceIotFacade, name).mockImplementation(async (query: object) => {
      // Noted before the answer is chosen, so a refused request is in the list as well.
      asked.push(`${name} ${told(query as Record<string, unknown>)}`.trim())
      // The test with "in" matters: a member listed with undefined answers undefined, as a server
      // that kept nothing, while one not listed gets the default. The default has both id and
      // orderSeq because the ways of filing read different ones.
      const answer = name in answers ? answers[name] : { id: 'answered', orderSeq: 'GD1' }
      if (answer instanceof RequestFailure) throw answer
      return answer as never
    })
  }
}
const sent = (member: Member) => vi.mocked(deviceIotFacade[member]).mock.calls[0]
/**
 * One shared instance, so that toBe can prove the very same error reaches the caller.
 */
const refused = new RequestFailure('系统繁忙')

const now = '2026-05-06 10:20:30'
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(now) })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  userStore.setUserInfo({ id: '13', name: '梁浩', loginName: 'yunwei', phone: '13800000013' })
  // The deployment is a shared object that restoreAllMocks does not reset, and one table below
  // changes this account.
  deployment.autoReviewUserId = 'auto'
  serverAnswers()
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const photo = { url: '', file: new Blob() }
/**
 * A form that passes all checks. The changes are spread last, so each case states only what
 * differs.
 */
const formWith = (changes: Partial<HandlingForm>): HandlingForm => ({
  ...emptyHandling(),
  reason: '探头故障',
  handleMethod: '更换部件',
  handleDetail: '探头',
  handleDescription: '已更换',
  uploadPicData: { imgList: [photo] },
  ...changes,
})
const nothing = { uploadPicData: { imgList: [] } }

// Cases with several gaps fix which complaint comes first: reason, replaced part, details, then
// photos. With isAutoOnline the photos come before the details. The reason 设备无异常 needs no method.
test.each<[string | undefined, Partial<HandlingForm>]>([
  [undefined, {}],
  ['请选择故障原因', { reason: '', handleMethod: '', ...nothing }],
  ['请选择处置方式', { handleMethod: '' }],
  [undefined, { reason: '设备无异常', handleMethod: '' }],
  ['请选择更换部件', { handleDetail: '', handleDescription: '' }],
  ['请填写处理详情', { handleDescription: ' \n', ...nothing }],
  ['请选择图片', nothing],
  ['请选择图片', { isAutoOnline: true, autoOnlineDetails: '', ...nothing }],
  ['请填写处理详情', { isAutoOnline: true, autoOnlineDetails: ' ' }],
  [undefined, { isAutoOnline: true, reason: '', handleDescription: '' }],
])('the user hears "%s" of a repair with %o', (words, changes) => {
  const form = formWith(changes)
  expect(firstFault(handlingChecks(form), form)).toBe(words)
})

test('what the record says follows the switch, not what was picked before', () => {
  const who = { workNo: 'WX1', handlerUserId: '13', handlePerson: '梁浩', handlePersonPhone: '13800000013' }
  const handled = { reason: '探头故障', handleMethod: '更换部件', handleDetail: '探头', handleDescription: '已更换' }
  // A time picked to the minute gets ":00" as its seconds, hence 10:20:00 although the clock says
  // 10:20:30. Where the date was emptied, the current time with its seconds is used.
  expect(handlingRecord('WX1', formWith({}))).toEqual({ ...who, ...handled, handleDate: '2026-05-06 10:20:00' })
  expect(handlingRecord('WX1', formWith({ handleDate: '' })).handleDate).toBe(now)
  // With the switch on, the picked reason, method, part and time are all replaced or dropped.
  expect(handlingRecord('WX1', formWith({ isAutoOnline: true }))).toEqual({
    ...who,
    handleDate: now,
    reason: '信号弱',
    handleMethod: '自动上线',
    handleDescription: '设备自动上线',
  })
})

const fault: HandledOrder = { reportType: 5, workNo: 'WX1', orderData: { orderSeq: 'GD1' } }
const record = (changes: Partial<HandlingForm> = {}) => handlingRecord('WX1', formWith(changes))

describe('a repair is filed', () => {
  // An order, the requests in their order, and where the photos belong. A fault without orderSeq
  // is filed by its work number, and so is an anomaly even though it has one here. Only the fault
  // with orderSeq gets the remark 处理完成, and its photos hang on GD1 instead of the id in the
  // answer.
  test.each<[string, HandledOrder, string[], object]>([
    [
      'of a fault, which moves on to its review',
      { ...fault, isOverdue: true },
      ['startProcessDeviceError', 'addWorkFlowComment 处理完成', 'addWorkFlowComment 已逾期重新处理'],
      { bizId: 'GD1', bizType: 'deviceError_processCompleted_gz' },
    ],
    [
      'of a fault of the earlier work flow',
      { ...fault, orderData: { type: '电池故障' } },
      ['deviceErrorProcessCompleted'],
      { bizId: 'answered', bizType: 'deviceError_processCompleted' },
    ],
    [
      'of an anomaly',
      { ...fault, reportType: 4, isOverdue: true },
      ['dataErrorProcessCompleted', 'addWorkFlowComment 已逾期重新处理'],
      { bizId: 'answered', bizType: 'dataError_processCompleted' },
    ],
  ])('%s', async (_, order, requests, owner) => {
    expect(await createHandlingSaver(order).save(record())).toEqual(owner)
    expect(asked).toEqual(requests)
  })

  test.each<[string, Member, HandledOrder]>([
    ['a fault', 'startProcessDeviceError', fault],
    ['an anomaly', 'dataErrorProcessCompleted', { ...fault, reportType: 4 }],
  ])('or not: nothing follows for %s that the server did not keep', async (_, member, order) => {
    // isOverdue is set so that a remark would follow a success. An empty answer has to fail as
    // loudly as a refusal.
    serverAnswers({ [member]: undefined })
    await expect(createHandlingSaver({ ...order, isOverdue: true }).save(record())).rejects.toThrow('处理失败，请重试')
    serverAnswers({ [member]: refused })
    await expect(createHandlingSaver({ ...order, isOverdue: true }).save(record())).rejects.toBe(refused)
    // Counts the second attempt only, since serverAnswers emptied the list in between.
    expect(asked).toHaveLength(1)
  })

  const another = { handleDescription: '已更换并试运行' }
  // What the server holds when the user saves again. A correction goes through only while the
  // order is at 待用户审核 and its description is one that this saver has sent: 已更换 is, 清理探头 is not.
  test.each<[string, OrderContent, isChanged: boolean]>([
    ['can be corrected while it waits', { _subState: '待用户审核', handleDescription: '已更换' }, true],
    ['that was approved stays as it is', { _subState: '待评分', handleDescription: '已更换' }, false],
    ["does not replace a colleague's", { _subState: '待用户审核', handleDescription: '清理探头' }, false],
  ])('and %s', async (_, content, isChanged) => {
    const saver = createHandlingSaver(fault)
    // What was entered differs between the two saves, and the second therefore corrects the
    // record.
    await saver.save(record(), {})
    const update = vi.spyOn(deviceIotFacade, 'deviceUpdateContent').mockResolvedValue(undefined)
    const records = [{ orderSeq: 'GD1', state: 3, content } as DeviceWorkOrder]
    vi.spyOn(deviceIotFacade, 'getOrderListByImei').mockResolvedValue({ records, totalPage: 1, totalRecord: 1 })
    // Not awaited yet, because the case decides whether it should succeed or be rejected.
    const saved = saver.save(record(another), another)
    if (isChanged) await saved
    else await expect(saved).rejects.toThrow('工单已更新，请重新确认')
    // The order is read again before anything is written, so a refused correction sends no update.
    expect(update).toHaveBeenCalledTimes(isChanged ? 1 : 0)
  })
})

// The reason has to match the list exactly: 电池故障 does, 电池没电 does not. With isAutoOnline the record
// says 信号弱 whatever was picked before, and that is not in the list.
test.each<[boolean, string, HandledOrder, Partial<HandlingForm>, string?]>([
  [true, 'a battery', fault, { reason: '电池故障' }],
  [false, 'another reason', fault, { reason: '电池没电' }],
  [false, 'no reason at all', fault, { reason: '' }],
  [false, 'a reason that went out of sight', fault, { reason: '电池故障', isAutoOnline: true }],
  [false, 'an anomaly', { ...fault, reportType: 4 }, { reason: '电池故障' }],
  [false, 'a deployment without an account for it', fault, { reason: '电池故障' }, ''],
])('approves by itself (%s): %s', (approves, _, order, changes, account = 'auto') => {
  deployment.autoReviewUserId = account
  expect(approvesByReason(order, record(changes))).toBe(approves)
})

describe('a device that came back by itself', () => {
  let isCovered: boolean
  // Subscribed once while the tests are collected, not before each of them, and so removed only
  // after the last one.
  const listeners = [
    eventBus.on('loading-start', () => void (isCovered = true)),
    eventBus.on('loading-end', () => void (isCovered = false)),
  ]
  afterAll(() => listeners.forEach((stop) => stop()))
  // Has to be called inside a test: the hours are counted back from the faked clock.
  const offline = (hoursAgo: number): HandledOrder => ({
    ...fault,
    orderData: { imei: '86', reportDate: dayjs().subtract(hoursAgo, 'hours').format('YYYY-MM-DD HH:mm:ss') },
  })
  // Only the number of readings is compared, so empty records will do.
  const readings = (length: number) => ({ getHistoricalDataByMonitor: Array.from({ length }, () => ({})) })
  const branch = ['deviceErrorReview 1', 'addWorkFlowComment 设备自动上线，分公司自动通过审核']
  const administrator = ['deviceErrorReview 2', 'addWorkFlowComment 设备自动上线，数据已全部补全，管理员自动通过审核']

  // Three hours before 10:20:30 is 07:20:30. From 07:00 to 10:00 are 180 minutes, which at one
  // reading every five minutes makes 36; with 35 the administrator's approval is left out. Within
  // the same hour 0 readings are expected and 0 arrive, but an empty answer never counts as
  // complete.
  test.each<[string, number, Partial<Record<Member, unknown>>, string[]]>([
    [
      'with all readings is approved twice',
      3,
      readings(36),
      [...branch, 'getHistoricalDataByMonitor', ...administrator],
    ],
    ['with a reading missing once', 3, readings(35), [...branch, 'getHistoricalDataByMonitor']],
    ['within the hour once', 0, readings(0), [...branch, 'getHistoricalDataByMonitor']],
    [
      'whose readings nobody can tell once',
      3,
      { getHistoricalDataByMonitor: refused },
      [...branch, 'getHistoricalDataByMonitor'],
    ],
    ['is not spoken of when the approval failed', 3, { deviceErrorReview: refused }, branch.slice(0, 1)],
    ['is left alone when the trail cannot be written', 3, { addWorkFlowComment: refused }, branch],
  ])('%s', async (_, hours, answers, requests) => {
    serverAnswers(answers)
    // Awaiting it here would hang, as its pause of 2500 ms ends only when the test moves the
    // clock.
    const done = reviewReturn(offline(hours))
    await vi.advanceTimersByTimeAsync(2499)
    // One millisecond before the pause ends the app is covered and nothing has been asked.
    expect([isCovered, asked]).toEqual([true, []])
    await vi.advanceTimersByTimeAsync(1)
    await done
    expect([isCovered, asked]).toEqual([false, requests])
    // The date is taken before the pause, so it is still 10:20:30 although the request leaves 2.5
    // seconds later.
    expect(sent('deviceErrorReview')).toEqual([
      { workNo: 'WX1', action: true, reviewDate: now, userId: 'auto', step: 1 },
    ])
  })

  test('uncovers the app as soon as its readings are there', async () => {
    serverAnswers(readings(12))
    // The first approval succeeds and the second never settles. If the second ran behind the mask,
    // the app would stay covered.
    vi.mocked(deviceIotFacade.deviceErrorReview)
      .mockResolvedValueOnce(undefined)
      .mockReturnValueOnce(new Promise(() => {}))
    // Never finishes, because of that second approval, and must not be awaited.
    void reviewReturn(offline(1))
    await vi.advanceTimersByTimeAsync(2500)
    expect(deviceIotFacade.deviceErrorReview).toHaveBeenCalledTimes(2)
    expect(isCovered).toBe(false)
    // Both ends are cut to the full hour: 09:20:30 becomes 09:00:00 and 10:20:30 becomes 10:00:00,
    // which makes 60 / 5 = 12 readings.
    expect(sent('getHistoricalDataByMonitor')).toEqual([
      { itemId: '86_urbanWaterLine', dateStart: '2026-05-06 09:00:00', dateEnd: '2026-05-06 10:00:00' },
    ])
  })
})

describe('more time', () => {
  const order = { reportType: 5, workNo: 'WX1', isOverdue: true, delayImgIds: '7,8' } as const
  const form = { ...emptyDelay(), delayReason: '设备采购', uploadPicData: { imgList: [photo] } }

  test('is asked for first, then the former photos go, whether or not all of them can', async () => {
    // Each refused deletion is caught by itself, so 8 is still tried after 7 and the application
    // keeps its result.
    serverAnswers({ deleteImageById: refused })
    expect(await applyForDelay(order, form)).toEqual({ bizId: 'answered', bizType: 'deviceError_delayApply' })
    expect(asked).toEqual([
      'applyDeviceErrorDelay',
      'addWorkFlowComment 已逾期重新处理',
      'deleteImageById 7',
      'deleteImageById 8',
    ])
    expect(sent('applyDeviceErrorDelay')).toEqual([
      { delayDate: '', delayReason: '设备采购', delayDescription: '', workNo: 'WX1', delayApplyPersonId: '13' },
    ])
  })

  test('that is not granted a hearing costs no photo', async () => {
    serverAnswers({ applyDataErrorDelay: refused })
    await expect(applyForDelay({ ...order, reportType: 4 }, form)).rejects.toBe(refused)
    // An answer without an id counts as failure too, and it comes before the remark and the
    // deletions, so photos 7 and 8 stay.
    serverAnswers({ applyDataErrorDelay: undefined })
    await expect(applyForDelay({ ...order, reportType: 4 }, form)).rejects.toThrow('延期申请失败，请重试')
    expect(asked).toEqual(['applyDataErrorDelay'])
  })
})
