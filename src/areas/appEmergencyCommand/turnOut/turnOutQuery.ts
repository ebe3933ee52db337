import type { CrewFigures, DispatchType, EcMessage, TeamType, TurnOutType } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'
import { positionText } from '../map/dutyPoints'

/** A screen that answers a notice marks it when its own request has succeeded. */
export interface NoticeQuery {
  isNeedToSaveNotice?: boolean
  noticeId?: Id
  infoState?: 1 | 2
}

export interface TurnOutQuery extends NoticeQuery, CrewFigures {
  /** Without it, an ordinary turn-out. */
  origin?: 'dutyHandover' | 'taskDispatch' | 'taskFinish' | 'extraTurnout'
  /** Success leaves the notice's page too. */
  isFromMessageCenter?: boolean
  toMeetId?: Id
  result?: string
  pointId?: Id
  /** Of the point of a dispatch. */
  name?: string
  /** Of the crew that is handed over. */
  teamType?: TeamType
  /** "latitude,longitude" */
  endPoint?: string
  type?: TurnOutType
}

export const platesOf = (otherCars?: string | null) => (otherCars ?? '').split(',').filter(Boolean)

export const noticeQuery = (noticeId?: Id): NoticeQuery => ({ isNeedToSaveNotice: true, noticeId })

function crewOf({ persons, equidCount, carCount, mainCars, otherCars, videoNo }: EcMessage): CrewFigures {
  return { persons, equidCount, carCount, mainCars, otherCars, videoNo }
}

export const handOverQuery = (message: EcMessage, noticeId?: Id): TurnOutQuery => ({
  origin: 'dutyHandover',
  toMeetId: message.toMeetId,
  result: '出勤',
  pointId: message.positionId,
  teamType: message.teamType,
  endPoint: positionText(message),
  ...crewOf(message),
  ...noticeQuery(noticeId),
  infoState: 1,
})

export const dispatchQuery = (message: EcMessage, noticeId?: Id): TurnOutQuery => ({
  origin: 'taskDispatch',
  pointId: message.pointId,
  name: message.name,
  type: message.type as DispatchType,
  endPoint: positionText(message),
  ...crewOf(message),
  ...noticeQuery(noticeId),
  infoState: 1,
})

/** Whether a finished task sends the crew back to its own point. Only the words tell. */
export const sendsBack = ({ msg }: EcMessage) => Boolean(msg?.includes('返回'))

export const returnQuery = (message: EcMessage, noticeId?: Id): TurnOutQuery => ({
  origin: 'taskFinish',
  pointId: message.pointId,
  type: 'normal',
  ...crewOf(message),
  ...noticeQuery(noticeId),
})

/** Equal for two openings that are about the same request. */
export const requestOf = ({ origin, noticeId, toMeetId, pointId }: TurnOutQuery) =>
  [origin, noticeId, toMeetId, pointId].join()
