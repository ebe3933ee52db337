import dayjs from 'dayjs'
import type { Account } from '../../accounts'
import { day, now } from '../../clock'
import { remember } from '../../state'
import { passedDeclarations, type Declaration } from '../declarations/record'

export const checkPhotos = { server: 'safeProduction', bizType: 'dailyPerFormCheck' }

export interface Check {
  id: number
  declaration: Declaration
  user: Account
  /** Ids of the accounts whose duty it does: the user's, and those of colleagues who handed theirs to him. */
  covers: string[]
  time: number
  /** Empty for somebody on leave. */
  address: string
  remark: string
  /** 1 while its photos are rejected. */
  needUpdate: 0 | 1
  /** A seed gets its photos when somebody first looks: making all of them would slow down every reset. */
  photosToSeed?: number
}

/** One day's check-in that somebody has handed to a colleague. */
export interface Assignment {
  id: number
  declaration: Declaration
  from: Account
  to: Account
  time: number
}

export const checks = remember<Check[]>(() => [])
export const assignments = remember<Assignment[]>(() => [])

const lastId = remember(() => 0)
/** Never that of a deleted record, whose photos may still be on their way. */
export const nextId = () => ++lastId.value

/** Stations and teams always are; a project while it is under way. */
export const isAtWork = ({ kind, fields }: Declaration) => kind > 4 || fields.currentStatus === '1'

/** Where a check-in is due every day, from each of its `people`. */
export const workplaces = () => passedDeclarations().filter(isAtWork)
export const workplacesOf = (user: Account) => workplaces().filter(({ people }) => people.includes(user.id))

export function ofToday<T extends { time: number }>(records: T[]) {
  const midnight = dayjs(now()).startOf('day').valueOf()
  return records.filter(({ time }) => time >= midnight && time < midnight + day)
}

export const todaysCheck = (declaration: Declaration, user: Account) =>
  ofToday(checks.value).find((check) => check.declaration === declaration && check.covers.includes(user.id))

/** Where the user has to check in today, for himself or for colleagues, and the check-in once it is made. */
export function dutiesOf(user: Account) {
  const own = workplacesOf(user)
  const handed = ofToday(assignments.value).filter(({ to }) => to.id === user.id)
  return [...new Set([...handed.map(({ declaration }) => declaration), ...own])].map((declaration) => {
    const assigned = handed.filter((assignment) => assignment.declaration === declaration)
    const owing = [...(own.includes(declaration) ? [user] : []), ...assigned.map(({ from }) => from)]
    const made = owing.map((person) => todaysCheck(declaration, person))
    return {
      declaration,
      assigned,
      check: todaysCheck(declaration, user) ?? (made.every(Boolean) ? made[0] : undefined),
    }
  })
}
