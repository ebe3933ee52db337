/*
 * Lets a leader hand his duty to a colleague of the same unit, who is told by a notice and answers
 * it. A request stays pending until the sender cancels it or the other one answers, and either way
 * it is only marked, not removed. On acceptance the old turn-out is closed and a new one opened
 * for the successor.
 */
import type { LeaderEntry } from '../../../src/net/emergencyService'
import { Refusal, takes, type Handlers } from '../../handler'
import { remember } from '../../state'
import { videoNoOf } from './cameras'
import { addTurnOut } from './crews'
import { isCameraTaken } from './fleet'
import { tell } from './notices'
import { findPlace } from './places'
import { crewLedBy, figuresOf, log, needWarning } from './records'
import { asPerson, leaders, personOf } from './roster'
import { recordOf, turnOut } from './turnOuts'

interface HandOver {
  toMeetId: number
  from: number
  to: number
  pending: boolean
}

const handOvers = remember<HandOver[]>(() => [])

/**
 * One pending request for each sender is what makes this enough; `sendToMeet` keeps to it by
 * refusing a second, while `addHandOver` itself does not check.
 */
const pendingOf = (userId: number) => handOvers.value.find(({ from, pending }) => pending && from === userId)
const pendingWithId = (id: unknown) =>
  handOvers.value.find(({ toMeetId, pending }) => pending && toMeetId === Number(id))

export function addHandOver(from: number, to: number): number {
  // The id follows the length of the list, 301 and then 302, which relies on settled requests
  // staying in it.
  const toMeetId = 301 + handOvers.value.length
  handOvers.value.push({ toMeetId, from, to, pending: true })
  return toMeetId
}

export const handOverServices: Handlers = {
  '/emg/toMeet/getFreeCap': takes.form(({ user }): LeaderEntry[] => {
    const asking = asPerson(user)
    return leaders
      .filter(({ userId, unit }) => unit === asking.unit && userId !== asking.userId)
      .map(({ userId, name }) => ({ userId, name, state: crewLedBy(userId) ? '出勤中' : '空闲中' }))
  }),

  '/emg/toMeet/getToMeetState': takes.form(({ user }) => {
    const request = pendingOf(Number(user.id))
    return request ? { toMeet: '申请中', toUser: personOf(request.to).name } : { toMeet: '未申请' }
  }),

  '/emg/toMeet/sendToMeet': takes.form(({ user, params }) => {
    needWarning()
    const { userId, name, teamType } = asPerson(user)
    const successor = personOf(params.userId)
    if (!teamType) throw new Refusal('您没有出勤任务')
    if (pendingOf(userId)) throw new Refusal('已有交接班申请在等待确认')
    if (crewLedBy(successor.userId)) throw new Refusal(`${successor.name}正在出勤中`)
    // A leader who has not turned out may still hand over: the team type then comes from his own
    // entry, the position is 0 and there are no figures.
    const crew = crewLedBy(userId)
    const place = findPlace(crew?.pointId)
    // The request is noted while this message is built, so the refusals above have to come first.
    tell([successor.userId], {
      type: 'meet',
      msg: `${name}请求与您交接班${place ? `，任务点：${place.name}` : ''}`,
      toMeetId: addHandOver(userId, successor.userId),
      ...{ teamType: crew?.teamType ?? teamType, positionId: place?.oid ?? 0, x: place?.x, y: place?.y },
      ...(crew && figuresOf(crew)),
    })
  }),

  // Without a `userId` too: the phone may have forgotten whom it asked.
  '/emg/toMeet/sendToCancelMeet': takes.form(({ user }) => {
    const request = pendingOf(Number(user.id))
    if (!request) throw new Refusal('没有等待确认的交接班申请')
    request.pending = false
    tell([request.to], { type: 'cancelmeet', msg: `${user.name}已取消交接班申请` })
  }),

  '/emg/toMeet/toHandleMeet': takes.form((call) => {
    const { user, params } = call
    const request = pendingWithId(params.toMeetId)
    // This one comparison covers both a request that is gone, where `to` is undefined, and one
    // meant for somebody else.
    if (request?.to !== Number(user.id)) throw new Refusal('交接班申请不存在或已取消')
    const accepts = params.result === '出勤'
    if (accepts) {
      const record = recordOf(call, request.from)
      const { startId } = record
      // A predecessor who never went out gets a turn-out with no people and no cars, so that there
      // is a record to close and to log.
      const old = crewLedBy(request.from) ?? addTurnOut({ startId, userId: request.from, persons: 0, carCount: 0 })
      old.state = '无需出勤'
      log(old, `${personOf(request.from).name}交班给${user.name}`)
      // The water stays where it is, whoever guards it.
      turnOut({ ...record, report: old.pointId === record.pointId ? old.report : '' })
    }
    // This runs after the turn-out, so if that throws, the request stays pending and can be
    // answered again.
    request.pending = false
    const msg = accepts ? `已经与${user.name}完成交接班` : `${user.name}拒绝了您的交接班申请`
    tell([request.from], { type: 'handlemeet', msg })
  }),

  '/emg/turnOutInfo/judgeTurnOutVideo': takes.form(({ user, params }) =>
    isCameraTaken(videoNoOf(Number(params.videoId)), Number(user.id), pendingWithId(params.toMeetId)?.from)
      ? 'yes'
      : 'no',
  ),
}
