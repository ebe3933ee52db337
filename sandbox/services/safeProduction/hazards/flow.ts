/*
 * Moves a hazard from its report through rectification and audits to its end, with an optional
 * extension on the side. Each move checks that the user holds the open task, closes it, completes
 * the waiting step and assigns the next task with a message. The hazard itself carries the state:
 * tasks say who may act, and steps are the history shown. The last step is the one being waited
 * for, so it must be finished before another is pushed.
 */
import type { RiskEliminateOperation } from '../../../../src/net/safeProdService'
import type { Account } from '../../../accounts'
import { timeText } from '../../../clock'
import { Refusal } from '../../../handler'
import { newId } from '../../../state'
import { sendMessage, type NewMessage } from '../../appHome/messages'
import type { Office } from '../accounts'
import { companyIdOf, officer } from '../companies'
import { hazards, messageContentOf, openTask, type Finding, type Hazard, type Task, type TaskKind } from './record'

/** Who takes a step, and when. Seeds take theirs in the past. */
export interface Act {
  user: Account
  time: number
}

export const branchNotice = '分公司分管领导 获取隐患通知'
export const headNotice = '总公司安全部领导 获取隐患通知'
export const auditName = (office: Office) => `${office} 整改审核`

type Words = Pick<NewMessage, 'pushType' | 'title'> & { text?: string }

/**
 * Sends a message about the hazard. With a task, the message is marked as waiting and kept on the
 * task, so that close can clear the mark later; without one it is for information only.
 */
function tell(hazard: Hazard, user: Account, time: number, { text, ...words }: Words, task?: Task) {
  const content = { ...messageContentOf(hazard), ...(text && { pushContent: text }) }
  const about = { reportId: hazard.id, taskName: task?.name ?? '', waiting: Boolean(task) }
  const message = sendMessage(user, { ...words, ...about, content, time })
  task?.messages.push(message)
}

function assign(hazard: Hazard, kind: TaskKind, name: string, user: Account, time: number, words: Words) {
  const task: Task = { id: newId(), kind, name, user, open: true, messages: [] }
  hazard.tasks.push(task)
  tell(hazard, user, time, words, task)
}

/**
 * Clears the mark on the messages as well, or their receivers would still see work waiting after
 * the task is done.
 */
function close(task: Task) {
  task.open = false
  for (const message of task.messages) message.waiting = false
}

/** Takes a task off the list of tasks, so that it does not count as done. */
function withdraw(hazard: Hazard, kind: TaskKind) {
  const withdrawn = hazard.tasks.filter((task) => task.open && task.kind === kind)
  withdrawn.forEach(close)
  hazard.tasks = hazard.tasks.filter((task) => !withdrawn.includes(task))
  return withdrawn.length > 0
}

/**
 * The gate for each step that needs a task: a user without an open task of this kind is refused,
 * which also stops a step from being taken twice.
 */
export function heldTask(hazard: Hazard, user: Account, kind: TaskKind): Task {
  const task = openTask(hazard, user, kind)
  if (!task) throw new Refusal('您没有该隐患的待办任务，或任务已被处理')
  return task
}

const waitingStep = (operationType: string): RiskEliminateOperation => ({
  id: newId(),
  operationType,
  operationTime: '',
})
const doneBy = ({ user, time }: Act) => ({ operationUserName: user.name, operationTime: timeText(time) })

/** Fills in the step that was waiting. */
const finishStep = (steps: RiskEliminateOperation[], act: Act, outcome: Partial<RiskEliminateOperation> = {}) =>
  Object.assign(steps.at(-1)!, doneBy(act), outcome)

const officerFor = (hazard: Hazard, office: Office) => officer(office, hazard.object.companyId)

const askToRectify = (hazard: Hazard, time: number, words: Words) =>
  assign(hazard, 'rectify', '隐患整改', hazard.rectifier, time, words)

export function report(finding: Finding, act: Act): Hazard {
  // isSelfEliminate is 0 when the reporter belongs to the company of the object, otherwise 1, and
  // later picks the chain of auditors. The id counts on from the list's length, so the first is
  // 2601, and ids stay unique only while no hazard is removed.
  const hazard: Hazard = {
    ...finding,
    id: 2601 + hazards.value.length,
    reporter: act.user,
    reportedAt: act.time,
    isSelfEliminate: companyIdOf(act.user) === finding.object.companyId ? 0 : 1,
    grantedHours: 0,
    finished: false,
    tasks: [],
    steps: [{ ...waitingStep('隐患上报'), ...doneBy(act) }, waitingStep('隐患整改')],
    extensionSteps: [],
  }
  hazards.value.push(hazard)
  askToRectify(hazard, act.time, { pushType: 2 })
  assign(hazard, 'notice', branchNotice, officerFor(hazard, '分公司分管领导'), act.time, { pushType: 1 })
  if (hazard.isSelfEliminate) {
    assign(hazard, 'notice', headNotice, officerFor(hazard, '总公司安全部领导'), act.time, { pushType: 1 })
  }
  return hazard
}

export function change(hazard: Hazard, finding: Finding, { user, time }: Act) {
  if (hazard.reporter.id !== user.id) throw new Refusal('只能修改本人上报的隐患')
  // A new hazard has two steps, the report and the waiting rectification. Rectifying adds an audit
  // step, so more than two means it has been submitted.
  if (hazard.steps.length > 2) throw new Refusal('该隐患已提交整改，不能再修改')
  // Compared before the assignment below overwrites the old rectifier. If he stays the same, his
  // open task stands and no new message goes out.
  const handedOver = finding.rectifier.id !== hazard.rectifier.id
  Object.assign(hazard, finding)
  if (!handedOver) return
  withdraw(hazard, 'rectify')
  askToRectify(hazard, time, { pushType: 2 })
}

