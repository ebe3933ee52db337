import { mayAct, type Grant } from '@/components/workflow/rights'
import type { DeviceWorkOrder, OrderSubState } from '@/net/deviceIotService'
import { buttonsOf, choice, commonGroups, reviewed, type ButtonGroup } from '../parts/orderButtons'
import { raisedForOffline, roles } from '../vocabulary'
import type { useOrderActions } from './orderActions'

/** An order, with what decides about it all on one level. */
interface Stage extends Omit<DeviceWorkOrder, 'content'> {
  subState?: OrderSubState
  description?: string
}
const stageOf = ({ content, ...order }: DeviceWorkOrder): Stage => ({
  ...order,
  subState: content._subState,
  description: content.reportDescription,
})

const [moves, faults] = [
  [1, 2],
  [4, 5],
] as const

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

/** A fault is mended and approved: only its rating is missing. */
export const waitsForRating = ({ reportType, state, content }: DeviceWorkOrder) =>
  reportType === 5 && state === 3 && content._subState === '待评分'

/** Whether somebody with these roles may do anything about an order as it is. Whoever has approved it may rate it. */
export const mayHandle = (order: DeviceWorkOrder, held: readonly string[], hasApproved = false) =>
  mayAct(grants, stageOf(order), held) || (hasApproved && waitsForRating(order))

type Actions = ReturnType<typeof useOrderActions>

const groups: ButtonGroup<Stage, Actions>[] = [
  ...commonGroups,
  [
    { state: 2, reportType: 1, subState: '待用户确认' },
    choice<Actions>('确认迁移', '没有迁移', (run, done) => run.handleDone(done, done ? '确认迁移' : '没有迁移')),
  ],
  [
    { state: 2, reportType: 2, subState: '待信息部确认' },
    choice<Actions>('确认拆除', '没有拆除', (run, done) => run.handleDone(done, done ? '确认拆除' : '没有拆除')),
  ],
  [{ state: 3, reportType: faults, subState: ['待用户审核', '待运维单位审核', '待信息部审核'] }, reviewed],
]

/** What whoever may handle an order can do about it. A rating has a button of its own, and nothing goes before it. */
export const orderButtons = (order: DeviceWorkOrder) => (waitsForRating(order) ? [] : buttonsOf(groups, stageOf(order)))
