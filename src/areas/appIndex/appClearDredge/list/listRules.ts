import type { Id } from '@/net/serviceTable'
import { codesLike, isTeamLeader, isVerifier, statueName, type Viewer } from '../order/status'
import type { ClearDredgeOrder } from '../records'

export const tabs = ['待处理', '计划工单', '临时工单'] as const
export type TabName = (typeof tabs)[number]

const pending = [-11, -1, 0, 1, 2, 3, 31, 4, 6, 61, 7, 8, 10]

export const queryOf = (tab: TabName) => (tab === '待处理' ? { statue: pending.join() } : { reportType: tab })

/** Statuses of one name are one choice. */
export const statusOptions = [
  { label: '全部工单状态', code: '' },
  ...[1, 2, 3, 4, 6, 7, 9].map((statue) => ({ label: statueName({ statue }), code: codesLike(statue).join() })),
]

export interface SearchForm {
  /** Words, all of which have to occur. */
  serialNumber: string
  /** A code of `statusOptions`. */
  state: string
}

export function filterOrders(orders: ClearDredgeOrder[], { serialNumber, state }: SearchForm) {
  const words = serialNumber.trim().split(/\s+/)
  return orders.filter(({ statue, reportCode, roadName, team, desiltWay }) => {
    const text = [reportCode, roadName, team, desiltWay].join(' ')
    return words.every((word) => text.includes(word)) && (!state || state.split(',').includes(String(statue)))
  })
}

/** The condition by which the map server draws these orders and no others. */
export const layerFilterOf = (ids: Id[]) =>
  ids.map((id) => `(REPORTID='${String(id).replaceAll("'", "''")}')`).join(' or ') || '-1'

/** What is handed to somebody else: the dredging or the acceptance. */
export type ChooseMode = 'deal' | 'audit'
export const transferNames = { deal: '转派清疏工单', audit: '转派验收工单' } as const

export const mayTransfer = (order: ClearDredgeOrder, mode: ChooseMode, user: Viewer) =>
  mode === 'audit'
    ? Number(order.statue) === 6 && isVerifier(order, user)
    : [2, 3].includes(Number(order.statue)) && isTeamLeader(order, user)
