/*
 * Pins down which roles may act on an order and which buttons they then get, by running the rules
 * over small made-up orders. Each case is a tuple that order turns into a record with just the
 * deciding fields; the table checks the roles first and the buttons after them. Two more tests
 * cover the right to rate that comes from an earlier approval, and the arguments that the
 * confirming buttons pass on.
 */
import { expect, test, vi } from 'vitest'
import type { DeviceWorkOrder, OrderSubState } from '@/net/deviceIotService'
import { raisedForOffline } from '../vocabulary'
import { mayHandle, orderButtons } from './orderRights'

const [maintainer, branch, information] = ['facility-maintainer', 'sub-facility-admin', 'facility-msg-manage'] as const
const everybody = [maintainer, branch, information, 'facility-admin', 'sub-facility-admin-head']

type Case = [
  type: number,
  state: number,
  subState: OrderSubState,
  more?: { workFlowState?: string; description?: string },
]

/**
 * The cast covers the many fields left out. A case without a fourth element has neither
 * workFlowState nor description, so a grant that asks for raisedForOffline cannot match it.
 */
function order([reportType, state, _subState, { workFlowState, description } = {}]: Case) {
  return { reportType, state, workFlowState, content: { _subState, reportDescription: description } } as DeviceWorkOrder
}

/** Orders, who may act on them, and what they can do, a group of buttons after the other. */
test.each<{ given: Case; by: string[]; buttons?: string }>([
  { given: [0, 2, '待运维单位处理'], by: [] },
  { given: [1, 3, '待运维单位复核'], by: [] },
  { given: [1, 3, '待运维单位审核'], by: [maintainer], buttons: '同意迁移 拒绝迁移' },
  { given: [1, 3, '待用户审核'], by: [branch, information], buttons: '同意迁移 拒绝迁移' },
  { given: [2, 3, '待信息部审核'], by: [information], buttons: '同意拆除 拒绝拆除' },
  { given: [1, 2, '待用户处理'], by: [branch], buttons: '迁移完成 取消迁移' },
  { given: [2, 2, '待运维单位处理'], by: [maintainer], buttons: '拆除完成 取消拆除' },
  { given: [2, 2, '待信息部处理'], by: [information], buttons: '拆除完成 取消拆除' },
  { given: [1, 2, '待用户确认'], by: [branch], buttons: '迁移完成 取消迁移 | 确认迁移 没有迁移' },
  { given: [2, 2, '待信息部确认'], by: [information], buttons: '拆除完成 取消拆除 | 确认拆除 没有拆除' },
  { given: [2, 5, '已取消'], by: [] },
  { given: [3, 0, '待运维单位处理'], by: [maintainer], buttons: '开始处理 拒绝处理' },
  { given: [3, 2, '待运维单位处理'], by: [maintainer], buttons: '处理完成' },
  { given: [3, 3, '待运维单位审核'], by: [] },
  { given: [4, 0, '待运维单位处理'], by: [maintainer], buttons: '开始处理' },
  { given: [5, 1, '待运维单位处理'], by: [] },
  { given: [5, 2, '待运维单位处理'], by: [maintainer], buttons: '处理完成 申请下线' },
  { given: [5, 3, '待用户审核'], by: [branch], buttons: '审核通过 工单退回' },
  {
    given: [5, 3, '待用户审核', { description: raisedForOffline }],
    by: [branch, information],
    buttons: '审核通过 工单退回',
  },
  { given: [4, 3, '待信息部审核'], by: [information], buttons: '审核通过 工单退回' },
  {
    given: [5, 3, '待用户审核', { workFlowState: '延期待审核' }],
    by: [branch],
    buttons: '同意延期 拒绝延期 | 审核通过 工单退回',
  },
  { given: [5, 3, '待评分', { workFlowState: '延期待审核' }], by: [branch], buttons: '' },
  { given: [5, 3, '申请下线中'], by: [] },
  { given: [5, 4, '已完成'], by: [] },
])('type $given.0 in state $given.1, $given.2', ({ given, by, buttons = '' }) => {
  // The filter keeps the order of everybody, and toEqual compares order too: a case has to list
  // maintainer before branch before information.
  expect(everybody.filter((role) => mayHandle(order(given), [role]))).toEqual(by)
  // orderButtons knows nothing of roles, so its answer matters only where somebody may act.
  if (!by.length) return
  expect(
    orderButtons(order(given))
      .map((group) => group.map(({ text }) => text).join(' '))
      .join(' | '),
  ).toBe(buttons)
})

test('who has approved a fault may rate it, and do nothing else about it', () => {
  // The information role has no grant for either order. The first is allowed only through the
  // third argument, hasApproved; the second is not waiting for its rating, so that argument does
  // not help.
  const may = (given: Case) => mayHandle(order(given), [information], true)
  expect([may([5, 3, '待评分']), may([5, 2, '待运维单位处理'])]).toEqual([true, false])
})

test('who confirms says what was found', () => {
  const handleDone = vi.fn()
  const buttons = orderButtons(order([2, 2, '待信息部确认'])).flat()
  // The stub has no other action, so a button that called one would throw here.
  for (const { press } of buttons) press({ handleDone } as never)
  expect(handleDone.mock.calls).toEqual([[true], [false], [true, '确认拆除'], [false, '没有拆除']])
})
