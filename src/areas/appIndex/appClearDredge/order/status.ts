/*
 * Holds the course of an order as one table: for each code of `statue` its name, who has to act,
 * which page opens for whom and where an approval leads. The functions below look the order up in
 * it, and most have a fallback for a code that it lacks. Approvals follow `next`; submits of
 * finished work are decided in `submittedStatus`. Roles are tested against the order as well as
 * the user, because some depend on a permission and others on who is named in the order.
 */
import { sameCode } from '@/components/form/options'
import type { Tone } from '@/components/workflow/tone'
import type { Id } from '@/net/serviceTable'
import type { ClearDredgeOrder, Process } from '../records'

/** What the user does with an opened order. */
export type PageState = 'create' | 'assign' | 'start' | 'edit' | 'audit' | 'check' | 'view'

export interface Viewer {
  id: Id
  name: string
  has: (permission: string) => boolean
}

/**
 * Just the fields that the rules read, so that a full record and the form's `Basic` both fit.
 */
type Order = Pick<
  ClearDredgeOrder,
  | 'statue'
  | 'team'
  | 'teamLeaderId'
  | 'teamLeader'
  | 'actualHandleUser'
  | 'verfyPerson'
  | 'verfyPersonId'
  | 'pzUserId'
  | 'pzUserName'
  | 'qsEdit'
>
type Role = (order: Order, user: Viewer) => boolean

/**
 * Makes a role out of a permission; the order itself plays no part in it.
 */
const holds =
  (permission: string): Role =>
  (_, user) =>
    user.has(permission)
/**
 * `qsEdit` is not worked out here. `readOrder` carries it over from the listed row or asks the
 * lists for it.
 */
const isCrew: Role = ({ qsEdit }) => Boolean(qsEdit)
export const isTeamLeader: Role = ({ teamLeaderId }, { id }) => sameCode(teamLeaderId, id)
const isZoneLeader: Role = ({ pzUserId }, { id }) => sameCode(pzUserId, id)
/**
 * The field may name several people. '3, 7' is split at the comma and trimmed, so user 7 is found
 * whether the id is a number or a text.
 */
export const isVerifier: Role = ({ verfyPersonId }, { id }) =>
  String(verfyPersonId ?? '')
    .split(',')
    .some((one) => sameCode(one.trim(), id))
/**
 * Either is enough: the inspector's permission, or being the zone leader of this very order.
 */
const mayDraft: Role = (order, user) => user.has('cleanup-inspector') || isZoneLeader(order, user)

interface Status {
  name: string
  /** Whose turn it is. */
  handler?: string | ((order: Order, user: Viewer) => string | undefined)
  /** Who opens it to do more than read. */
  opens?: [PageState, Role]
  /** Where an approval leads. */
  next?: number
  process?: Process
  tone?: Tone
}

/**
 * A draft is in the hands of whoever looks at it.
 */
const ownName: Status['handler'] = (_, { name }) => name
/**
 * Until somebody has taken up the work, the team leader stands in for the worker.
 */
const worker: Status['handler'] = ({ actualHandleUser, teamLeader }) => actualHandleUser || teamLeader
/**
 * Codes 31 and 4 share this name, as 61, 7 and 8 share the next one, so `codesLike` treats them as
 * one group. The handler and the role tell them apart.
 */
const dredged = { name: '清疏-待审核', process: '清疏过程' } as const
const accepted = { name: '验收-待审核', process: '验收过程' } as const

/**
 * An approved order runs 0, 1, 11, 12, 2, then 3, 31, 4, 6, 61, 7, 8, 9. Rows without `next` are
 * left by other means than an approval: 1 by assigning, 2 by starting, 3 and 6 by submitting.
 */
