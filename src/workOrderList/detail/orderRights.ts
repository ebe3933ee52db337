/*
 * Decides who may act on a device order and which buttons it offers. `stageOf` first lifts two
 * deciding fields out of `content`, so that patterns can be held against one flat object.
 * `mayHandle` puts that object and the user's roles to `grants`, while `orderButtons` holds it
 * against `groups`. The buttons are not filtered by role, so a caller that cares about both has to
 * ask for both. A press works on the `useOrderActions` result that is handed to it at that moment.
 */
import { isLike, mayAct, type Grant, type Like } from '@/components/orders/rights'
import type { DeviceWorkOrder, OrderSubState } from '@/net/deviceIotService'
import { raisedForOffline, roles } from '../vocabulary'
import type { useOrderActions } from './orderActions'

/** An order, with what decides about it all on one level. */
interface Stage extends Omit<DeviceWorkOrder, 'content'> {
  subState?: OrderSubState
  description?: string
}
/**
 * `content` has to be there, since its fields are read at once. The rest is copied shallowly, and
 * the order itself stays as it was.
 */
const stageOf = ({ content, ...order }: DeviceWorkOrder): Stage => ({
  ...order,
  subState: content._subState,
  description: content.reportDescription,
})

/**
 * Type 3 belongs to neither pair, so the tables name it by itself.
 */
const [moves, faults] = [[1, 2], [4, 5]] as const

/**
 * For types 1 and 2 each row names a sub-state too, because the turn passes between roles while
 * the state stays 2 or 3. Type 3 has a row for states 0 and 2 alone.
 */
const grants: Grant<Stage>[] = [
  { when: { reportType: moves, state: 2, subState: ['待用户处理', '待用户确认'] }, roles: [roles.branch] },
  { when: { reportType: moves, state: 2, subState: '待运维单位处理' }, roles: [roles.maintainer] },
  { when: { reportType: moves, state: 2, subState: ['待信息部处理', '待信息部确认'] }, roles: [roles.information] },
  { when: { reportType: moves, state: 3, subState: '待用户审核' }, roles: [roles.branch, roles.information] },
  { when: { reportType: [3, ...faults], state: [0, 2] }, roles: [roles.maintainer] },
  { when: { reportType: faults, state: 3, subState: ['待用户审核', '待评分'] }, roles: [roles.branch] },
  {
    when: { reportType: faults, state: 3, subState: '待用户审核', description: raisedForOffline },
    roles: [roles.information],
  },
  { when: { reportType: [...moves, ...faults], state: 3, subState: '待运维单位审核' }, roles: [roles.maintainer] },
  { when: { reportType: [...moves, ...faults], state: 3, subState: '待信息部审核' }, roles: [roles.information] },
]

/** Whether somebody with these roles may do anything about an order as it is. */
export const mayHandle = (order: DeviceWorkOrder, held: readonly string[]) => mayAct(grants, stageOf(order), held)

type Deed = (run: ReturnType<typeof useOrderActions>, agreed: boolean) => unknown

/** A fault is mended and approved: only its rating is missing. */
export const waitsForRating = ({ reportType, state, content }: DeviceWorkOrder) =>
  reportType === 5 && state === 3 && content._subState === '待评分'

interface Button {
  text: string
  refusal?: boolean
  press: (run: Parameters<Deed>[0]) => unknown
}

const agree = (text: string, deed: Deed): Button => ({ text, press: (run) => deed(run, true) })
const choice = (yes: string, no: string, deed: Deed): Button[] => [
  agree(yes, deed),
  { text: no, refusal: true, press: (run) => deed(run, false) },
]

const start: Deed = (run, agreed) => run.startProcessDeviceError(agreed)
/**
 * Sends no answer along; the two groups that confirm call `handleDone` themselves to add one.
 */
const handle: Deed = (run, done) => run.handleDone(done)
const review: Deed = (run, approved) => run.orderReview(approved)
const answerDelay: Deed = (run, agreed) => run.delayReview(agreed)

/**
 * A type 2 order in state 2 at '待信息部确认' fits two groups: 拆除完成 with 取消拆除, then 确认拆除 with 没有拆除. A
 * fault at '待评分' fits none, unless its `workFlowState` is '延期待审核'.
 */
const groups: [when: Like<Stage>, buttons: Button[]][] = [
  [{ state: 0, reportType: 3 }, choice('开始处理', '拒绝处理', start)],
  [{ state: 0, reportType: faults }, [agree('开始处理', start)]],
  [{ state: 2, reportType: 1 }, choice('迁移完成', '取消迁移', handle)],
  [{ state: 2, reportType: 2 }, choice('拆除完成', '取消拆除', handle)],
  [
    { state: 2, reportType: 2, subState: '待信息部确认' },
    choice('确认拆除', '没有拆除', (run, done) => run.handleDone(done, done ? '确认拆除' : '没有拆除')),
  ],
  [
    { state: 2, reportType: 1, subState: '待用户确认' },
    choice('确认迁移', '没有迁移', (run, done) => run.handleDone(done, done ? '确认迁移' : '没有迁移')),
  ],
  [{ state: 2, reportType: 3 }, [agree('处理完成', handle)]],
  [{ state: 2, reportType: faults }, [agree('处理完成', handle), agree('申请下线', (run) => run.createOrder(2))]],
  [{ state: 3, reportType: faults, workFlowState: '延期待审核' }, choice('同意延期', '拒绝延期', answerDelay)],
  [
    { state: 3, reportType: faults, subState: ['待用户审核', '待运维单位审核', '待信息部审核'] },
    choice('审核通过', '工单退回', review),
  ],
  [{ state: 3, reportType: 1 }, choice('同意迁移', '拒绝迁移', review)],
  [{ state: 3, reportType: 2 }, choice('同意拆除', '拒绝拆除', review)],
]

/** What whoever may handle an order can do about it: several groups may apply at once. */
export function orderButtons(order: DeviceWorkOrder): Button[][] {
  const stage = stageOf(order)
  // The groups keep the order of the table, and an order that fits none gets an empty array.
  return groups.filter(([when]) => isLike(stage, when)).map(([, buttons]) => buttons)
}
