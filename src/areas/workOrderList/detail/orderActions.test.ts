/*
 * Drives the actions of useOrderActions against a local back end and compares the requests that
 * arrive, and what the user is told, with what each kind of order should cause. The fake answers,
 * the recorded requests and the messages are module state that beforeEach resets, so a test
 * changes them after that and before it runs its action. open mounts a page around an order and
 * returns its actions; the tables run one action per row, and the single tests below them cover
 * retries, related faults and the rating.
 */
import { createApp, reactive, type App } from 'vue'
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'
import type { DeviceWorkOrder, OrderContent, OrderSubState } from '@/net/deviceIotService'
import { createSteps } from '@/net/steps'
import { emptyAnswers, type Answers } from './orderPage'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)

/** What the user was told, and where they were led. */
const told: unknown[] = []
// The rest of the module stays real; only the toast is replaced, so its words land in told in the
// order in which they were shown.
vi.mock('@/shell/dialogs', async (load) => ({
  ...(await load<object>()),
  toast: async (words: string) => void told.push(words),
}))
vi.mock('@/shell/navigation', async (load) => ({
  ...(await load<object>()),
  goBack() {
    // The arrow marks in told that the screen was left, and the event lets listeners for popstate
    // react as they would when a browser goes back.
    told.push('←')
    dispatchEvent(new Event('popstate'))
  },
  openScreen: async (name: string, { query }: { query: object }) => void told.push(name, query),
}))

/**
 * Static imports would be evaluated before the body of this module. Importing here makes sure that
 * the back end is already running when these modules load.
 */
const { useOrderActions } = await import('./orderActions')
const { userStore } = await import('@/session/userStore')
type Actions = ReturnType<typeof useOrderActions>

const noon = '2026-03-02 12:00:00'
let sent: string[]
/** Answers to addresses that hold a piece of text, in place of a plain yes. */
let otherwise: Record<string, object>
let app: App | undefined
/** From which a take-down may have been raised. */
let fault: object

/** What matters of a request: path, who or what it names, and what it writes. */
function outline(url: string, body: string) {
  const { pathname, searchParams } = new URL(url, 'http://server')
  // Values are listed without their names, in the order of the address, so the expected texts
  // depend on that order. An empty value still takes its place: help without a time gives two
  // spaces in "W1 14  已开井".
  const fields = [...searchParams].filter(([name]) => !['r', 'token'].includes(name)).map(([, value]) => value)
  const written = body.startsWith('{') && body !== '{}' ? [body] : []
  // An upload is multipart, not JSON, so its bizType and bizId are picked out of the raw body. The
  // pattern needs bizType to come before bizId, and [^]* lets it reach across the line breaks
  // between them.
  const kind = /name="bizType"\r\n\r\n(\w+)[^]*name="bizId"\r\n\r\n(\w+)/.exec(body)?.slice(1) ?? []
  return [pathname.split('/').slice(-2).join('/'), ...fields, ...written, ...kind].join(' ')
}

