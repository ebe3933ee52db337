/*
 * Keeps the dispatches that wait for an answer and turns each answer into a turn-out or a logged
 * refusal. A dispatch is noted when its message is built, told to the leader, and dropped from the
 * list once he has answered. Requests for reinforcement are kept apart, by turn-out, so a crew can
 * ask once for each time that it is out.
 */
import type { DispatchType, EcMessage } from '../../../src/net/emergencyService'
import { accept, Raw, Refusal, takes, type Handlers } from '../../handler'
import { remember } from '../../state'
import { tell } from './notices'
import { findPlace, type DutyPlace } from './places'
import { crewLedBy, figuresOf, log, needCrew, needWarning } from './records'
import { recordOf, turnOut } from './turnOuts'

/** Those that wait for their answer. */
const dispatches = remember<{ userId: number; pointId: number; type: DispatchType }[]>(() => [])
/** Ids of the turn-outs that have asked for reinforcement. */
export const backupRequests = remember<number[]>(() => [])

/** Notes a dispatch, and answers the message that tells of it. */
export function addDispatch(userId: number, { oid: pointId, name, x, y }: DutyPlace, type: DispatchType): EcMessage {
  dispatches.value.push({ userId, pointId, type })
  const crew = crewLedBy(userId)
  const msg = type === 'dispatch' ? `请前往${name}处置积水` : `${name}请求增援，请立即前往`
  return { type, msg, pointId, name, x, y, ...(crew && figuresOf(crew)) }
}

export function dispatch(userId: number, place: DutyPlace, type: DispatchType) {
  needWarning()
  tell([userId], addDispatch(userId, place, type))
}

/** A crew that left a point for its task is sent back there. */
export function finishTask(userId: number) {
  // Without a known point to go back to, the crew is told to wait where it is and `mayReturn`
  // stays untouched.
  const crew = needCrew(userId)
  const home = findPlace(crew.leftPointId)
  if (!home) return tell([userId], { type: 'goback', msg: '任务已完成，请原地待命' })
  crew.mayReturn = true
  tell([userId], { type: 'goback', msg: `任务已完成，请返回${home.name}`, pointId: home.oid, ...figuresOf(crew) })
}

export const dispatchServices: Handlers = {
  '/emg/dispatchRecords/toHandleDispatch': takes.form((call) => {
    const { user, params } = call
    // User, point and type must all fit, so an answer to a `dispatch` cannot settle a `request`
    // for the same point.
    const asked = dispatches.value.find(
      ({ userId, pointId, type }) =>
        userId === Number(user.id) && pointId === Number(params.pointId) && type === params.type,
    )
    if (!asked) throw new Refusal('该调度不存在或已处理')
    const crew = crewLedBy(asked.userId)
    // The first point left is kept through a chain of dispatches: a crew sent from A to B and on
    // to C still has A here, as an existing `leftPointId` goes before `pointId`.
    if (params.result === '出勤') turnOut({ ...recordOf(call), leftPointId: crew?.leftPointId ?? crew?.pointId })
    else if (crew) log(crew, `${user.name}拒绝了前往${findPlace(asked.pointId)?.name}的调度`)
    // This comes after the turn-out, so one that throws leaves the dispatch open for another try.
    // Comparing objects takes out one entry, even if an equal one waits too.
    dispatches.value = dispatches.value.filter((other) => other !== asked)
    // This service alone tells its code as a text.
    return new Raw({ ...accept(null), code: '200' })
  }),

  '/emg/requestingBackup/toRequestingBackup': takes.form(({ user }) => {
    const crew = needCrew(Number(user.id))
    if (backupRequests.value.includes(crew.turnOutId)) throw new Refusal('已请求增援，请等待指挥中心调度')
    backupRequests.value.push(crew.turnOutId)
    log(crew, `${user.name}请求增援`)
  }),
}
