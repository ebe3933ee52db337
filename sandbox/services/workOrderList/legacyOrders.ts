/*
 * Holds the orders of the earlier work flow, lists them by date and branch, and offers the steps
 * that move one on. `findLegacyOrder` finds an order and checks its type; `legacySteps` then gives
 * an object whose methods change that stored order in place. Handled work waits for the branch and
 * then for the administrator, except requests for help, which end at once.
 */
import type { LegacyWorkOrder } from '../../../src/net/deviceIotService'
import { roles } from '../../../src/areas/workOrderList/vocabulary'
import { accounts } from '../../accounts'
import { branchAt } from '../../city/places'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { remember } from '../../state'
import { legacyTypes, seededLegacyOrders } from './legacyOrderSeeds'
import type { OrderSteps } from './orderSteps'
import { deviceOf } from '../onlineMonitor/stations'
import { noDelay, refuseWhenOver } from './workOrderRecord'

/** Orders of the earlier work flow, the newest first. */
export const legacyOrders = remember<LegacyWorkOrder[]>(seededLegacyOrders)

export function findLegacyOrder(workNo: unknown, type: number): LegacyWorkOrder {
  const order = legacyOrders.value.find((other) => other.workNo === workNo)
  // A number that exists under another type is refused just like an unknown one.
  if (order?.workFlowType !== legacyTypes[type]) throw new Refusal(`工单不存在：${workNo ?? ''}`)
  return order
}

const isAdmin = (id: string) => accounts.value.find((account) => account.id === id)?.roles.includes(roles.admin)

/** The server alone decides which state follows. */
export function legacySteps(order: LegacyWorkOrder): OrderSteps {
  refuseWhenOver(order)
  // The state is copied here, so take new steps for each request: after a move, `review` and
  // `answerDelay` would still judge by the old state.
  const { id, workFlowType, workFlowState } = order
  const go = (state: string) => void (order.workFlowState = state)
  const moves = workFlowType === '设备迁移' || workFlowType === '设备拆除'
  return {
    photosId: id,
    start: () => go('处理中'),
    cancel: () => go('已取消'),
    finish(handling) {
      Object.assign(order, handling)
      go(workFlowType === '申请协助' ? '已完成' : '分公司待审核')
    },
    review(passed, step, reviewer) {
      if (!workFlowState.endsWith('待审核')) throw new Refusal('该工单不在待审核')
      // Who heads a branch and administers the devices as well always judges as head.
      const last = step === '2' || (workFlowState === '管理员待审核' && isAdmin(reviewer))
      // The first approval leads to `管理员待审核`, the last to `已完成`. A rejection cancels a move or
      // removal but sends other orders back to be worked on again.
      if (passed) go(last ? '已完成' : '管理员待审核')
      else go(moves ? '已取消' : '处理中')
    },
    askDelay(delay) {
      Object.assign(order, delay)
      go('延期待审核')
    },
    answerDelay(agreed) {
      if (workFlowState !== '延期待审核') throw new Refusal('该工单没有待审核的延期申请')
      // Both answers put the order back to work; a refusal also writes `noDelay` over what was
      // asked for.
      if (!agreed) Object.assign(order, noDelay)
      go('处理中')
    },
  }
}

/** Whose orders a unit's role shows: those of a branch; operations units see all. */
const branches: Record<string, string> = {
  'sub-facility-admin-center': '中区分公司',
  'sub-facility-admin-north': '北区分公司',
  'sub-facility-admin-west': '西区分公司',
  'sub-facility-admin-south': '南区分公司',
  'sub-facility-admin-east': '东区分公司',
}

function page({ params }: Call) {
  // '~' sorts after digits, so a missing end leaves the range open, as '' does for the start.
  const { dateStart = '', dateEnd = '~', unitRoleKey } = params
  // A role without an entry in `branches`, or none at all, gives undefined here and so shows the
  // orders of every branch.
  const branch = branches[unitRoleKey]
  const found = legacyOrders.value.filter(({ reportDate, applyDate, imei }) => {
    const raised = reportDate ?? applyDate ?? ''
    return raised >= dateStart && raised <= dateEnd && (!branch || branchAt(deviceOf(imei)) === branch)
  })
  return { content: pageOf(found, params).records }
}

export const legacyOrderServices: Handlers = { '/iot/workFlow/getPage': takes.get(page) }