/** A leader decides on his notice who else hears of the hazard. */
export function passOnNotice(hazard: Hazard, notice: string, told: Office[], { user, time }: Act) {
  const task = heldTask(hazard, user, 'notice')
  // Both sorts of notice share one task kind, so the name tells them apart. The check comes before
  // close, so a refusal leaves the notice open.
  if (task.name !== notice) throw new Refusal('您无权执行此上报')
  close(task)
  const text = `${user.name}向您上报了一条隐患，请知悉。`
  for (const office of told) tell(hazard, officerFor(hazard, office), time, { pushType: 1, text })
}

export function askForExtension(hazard: Hazard, extensionTime: number, extensionExplain: string, act: Act) {
  // Only checks the task and leaves it open: the rectifier may finish the work while his request
  // is still waiting.
  heldTask(hazard, act.user, 'rectify')
  // The request stays on the hazard after the audit, so a refused one uses up the single chance
  // too.
  if (hazard.extension) throw new Refusal('每条隐患只能申请一次延期')
  hazard.extension = { extensionTime, extensionExplain }
  hazard.extensionSteps.push({ ...waitingStep('延期申请'), ...doneBy(act) }, waitingStep('整改人领导 延期审核'))
  const text = `整改人申请延期${extensionTime}小时，请审批。`
  assign(hazard, 'extension', '延期申请审批', officerFor(hazard, '整改人领导'), act.time, { pushType: 6, text })
}

export function auditExtension(hazard: Hazard, verdict: { hours: number } | { opinion: string }, act: Act) {
  close(heldTask(hazard, act.user, 'extension'))
  const passed = 'hours' in verdict
  // The deadline moves by what the leader grants, not by what was asked. A refusal leaves
  // grantedHours at 0.
  if (passed) hazard.grantedHours = verdict.hours
  finishStep(
    hazard.extensionSteps,
    act,
    passed
      ? { operationResult: `通过，延期${verdict.hours}小时` }
      : { operationResult: '不通过', auditOpinion: verdict.opinion },
  )
  hazard.extensionSteps.push({ ...waitingStep('完成'), operationTime: timeText(act.time) })
  const words = passed ? { pushType: 11 } : { pushType: 12, title: '通知-延期申请未通过', text: verdict.opinion }
  // Ties the answer to the rectifier's open task, so its mark is cleared when he rectifies.
  tell(hazard, hazard.rectifier, act.time, words, openTask(hazard, hazard.rectifier, 'rectify'))
}

function askToAudit(hazard: Hazard, office: Office, time: number) {
  hazard.steps.push(waitingStep(auditName(office)))
  const pushType = office === '整改人领导' ? 4 : 5
  assign(hazard, 'audit', auditName(office), officerFor(hazard, office), time, { pushType })
}

export function rectify(hazard: Hazard, act: Act) {
  close(heldTask(hazard, act.user, 'rectify'))
  // A request still waiting is dropped once the work is done, and its open step is completed so
  // that the extension history does not end on a wait.
  if (withdraw(hazard, 'extension')) {
    finishStep(hazard.extensionSteps, act, { operationType: '完成', operationResult: '已整改，无需延期' })
  }
  hazard.rectifiedAt = act.time
  finishStep(hazard.steps, act)
  askToAudit(hazard, '整改人领导', act.time)
}

/** Who audits next, by `isSelfEliminate`, the office that has passed and its `auditResult`. Nobody: it is finished. */
const nextAuditor: Partial<Record<Office, Record<string, Office | undefined>>>[] = [
  {
    整改人领导: { 1: '分公司安全部' },
    分公司安全部: { 1: undefined, 2: '分公司分管领导' },
    分公司分管领导: { 1: undefined, 2: '分公司主要领导' },
    分公司主要领导: { 1: undefined },
  },
  {
    整改人领导: { 1: '分公司安全部' },
    分公司安全部: { 1: '总公司安全部领导' },
    总公司安全部领导: { 1: '总公司分管领导', 2: '总公司主要领导', 3: undefined },
    总公司分管领导: { 1: undefined, 2: '总公司主要领导' },
    总公司主要领导: { 1: undefined },
  },
]

export function passAudit(hazard: Hazard, auditResult: string, act: Act) {
  const task = heldTask(hazard, act.user, 'audit')
  // The office is read back from the task's name, the part before the space, so auditName has to
  // keep that form.
  const ways = nextAuditor[hazard.isSelfEliminate]![task.name.split(' ')[0] as Office]!
  // A result listed with undefined ends the chain, while one not listed is refused. Both read as
  // undefined, hence the test for the key. It runs before close, so the auditor can answer again.
  if (!Object.hasOwn(ways, auditResult)) throw new Refusal('审核结果不适用于当前环节')
  close(task)
  finishStep(hazard.steps, act, { operationResult: '通过' })
  const next = ways[auditResult]
  if (next) return askToAudit(hazard, next, act.time)
  hazard.finished = true
  hazard.steps.push({ ...waitingStep('完成'), operationTime: timeText(act.time) })
  tell(hazard, hazard.rectifier, act.time, { pushType: 8 })
  tell(hazard, hazard.reporter, act.time, { pushType: 9 })
}

export function rejectAudit(hazard: Hazard, auditOpinion: string, act: Act) {
  close(heldTask(hazard, act.user, 'audit'))
  finishStep(hazard.steps, act, { operationResult: '不通过', auditOpinion })
  // The hazard counts as not rectified again. A new rectification step opens, and the audits later
  // restart from 整改人领导, whichever office sent it back.
  hazard.rectifiedAt = undefined
  hazard.steps.push(waitingStep('隐患整改'))
  askToRectify(hazard, act.time, { pushType: 10, text: `整改被退回：${auditOpinion}` })
}
