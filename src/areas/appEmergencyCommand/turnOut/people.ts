import type { LeaderEntry, TeamMemberEntry } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'

export interface PersonRow extends LeaderEntry {
  /** The place in the list, as it is shown. */
  index: string
  isGreyed?: boolean
}

/** Those who are free come first. */
export const leaderRows = (leaders: LeaderEntry[]): PersonRow[] =>
  [...leaders]
    .sort((one, other) => Number(other.state === '空闲中') - Number(one.state === '空闲中'))
    .map((leader, at) => ({ ...leader, index: `0${at + 1}`.slice(-2), isGreyed: leader.state === '出勤中' }))

const stateOrder = ['出勤中', '待出勤', '空闲中']

export type MemberRow = PersonRow & TeamMemberEntry

/** Greyed are those whom another crew has or is about to have. */
export const memberRows = (members: TeamMemberEntry[]): MemberRow[] =>
  [...members]
    .sort((one, other) => stateOrder.indexOf(one.state) - stateOrder.indexOf(other.state))
    .map((member, at) => ({
      ...member,
      index: String(at + 1),
      isGreyed: member.state === '待出勤' || (member.state === '出勤中' && !member.beChosen),
    }))

export const firstSelection = (rows: MemberRow[], stored: Id[] = []) =>
  rows
    .filter(({ userId, state, beChosen }) => beChosen || (stored.includes(userId) && state !== '待出勤'))
    .map(({ userId }) => userId)

/** A greyed row never counts. Released are those whom the server has in the crew and the user has not. */
export function memberChoice(rows: MemberRow[], selected: Id[]) {
  const idsOf = (wanted: (row: MemberRow) => unknown) => rows.filter(wanted).map(({ userId }) => userId)
  const chosen = idsOf(({ userId, isGreyed }) => !isGreyed && selected.includes(userId))
  return { chosen, released: idsOf(({ userId, beChosen }) => beChosen && !chosen.includes(userId)) }
}