beforeEach(() => {
  // Only Date is faked, because settled needs a real setTimeout. Without a zone the text is read
  // as local time, so the clock shows noon wherever the tests run.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(noon.replace(' ', 'T')) })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  ;[sent, otherwise] = [[], {}]
  // This fault waits in both senses that moveOrder knows: state 3 is below 4, so end may close it,
  // and it stands at the suspended step, so reopen may free it.
  fault = { orderSeq: 'G0', state: 3, content: { _subState: '申请下线中' } }
  told.length = 0
  userStore.setUserInfo({ id: '14', name: '曾慧', loginName: 'fengongsi' })
  // A review stops at once for a user without roles, so the review rows need at least one here.
  userStore.setUserRoles([{ codeId: 'facility-admin' }, { codeId: 'sub-facility-admin-east' }])
  backEnd.answers((url) => {
    // Looking up an order gives the fault and is not recorded, so sent and its counts leave these
    // reads out.
    if (url.includes('/workOrder/list')) return { body: { success: true, data: { records: [fault] } } }
    sent.push(outline(url, backEnd.last().body))
    // The address is decoded first, since Chinese text in it is percent-encoded and a key such as
    // 审核意见 would not be found otherwise. The first key that fits wins.
    const other = Object.entries(otherwise).find(([piece]) => decodeURIComponent(url).includes(piece))
    // The plain yes repeats the sub-state that was asked for, as if the order had moved there. An
    // approval reads it from the answer to decide whether 审核通过 goes on the trail.
    const subState = new URL(url, 'http://server').searchParams.get('subState')
    return {
      body: other?.[1] ?? { success: true, data: { id: 'H1', orderSeq: 'G1', content: { _subState: subState } } },
    }
  })
})
afterEach(() => {
  app?.unmount()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

function open(reportType: number, subState: OrderSubState, content: OrderContent = {}, answers: Partial<Answers> = {}) {
  const orderData = { reportType, orderSeq: 'G1', workNo: 'W1', content: { _subState: subState, ...content } }
  const page = reactive({
    orderData: orderData as DeviceWorkOrder,
    answers: { ...emptyAnswers(), ...answers },
    steps: createSteps(),
  })
  // The actions have to be made in the set-up of a component, so a bare app without output is
  // mounted for it. Set-up runs during mount, which is why actions is filled by the time it is
  // returned.
  let actions!: Actions
  app = createApp({ setup: () => void (actions = useOrderActions(() => page)), render: () => null })
  app.mount(document.createElement('div'))
  return { actions, page }
}

/** Everything has been asked for that would be: also what nobody waits for. */
const settled = () => new Promise((later) => setTimeout(later, 50))

type Order = [type: number, subState: OrderSubState, content?: OrderContent, answers?: Partial<Answers>]
type Action = (actions: Actions) => Promise<unknown>

const photo = { url: '', file: new Blob(['photo']) }
/**
 * The first group is empty on purpose: one photo in the second is enough to go on, and only
 * deviceTakeDown_handle_cf is uploaded.
 */
const photos = { uploadPicData: { imgList: [], imgList2: [photo] } }
const reason = {
  formDeviceMove: { handleDescription: '路面已封' },
  formDeviceTakeDown: { handleDescription: '仍在使用' },
}
const opinion = { refuseOponion: '不同意' }
const finished = `{"finishiTime":"${noon}"}`
/**
 * A time given to the minute is sent with seconds, so 11:30 arrives as 11:30:00, while an empty
 * one stays empty.
 */
const asked = (handleDate: string) => ({ formAssistApply: { handleDate, handleDescription: '已开井' } })

const start: Action = (run) => run.startProcessDeviceError(true)
const refuseHelp: Action = (run) => run.startProcessDeviceError(false)
const done: Action = (run) => run.handleDone(true)
const callOff: Action = (run) => run.handleDone(false)
const approve: Action = (run) => run.orderReview(true)
const refuse: Action = (run) => run.orderReview(false)
const moreTime: Action = (run) => run.delayReview(true)
const noMoreTime: Action = (run) => run.delayReview(false)

/** The first request goes out alone; the others follow once it has succeeded. */
test.each<[told: string, Order, Action, sent: string[]]>([
  ['提交成功', [3, '待运维单位处理'], start, ['assistApply/process W1 true 14']],
  ['提交成功', [3, '待运维单位处理'], refuseHelp, ['assistApply/process W1 false 14']],
  ['提交成功', [4, '待运维单位处理'], start, ['dataError/startProcess W1 14']],
  ['提交成功', [5, '待运维单位处理'], start, ['workOrder/update G1 处理中 待运维单位处理', 'v2/save G1 开始处理']],

  ['处理成功', [3, '待运维单位处理', {}, asked('')], done, ['assistApply/processCompleted W1 14  已开井']],
  [
    '处理成功',
    [3, '待运维单位处理', {}, { ...asked('2026-03-02 11:30'), uploadPicData: { imgList: [photo], imgList2: [] } }],
    done,
    [
      'assistApply/processCompleted W1 14 2026-03-02 11:30:00 已开井',
      'sysUploadFile/uploadFile assistApply_processCompleted H1',
    ],
  ],
  [
    '处理成功',
    [1, '待运维单位处理', {}, { uploadPicData: { imgList: [photo], imgList2: [] } }],
    done,
    [
      'sysUploadFile/uploadFile deviceMove_handle_qy G1',
      'workOrder/update G1 处理中 待用户确认',
      'v2/save G1 处理完成',
    ],
  ],
  [
    '处理成功',
    [2, '待运维单位处理', {}, photos],
    done,
    [
      'sysUploadFile/uploadFile deviceTakeDown_handle_cf G1',
      'workOrder/update G1 处理中 待信息部确认',
      'v2/save G1 处理完成',
    ],
  ],
  [
    '处理成功',
    [2, '待运维单位处理', { _relate: 'G0' }, reason],
    callOff,
    [
      'workOrder/update G0 未处理 待运维单位处理',
      'workOrder/update G1 已取消 已取消 {"handleDescription":"仍在使用"}',
      'v2/save G1 已取消',
    ],
  ],
  [
    '审核成功',
    [1, '待用户确认', {}, reason],
    (run) => run.handleDone(false, '没有迁移'),
    ['workOrder/update G1 处理中 待运维单位处理 {"handleDescription":"路面已封"}', 'v2/save G1 审核意见: 没有迁移'],
  ],
  [
    '审核成功',
    [2, '待信息部确认', { _relate: 'G0' }],
    (run) => run.handleDone(true, '确认拆除'),
    [
      'workOrder/updateContent G0 {"score":5}',
      `workOrder/update G0 已完成 已完成 ${finished}`,
      `workOrder/update G1 已完成 已完成 ${finished}`,
      'v2/save G1 已完成',
    ],
  ],

  ['审核成功', [1, '待运维单位审核'], approve, ['workOrder/update G1 待审核 待信息部审核']],
  ['审核成功', [1, '待用户审核'], approve, ['workOrder/update G1 处理中 待运维单位处理', 'v2/save G1 审核通过']],
  ['审核成功', [2, '待用户审核'], approve, ['workOrder/update G1 待审核 待信息部审核']],
  ['审核成功', [2, '待信息部审核'], approve, ['workOrder/update G1 处理中 待运维单位处理', 'v2/save G1 审核通过']],
  [
    '审核成功',
    [1, '待用户审核', {}, opinion],
    refuse,
    ['workOrder/update G1 已取消 已取消', 'v2/save G1 已取消', 'v2/save G1 审核意见: 不同意'],
  ],
  ...(
    [
      ['待用户审核', 0],
      ['待信息部审核', 1],
    ] as const
  ).map(([subState, cancel]): [string, Order, Action, string[]] => [
    '审核成功',
    [2, subState, { _relate: 'G0' }, opinion],
    refuse,
    [
      'workOrder/update G0 未处理 待运维单位处理',
      `workOrder/update G1 已取消 已取消 ${cancel}`,
      'v2/save G1 已取消',
      'v2/save G1 审核意见: 不同意',
    ],
  ]),
  ['审核成功', [4, '待用户审核'], approve, [`dataError/review W1 true ${noon} 14 1`]],
  [
    '审核成功',
    [4, '待用户审核', {}, opinion],
    refuse,
    [`dataError/review W1 false ${noon} 14 1`, 'v2/save W1 审核意见: 不同意'],
  ],
  [
    '审核成功',
    [5, '待用户审核', {}, opinion],
    refuse,
    ['workOrder/update G1 处理中 待运维单位处理', 'v2/save G1 审核意见: 不同意'],
  ],

  [
    '审核成功',
    [4, '待用户审核', {}, opinion],
    moreTime,
    ['dataError/delayReview W1 true 14', 'v2/save W1 审核意见: 不同意'],
  ],
  [
    '审核成功',
    [5, '待用户审核', {}, opinion],
    noMoreTime,
    ['deviceError/delayReview W1 false 14', 'v2/save W1 审核意见: 不同意'],
  ],
])('%s %j %#', async (words, order, run, requests) => {
  await run(open(...order).actions)
  // Follow-up requests may arrive after the action has returned and in varying order, so this
  // waits and compares sorted copies. toSorted leaves sent as it was, which the check of the first
  // request relies on.
  await vi.waitFor(() => expect(sent.toSorted()).toEqual(requests.toSorted()))
  expect(sent[0]).toBe(requests[0])
  expect(told).toEqual([words, '←'])
})

/** Nothing follows what has failed, and the user stays. */
test.each<[told: string, failing: string, Order, Action, sent: number]>([
  ['请选择图片', '', [1, '待运维单位处理'], done, 0],
  ['请选择完整图片', '', [2, '待运维单位处理'], done, 0],
  [
    '请填写取消原因',
    '',
    [1, '待运维单位处理', {}, { ...reason, formDeviceMove: { handleDescription: ' ' } }],
    callOff,
    0,
  ],
  ['请填写取消原因', '', [2, '待信息部确认'], (run) => run.handleDone(false, '没有拆除'), 0],
  ['请填写审批意见', '', [1, '待用户审核', {}, { refuseOponion: ' ' }], refuse, 0],
  ['请填写审批意见', '', [5, '待用户审核'], moreTime, 0],
  ['提交失败', 'update', [5, '待运维单位处理'], start, 1],
  ['处理失败', 'update', [2, '待信息部确认', { _relate: 'G0' }], (run) => run.handleDone(true, '确认拆除'), 1],
  ['审核失败：系统繁忙', 'update', [2, '待用户审核', { _relate: 'G0' }, opinion], refuse, 1],
  ['审核失败：系统繁忙', 'update', [5, '待用户审核'], approve, 1],
  ['审核失败', '审核意见', [1, '待用户确认', {}, reason], (run) => run.handleDone(false, '没有迁移'), 2],
])('%s', async (words, failing, order, run, count) => {
  // An empty key means that the form itself stops the action. Otherwise each address that holds
  // the key fails: update also fits updateContent, so a confirmed take-down stops at the score of
  // its fault after one request. With 审核意见 the order has moved already and only the opinion fails,
  // hence two.
  if (failing) otherwise[failing] = { success: false, msg: '系统繁忙' }
  await run(open(...order).actions)
  // A request sent too late would slip past the count, so stragglers get time to arrive before it
  // is taken.
  await settled()
  expect(sent).toHaveLength(count)
  expect(told).toEqual([words])
})

test('what the server has not kept is not handled', async () => {
  otherwise.update = { success: true }
  await done(open(2, '待运维单位处理', {}, photos).actions)
  await settled()
  expect([sent.length, told]).toEqual([1, ['处理失败，请重试']])
})

/** Whether the order has come back to its review meanwhile. */
test.each([
  [false, 'a refusal that stands is not repeated, only its opinion', ['v2/save']],
  [true, 'an order that came back is refused once more', ['dataError/review', 'v2/save']],
])('%s: %s', async (cameBack, _, again) => {
  otherwise['审核意见'] = { success: false }
  const { actions } = open(4, '待用户审核', {}, opinion)
  await refuse(actions)
  // The second try meets a working server. What differs between the two rows is only what the
  // function given to allow answers.
  otherwise = {}
  // With false the review that succeeded is not sent again and just the missing opinion follows;
  // with true both go out once more.
  actions.allow(async () => cameBack)
  await refuse(actions)
  expect(sent.map((request) => request.split(' ')[0])).toEqual(['dataError/review', 'v2/save', ...again])
  expect(told).toEqual(['审核失败', '审核成功', '←'])
})

test('a fault that has gone on since it was freed is left alone', async () => {
  // State 2 is not the suspended step, so reopen returns without telling the fault anything, and
  // the first request recorded is the one that cancels the take-down itself.
  fault = { orderSeq: 'G0', state: 2, content: { _subState: '待运维单位处理' } }
  await refuse(open(2, '待用户审核', { _relate: 'G0' }, opinion).actions)
  expect(sent[0]).toContain('G1 已取消')
  expect(told).toEqual(['审核成功', '←'])
})

test('an approved fault stays on the screen, to be rated', async () => {
  const { actions, page } = open(5, '待用户审核')
  // Not awaited yet, so that the content can be replaced while the approval is under way. The new
  // sub-state has to end up in the new object, not in the one that was there when the review
  // began.
  const approved = approve(actions)
  // It is being read anew at the same time.
  page.orderData.content = { ...page.orderData.content }
  await approved
  expect(sent).toEqual(['workOrder/update G1 待审核 待评分'])
  // No arrow follows, which shows that the screen was not left.
  expect(told).toEqual(['审核成功,请继续完成工单评分!'])
  expect(page.orderData.content._subState).toBe('待评分')
})

test('who holds no role reviews nothing', async () => {
  userStore.setUserRoles([])
  // The order could be approved as it stands, so it is the missing role alone that stops this,
  // without a request or a message.
  await approve(open(5, '待用户审核').actions)
  expect([sent, told]).toEqual([[], []])
})

test('a take-down that is raised from a fault knows that and its device', async () => {
  // This page has no facilityInfo, so the name comes from the content of the order. Its own number
  // G1 becomes _relate, by which the take-down later finds the fault.
  await open(5, '待运维单位处理', { facilityName: '东湖路站' }).actions.createOrder(2)
  const facilityInfo = { name: '东湖路站', tag: '申请下线', _relate: 'G1' }
  // openScreen is recorded as two entries, name and query. The query is matched in part because it
  // also carries the whole order.
  expect(told).toEqual([
    'orderCreate',
    expect.objectContaining({ type: 2, facilityInfo: expect.objectContaining(facilityInfo) }),
  ])
})
