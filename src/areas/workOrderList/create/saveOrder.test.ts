/*
 * Tests how an order is saved, against a back end for tests that records storing requests as lines
 * of path and fields. answer sets the replies and empties the record, so tests that read asked
 * call it first. Where a failure or a lost answer is needed, the facade is mocked instead. The
 * last test covers the distance between phone and device.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'
import type { DeviceWorkOrder, OrderType } from '@/net/deviceIotService'
import { RequestFailure } from '@/net/requestFailure'
import { eventBus } from '@/shell/eventBus'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Loaded after the back end has started; static imports would be evaluated before it.
 */
const { createOrderSaver } = await import('./saveOrder')
const { isFarAway } = await import('./isFarAway')
const { deviceIotFacade } = await import('@/net/deviceIotFacade')

/** What the server is asked to store, in its order: paths with the fields that matter. */
const asked: string[] = []
/** `orders`: what it says of the orders of the device. */
function answer(orderSeq?: string, orders: Partial<DeviceWorkOrder>[] = [{ orderSeq: 'GD1', state: 2 }]) {
  asked.length = 0
  backEnd.answers((url) => {
    const { pathname, searchParams: query } = new URL(url, 'http://server')
    if (pathname.endsWith('/workOrder/list')) return { body: { success: true, data: { records: orders } } }
    const told = ['type', 'state', 'subState', 'orderSeq', 'description'].map((name) => query.get(name)).filter(Boolean)
    // Keeps what follows the last '/workOrder', so a path ending in workOrderComment/v2/save is
    // noted as 'Comment/v2/save', without a leading slash.
    asked.push([pathname.split('/workOrder').at(-1), ...told].join(' '))
    return { body: { success: true, data: { orderSeq } } }
  })
}

const takeDown = { imei: '86', tag: '申请下线', _relate: 'GD1' } as const

test.each([
  [0, {}, ['/v2/save 日常巡检 已完成 已完成', 'Comment/v2/save GD2 工单上报']],
  [1, {}, ['/v2/save 设备迁移 待审核 待运维单位复核']],
  [2, {}, ['/v2/save 设备临时拆除 待审核 待信息部审核', 'Comment/v2/save GD2 工单上报']],
  [
    2,
    takeDown,
    ['/v2/save 设备临时拆除 待审核 待用户审核', '/update 待审核 申请下线中 GD1', 'Comment/v2/save GD2 工单上报'],
  ],
  [3, {}, ['/v2/save 申请协助 已完成 已完成']],
  [4, {}, ['/v2/save 设备故障 未处理 待运维单位处理', 'Comment/v2/save GD2 工单上报']],
] satisfies [OrderType, object, string[]][])(
  'an order of type %i for %j begins its way',
  async (type, facility, requests) => {
    answer('GD2')
    const saver = createOrderSaver(type, facility)
    expect(await saver.save({})).toBe('GD2')
    await saver.suspendFault('GD2')
    // save does not wait for the remark, which may arrive late and on either side of the update;
    // hence the waiting and the sorting.
    await vi.waitFor(() => expect(asked.toSorted()).toEqual(requests.toSorted()))
  },
)

test('without a number nothing follows a new order', async () => {
  answer()
  await expect(createOrderSaver(2, takeDown).save({})).rejects.toThrow('上报失败，请重试')
  expect(asked).toHaveLength(1)
})

/** Who shows the fault hears of it. */
test.each<[string, faultState: 1 | 2 | 3, takeDownState: 3 | 5, failures: number, moves: number, isHeard: boolean]>([
  ['waits for its take-down', 2, 3, 0, 1, true],
  ['waits for it also when the server is busy at first', 2, 3, 1, 2, true],
  ['has become late waits for it, too', 1, 3, 0, 1, true],
  ['has been handled meanwhile, and is left alone', 3, 3, 0, 0, false],
  ['whose take-down has been refused is left alone', 2, 5, 0, 0, false],
])('a fault that %s', async (_, faultState, takeDownState, failures, moves, isHeard) => {
  const changed = vi.fn()
  const stop = eventBus.on('order-changed', changed)
  const saver = createOrderSaver(2, takeDown)
  answer('GD2')
  const number = await saver.save({})
  // From here the list tells how things stand after the save, which is what suspendFault reads
  // before it moves the fault.
  answer('GD2', [
    { orderSeq: 'GD1', state: faultState },
    { orderSeq: 'GD2', state: takeDownState },
  ])
  const move = vi.spyOn(deviceIotFacade, 'startProcessDeviceTurn')
  // Each round queues one failure; once they are used up the spy calls the real function. One
  // failure thus makes two calls, the second after a second's wait.
  for (let left = failures; left; left--) move.mockRejectedValueOnce(new RequestFailure('系统繁忙'))
  await saver.suspendFault(number)
  expect(move).toHaveBeenCalledTimes(moves)
  expect(changed.mock.calls).toEqual(isHeard ? [[{ orderSeq: 'GD1', state: 3, subState: '申请下线中' }]] : [])
  stop()
  vi.restoreAllMocks()
})

