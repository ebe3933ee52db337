/*
 * Moves a declaration through its states: filed and pending, then passed, or returned to its
 * author and pending again. Each move closes the last step, sets the state and, unless it has
 * passed, opens a step for the next holder. Messages that ask for work are remembered on the
 * declaration until that step closes. Passing also publishes it among the declared objects.
 */
import type { DeclareProcessStep, PushContent } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { timeText } from '../../clock'
import { sendMessage } from '../appHome/messages'
import { declaredObjects, findDeclaredObject } from '../safeProduction/declaredObjects'
import { auditorOf } from './accounts'
import { declarations, messageContentOf, news, pushTypesOf, type Declaration, type Particulars } from './record'

export interface Act {
  user: Account
  time: number
  /** Sends no messages: for what happened long ago. */
  silent?: boolean
}

function tell(to: Account, told: (typeof news)[number], about: Declaration, act: Act, more: PushContent = {}) {
  if (act.silent) return
  // The push types stand in the order of news, so 'pending' takes the one at index 3.
  const pushType = pushTypesOf(about.kind)[news.indexOf(told)]!
  const waiting = told === 'pending' || told === 'returned'
  const message = sendMessage(to, {
    pushType,
    content: { ...messageContentOf(about), ...more },
    waiting,
    time: act.time,
  })
  // Kept so that closeStep can end the waiting. News of a pass or a change asks for nothing and is
  // not kept.
  if (waiting) about.taskMessages.push(message)
}

function openStep(declaration: Declaration, processName: string, holder: Account) {
  declaration.steps.push({ id: declaration.steps.length + 1, processName, userName: holder.name, auditStatus: 0 })
  declaration.holders = [holder.id]
}

/**
 * Expects an open step at the end of the list. The name of whoever acted replaces that of the one
 * who was asked, and the emptied holders keep the step from being done twice.
 */
function closeStep(declaration: Declaration, { user, time }: Act, outcome: Partial<DeclareProcessStep> = {}) {
  const done = { userName: user.name, operationTime: timeText(time), auditStatus: 1, ...outcome }
  Object.assign(declaration.steps.at(-1)!, done)
  for (const message of declaration.taskMessages.splice(0)) message.waiting = false
  declaration.holders = []
}

/** Ends the author's step, the first one or a completion, and asks the auditor. */
export function sendToAudit(declaration: Declaration, act: Act) {
  const auditor = auditorOf(declaration.companyId)
  closeStep(declaration, act)
  declaration.state = 'pending'
  // Must precede the message, which takes its process name from the last step.
  openStep(declaration, '分公司审核', auditor)
  tell(auditor, 'pending', declaration, act)
}

/**
 * Published objects share their declaration's id, so both lists count: with objects up to 40 and a
 * last declaration 42, the next is 43. Looking at the last declaration alone relies on ids rising
 * in the order of filing.
 */
const nextId = () =>
  Math.max(...declaredObjects.value.map(({ id }) => Number(id)), declarations.value.at(-1)?.id ?? 0) + 1

export function file(particulars: Particulars, act: Act, id = nextId()): Declaration {
  const filed = { id, author: act.user, createdAt: act.time, steps: [], holders: [], taskMessages: [] }
  const declaration: Declaration = { ...particulars, ...filed, state: 'pending' }
  declarations.value.push(declaration)
  // The author's step is opened just to be closed at once by sendToAudit, so that the history
  // begins with the filing.
  openStep(declaration, '信息申报', act.user)
  sendToAudit(declaration, act)
  return declaration
}

/** Hazards can be reported on what has passed. */
function publish({ id, name, kind, companyId, people }: Declaration) {
  const object = { id, name, kind, companyId, headId: people[0]! }
  const published = findDeclaredObject(id)
  // Changes the object in place, so that records holding it see the new values.
  if (published) Object.assign(published, object)
  else declaredObjects.value.push(object)
}

export function pass(declaration: Declaration, auditOpinion: string, act: Act) {
  closeStep(declaration, act, { auditResult: 1, auditOpinion, isFinish: true })
  declaration.state = 'passed'
  publish(declaration)
  tell(declaration.author, 'passed', declaration, act)
}

export function reject(declaration: Declaration, auditOpinion: string, act: Act) {
  // A rejection arrives as 0, which in a step means that nobody has decided yet.
  closeStep(declaration, act, { auditResult: 2, auditOpinion })
  declaration.state = 'returned'
  openStep(declaration, '完善申报信息', declaration.author)
  tell(declaration.author, 'returned', declaration, act, { auditOpinion })
}

export function change(declaration: Declaration, particulars: Particulars, updateContent: string, act: Act) {
  Object.assign(declaration, particulars)
  // Before a pass nothing is published, so there is nothing to refresh. After it the state stays
  // 'passed': a change is announced to the auditor if described, but not audited again.
  if (declaration.state !== 'passed') return
  publish(declaration)
  if (updateContent) tell(auditorOf(declaration.companyId), 'changed', declaration, act, { updateContent })
}
