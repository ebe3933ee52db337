import { mayAct, type Grant } from '@/components/workflow/rights'
import {
  agree,
  buttonsOf,
  commonGroups,
  repaired,
  reviewed,
  type ButtonGroup,
  type OrderButton,
} from '../parts/orderButtons'
import { roles, type ListedLegacyOrder } from '../vocabulary'

/** An order in the hands of somebody. */
interface Case extends ListedLegacyOrder {
  /** More time is asked for because of the site, which is the branch's matter. */
  waitsForSite: boolean
  actsAsMaintainer: boolean
}

/** Who holds several of these acts in the first one. */
const actingRoles = [roles.branchHead, roles.maintainer, roles.branch, roles.admin]

const caseOf = (order: ListedLegacyOrder, held: readonly string[]): Case => ({
  ...order,
  waitsForSite: order.delayReason === '现场原因',
  actsAsMaintainer: actingRoles.find((role) => held.includes(role)) === roles.maintainer,
})

const [moves, faults] = [
  [1, 2],
  [4, 5],
] as const
const [askedForTime, atBranch, atAdmin] = ['延期待审核', '待分公司审核', '待管理员审核']

const grants: Grant<Case>[] = [
  { when: { reportType: moves, state: 2 }, roles: [roles.branch, roles.maintainer] },
  { when: { reportType: moves, state: 3, workFlowState: atBranch }, roles: [roles.branchHead] },
  { when: { reportType: 3, state: [0, 2] }, roles: [roles.admin] },
  { when: { reportType: faults, state: [0, 1, 2] }, roles: [roles.maintainer] },
  { when: { reportType: faults, state: 1 }, roles: [roles.admin] },
  { when: { reportType: faults, state: 3, workFlowState: askedForTime, waitsForSite: true }, roles: [roles.branch] },
  { when: { reportType: faults, state: 3, workFlowState: askedForTime, waitsForSite: false }, roles: [roles.admin] },
  { when: { reportType: faults, state: 3, workFlowState: atBranch }, roles: [roles.branch] },
  { when: { reportType: [...moves, ...faults], state: 3, workFlowState: atAdmin }, roles: [roles.admin] },
]

/** What closing or urging on an overdue order would do has never been settled. */
const nothing = () => {}

const groups: ButtonGroup<Case>[] = [
  ...commonGroups,
  [{ state: 1, actsAsMaintainer: false }, [agree('关闭工单', nothing), agree('督办', nothing)]],
  [{ state: 1, actsAsMaintainer: true }, repaired],
  [{ state: 3, reportType: faults, workFlowState: [atBranch, atAdmin] }, reviewed],
]

/** What somebody with these roles can do about an order as it is. Who may do nothing has no buttons. */
export function legacyButtons(order: ListedLegacyOrder, held: readonly string[]): OrderButton[][] {
  const own = caseOf(order, held)
  return mayAct(grants, own, held) ? buttonsOf(groups, own) : []
}