const statuses: Record<number, Status> = {
  [-11]: { name: '计划-待创建', handler: ownName, opens: ['create', mayDraft], tone: 'muted' },
  [-1]: { name: '计划-待创建', handler: ownName, tone: 'muted' },
  0: { name: '计划-待审核', handler: '调度部部长', next: 1 },
  1: { name: '计划-待指派', handler: '维管部派单人', opens: ['assign', holds('cleanup-handle')] },
  11: { name: '计划-待审核', handler: '维管部部长', next: 12 },
  12: { name: '计划-待审核', handler: '分公司经理', next: 2 },
  2: { name: '待清疏', handler: worker, opens: ['start', isCrew], tone: 'danger' },
  3: { name: '清疏-处理中', handler: worker, opens: ['edit', isCrew], process: '清疏过程' },
  31: { ...dredged, handler: ({ teamLeader }) => teamLeader, opens: ['check', isTeamLeader], next: 4 },
  4: { ...dredged, handler: '维管部部长', opens: ['check', holds('cleanup-handle-officer')], next: 6 },
  6: {
    name: '待验收',
    handler: ({ verfyPerson }) => verfyPerson || '片长、片长候选人、片长指派的巡查员',
    opens: ['audit', isVerifier],
    process: '验收过程',
  },
  61: { ...accepted, handler: ({ pzUserName }) => pzUserName || '片长', opens: ['check', isZoneLeader], next: 7 },
  7: { ...accepted, handler: '调度部部长', opens: ['check', holds('cleanup-transfer-officer')], next: 8 },
  8: { ...accepted, handler: '分公司经理', opens: ['check', holds('cleanup-manager')], next: 9 },
  9: { name: '清疏完成', process: '验收过程', tone: 'success' },
  // The crew has asked for a transfer.
  10: { name: '' },
}

export const statueName = ({ statue }: Order) => statuses[statue]?.name ?? ''
/** All that bear the same name. */
export const codesLike = (statue: number) =>
  Object.keys(statuses).filter((code) => statuses[Number(code)]!.name === statuses[statue]!.name)
/**
 * Rows without a tone of their own are drawn as warnings, and so is an unknown code.
 */
export const toneOf = ({ statue }: Order) => statuses[statue]?.tone ?? 'warning'
export const processOf = ({ statue }: Order) => statuses[statue]?.process

/**
 * A handler is either a fixed title or worked out from the order and the user. An unknown code or
 * a missing name gives ''.
 */
export function handlerOf(order: Order, user: Viewer) {
  const { handler } = statuses[order.statue] ?? {}
  return (typeof handler === 'function' ? handler(order, user) : handler) ?? ''
}

/**
 * Whoever lacks the role still gets the page, but to read. With `statue` 2 and `qsEdit` set it is
 * 'start', without `qsEdit` it is 'view'.
 */
export function pageStateOf(order: Order, user: Viewer): PageState {
  const { opens } = statuses[order.statue] ?? {}
  return opens?.[1](order, user) ? opens[0] : 'view'
}

/**
 * Looks for the word inside the name, so a longer crew name containing it counts as well. Without
 * a team the answer is false.
 */
export const isOwnCrew = ({ team }: Pick<Order, 'team'>) => Boolean(team?.includes('自营'))

/** What an approval sends. A refusal sends it too, and the server decides where the order goes back to. */
export const approvedStatus = (order: Order, agrees: boolean) =>
  order.statue === 11 && agrees && isOwnCrew(order) ? 2 : statuses[order.statue]?.next

/** Nobody reviews their own work: a leader's submit skips the leader's review. */
export function submittedStatus(order: Order, user: Viewer, state: PageState, isQsCandidate: boolean) {
  // From 3 the order goes to 31 for the team leader's review, or straight to 4 when he submits it
  // himself.
  if (state === 'edit') return isTeamLeader(order, user) ? '4' : '31'
  // The same for an acceptance: 61 waits for the zone leader, and a zone leader or candidate goes
  // on to 7.
  return isZoneLeader(order, user) || isQsCandidate ? '7' : '61'
}

/** Planned, and not begun. */
export const isPlanned = ({ statue }: Order) => [0, 1, 11, 12, 2].includes(statue)
