import { infoTypeOf } from '../../../src/areas/safeProduction/objectKinds'
import type { DeclareChildType, DeclareProcessStep } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { timeText } from '../../clock'
import { Refusal } from '../../handler'
import { declarationMessages } from '../../messageWords'
import { remember } from '../../state'

/** What a form says, once the server has checked it and put names beside its ids. */
export interface Particulars {
  kind: DeclareChildType
  companyId: number
  name: string
  address: string
  /** Ids of the accounts that check in there every day. The first one answers for it. */
  people: string[]
  /** The fields of its kind, as details and lists give them. */
  fields: Record<string, unknown>
}

export interface Declaration extends Particulars {
  id: number
  author: Account
  createdAt: number
  state: 'pending' | 'returned' | 'passed'
  steps: DeclareProcessStep[]
  /** Ids of the accounts that may do the open step. */
  holders: string[]
  /** The messages that ask them to. */
  taskMessages: { waiting: boolean }[]
}

/** In the order of filing. */
export const declarations = remember<Declaration[]>(() => [])

export const passedDeclarations = () => declarations.value.filter(({ state }) => state === 'passed')

export function findDeclaration(id: unknown, infoType: unknown): Declaration {
  const found = declarations.value.find((one) => one.id === Number(id) && infoTypeOf(one.kind) === Number(infoType))
  if (!found) throw new Refusal('申报信息不存在')
  return found
}

export const waitingFor = (user: Account, state: 'pending' | 'returned') =>
  declarations.value.filter((one) => one.state === state && one.holders.includes(user.id))

export function recordOf({ id, kind, fields, author, createdAt }: Declaration) {
  const createTime = timeText(createdAt)
  const times = kind === 5 ? { signTime: createTime, signTimestamp: createdAt } : { createTimeStamp: createdAt }
  const infoType = infoTypeOf(kind)
  return { ...fields, id, infoType, declareChildType: kind, createPersonName: author.name, createTime, ...times }
}

/** How other records refer to a declaration. */
export const objectOf = ({ id, name, kind }: Declaration) => ({
  infoId: id,
  infoName: name,
  infoType: infoTypeOf(kind),
  declareChildType: kind,
})

export const taskOf = (declaration: Declaration) => ({
  ...objectOf(declaration),
  processName: declaration.steps.at(-1)!.processName,
})

/** What a message tells of it. */
export const messageContentOf = (declaration: Declaration) => ({
  ...taskOf(declaration),
  projectName: declaration.name,
})

export const news = ['returned', 'passed', 'changed', 'pending'] as const

/** The push types of messages about such an object, in the order of `news`. */
export const pushTypesOf = (kind: DeclareChildType) => declarationMessages[infoTypeOf(kind) - 1]!.types