test('no take-down is raised for a fault that is no longer at work', async () => {
  answer('GD2', [{ orderSeq: 'GD1', state: 4 }])
  await expect(createOrderSaver(2, takeDown).save({})).rejects.toThrow('工单已更新，请重新确认')
  expect(asked).toEqual([])
})

test('a fault that cannot be told is told to the user, and the next try tells only that one', async () => {
  answer('GD2')
  // Fails at every call, so the built-in second attempt fails as well and the error reaches the
  // user.
  const move = vi.spyOn(deviceIotFacade, 'startProcessDeviceTurn').mockRejectedValue(new RequestFailure('系统繁忙'))
  const saver = createOrderSaver(2, takeDown)
  const work = async () => saver.suspendFault(await saver.save({}))
  await expect(work()).rejects.toThrow(/原工单没有转为申请下线.*系统繁忙/)
  move.mockRestore()
  await work()
  // The saver remembers its steps: the second round saves no second order and goes on with the
  // update. Lines of remarks begin with 'Comment' and are filtered out.
  expect(asked.filter((path) => path.startsWith('/'))).toEqual([
    '/v2/save 设备临时拆除 待审核 待用户审核',
    '/update 待审核 申请下线中 GD1',
  ])
})

/** The line breaks before anything is stored, and the device has an earlier order that says the same. */
test.each<[string, Partial<DeviceWorkOrder>, found: boolean]>([
  ['was refused a moment ago', { state: 5, reportDate: '2026-03-02 11:59:59' }, false],
  ['has waited since the morning', { state: 3, reportDate: '2026-03-02 08:00:00' }, false],
  ['is the one that was sent', { state: 3, reportDate: '2026-03-02 12:00:01' }, true],
])('an order that %s', async (_, { state, reportDate = '' }, isFound) => {
  vi.useFakeTimers({ now: new Date(2026, 2, 2, 12) })
  const content = { reason: '现场施工', destination: '滨江东路8号' }
  const earlier = { orderSeq: 'GD1', state, reportDate, content } as DeviceWorkOrder
  const lost = new RequestFailure('请求超时', { unanswered: true })
  vi.spyOn(deviceIotFacade, 'addWorkOrderSave').mockRejectedValue(lost)
  // Filters by dateStart as text, which works because times of this fixed width sort as they
  // follow each other. The content bears no time, so the search begins when the saving did, at
  // noon: 11:59:59 is left out and 12:00:01 is found.
  vi.spyOn(deviceIotFacade, 'getOrderListByImei').mockImplementation(async ({ dateStart = '' }) => ({
    records: [earlier].filter((order) => order.reportDate! >= dateStart),
    totalPage: 1,
    totalRecord: 1,
  }))
  const saved = createOrderSaver(1, { imei: '86' })
    .save(content)
    .catch((error: unknown) => error)
  await vi.advanceTimersByTimeAsync(20_000)
  // The case that finds GD1 has to stay last: saving notes the number as raised, and findOrder
  // passes over raised numbers from then on.
  expect(await saved).toBe(isFound ? 'GD1' : lost)
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('only who is known to be more than 500 m away is far away', async () => {
  const device = { x: 42000, y: 30000 }
  const [x, latitude] = [113.3, 23.1]
  backEnd.answers({ body: { success: true, data: { x, y: latitude } } })
  // Moves the phone due north: 111,195 m make one degree of latitude, so 499 and 501 fall on
  // either side of the limit.
  const fix = (metres: number) => ({ x, y: latitude + metres / 111_195, system: 'WGS-84', address: '' }) as const
  expect(await Promise.all([499, 501].map((metres) => isFarAway(device, fix(metres))))).toEqual([false, true])
  expect(await isFarAway(device)).toBe(false)
  expect(await isFarAway({}, fix(900))).toBe(false)
  // A refusal, a server error and an empty reply all leave the device's place unknown, which
  // counts as not far.
  for (const reply of [{ body: { success: false } }, { status: 500, body: '' }, {}]) {
    backEnd.answers(reply)
    expect(await isFarAway(device, fix(900))).toBe(false)
  }
})
