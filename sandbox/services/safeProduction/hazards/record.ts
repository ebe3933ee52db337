/*
 * Keeps the reported hazards in one shared list and derives from it what the app is shown.
 * Deadline and status are worked out from the stored times at each read, so a status can change
 * just because the clock moves on. Other modules use the functions here to look up a hazard, find
 * a user's open task and build records and message contents.
 */
import type { PushContent, RiskEliminateOperation, RiskEliminateReport } from '../../../../src/net/safeProdService'
import type { Id } from '../../../../src/net/serviceTable'
import { infoTypeOf } from '../../../../src/areas/safeProduction/objectKinds'
import type { Account } from '../../../accounts'
import { hour, now, timeText } from '../../../clock'
import { Refusal } from '../../../handler'
import { remember } from '../../../state'
import { storedFiles } from '../../common/files'
import type { DeclaredObject } from '../declaredObjects'
import { nameOf } from './dictionary'

/** What the reporter says. */
export interface Finding {
  object: DeclaredObject
  riskType: number
  riskGrade: number
  riskDescribe: number
  rectifier: Account
  /** Hours. */
  reformTimeLimit: number
  remark: string
}

export type TaskKind = 'rectify' | 'extension' | 'audit' | 'notice'

export interface Task {
  id: string
  kind: TaskKind
  name: string
  user: Account
  /**
   * A closed task stays in the hazard's list, which is how the lists of handled hazards find it.
   */
  open: boolean
  /** The messages that ask for it. */
  messages: { waiting: boolean }[]
}

export interface Hazard extends Finding {
  id: number
  reporter: Account
  reportedAt: number
  /** 0 when the branch has found it itself, 1 when somebody from outside has. */
  isSelfEliminate: 0 | 1
  extension?: { extensionTime: number; extensionExplain: string }
  /**
   * Added to `reformTimeLimit` by `deadlineOf`; the record shows `reformTimeLimit` alone.
   */
  grantedHours: number
  rectifiedAt?: number
  /** The last audit has passed. */
  finished: boolean
  tasks: Task[]
  steps: RiskEliminateOperation[]
  extensionSteps: RiskEliminateOperation[]
}

/** The oldest first. */
export const hazards = remember<Hazard[]>(() => [])

export function findHazard(id: Id): Hazard {
  // Ids may come as text, hence `Number`. A missing id becomes NaN, equals nothing and ends in the
  // refusal.
  const hazard = hazards.value.find((other) => other.id === Number(id))
  if (!hazard) throw new Refusal('隐患记录不存在')
  return hazard
}

/**
 * A limit of 48 hours with 48 granted ends 96 hours after the report.
 */
export const deadlineOf = (hazard: Hazard) => hazard.reportedAt + (hazard.reformTimeLimit + hazard.grantedHours) * hour

/**
 * `finished` is tested first, or a finished hazard with a `rectifiedAt` would stop at 1 or 5. With
 * a limit of 48 hours, a hazard is 0 up to and including the deadline and 4 after it. Rectified at
 * 50 hours it is 5, and 3 once finished; rectified at 40 hours it goes from 1 to 2.
 */
export function statusOf(hazard: Hazard): RiskEliminateReport['disposeStatus'] {
  const late = (hazard.rectifiedAt ?? now()) > deadlineOf(hazard)
  if (hazard.finished) return late ? 3 : 2
  if (hazard.rectifiedAt) return late ? 5 : 1
  return late ? 4 : 0
}

/**
 * Users are compared by id, and the result is undefined when the user has no such task open.
 */
export const openTask = ({ tasks }: Hazard, user: Account, kind: TaskKind) =>
  tasks.find((task) => task.open && task.kind === kind && task.user.id === user.id)

export const photoIds = ({ id }: Hazard, bizType: 'riskEliminateReport' | 'riskEliminateDispose') =>
  storedFiles.value.filter((file) => file.bizType === bizType && file.bizId === String(id)).map((file) => file.id)

export const recordOf = (hazard: Hazard): RiskEliminateReport => ({
  id: hazard.id,
  infoId: hazard.object.id,
  infoName: hazard.object.name,
  infoType: infoTypeOf(hazard.object.kind),
  reportType: hazard.object.kind,
  riskType: hazard.riskType,
  riskTypeName: nameOf(hazard.riskType),
  riskGrade: hazard.riskGrade,
  riskGradeName: nameOf(hazard.riskGrade),
  riskDescribe: hazard.riskDescribe,
  riskDescribeName: nameOf(hazard.riskDescribe),
  reformPerson: hazard.rectifier.name,
  reformTimeLimit: hazard.reformTimeLimit,
  remark: hazard.remark,
  reportTime: timeText(hazard.reportedAt),
  reportTimestamp: hazard.reportedAt,
  disposeStatus: statusOf(hazard),
  reformedTime: hazard.rectifiedAt ? timeText(hazard.rectifiedAt) : '',
})

/** What every message about a hazard says of it. */
export const messageContentOf = (hazard: Hazard): PushContent => ({
  infoName: hazard.object.name,
  projectName: hazard.object.name,
  timeLimit: hazard.reformTimeLimit,
  riskDescribe: nameOf(hazard.riskDescribe),
  refromPerson: hazard.rectifier.name,
  isSelfEliminate: hazard.isSelfEliminate,
})
