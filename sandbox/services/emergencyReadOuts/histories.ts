/*
 * Tells the history of a risk point, of a crew that turned out, and of the warnings themselves,
 * read from the records of the emergency command without changing them. Reports and duty log share
 * the ids of warning, crew and point, so one condition selects from both. The lists of warnings
 * and of the running warning's steps are turned round to show the latest first.
 */
import type { PlanRecord, TeamDetailInfo, WarningEvent, WaterPointDetailInfo } from '../../../src/net/emergencyService'
import { Refusal, takes, type Handlers } from '../../handler'
import { findPlace } from '../appEmergencyCommand/places'
import {
  dutyLog,
  platesOf,
  reports,
  runningWarning,
  turnOuts,
  warnings,
  type LogLine,
  type Warning,
} from '../appEmergencyCommand/records'
import { personOf } from '../appEmergencyCommand/roster'

/** With its day, so that warnings of one colour can be told apart. */
export const infoOf = ({ startTime, name }: Warning) => `${startTime.slice(5, 10)} ${name.slice(2)}`

/**
 * Needs no more than the leader's user id, so a turn-out and a report can both be named by it.
 */
export function teamNameOf({ userId }: { userId: number }) {
  const { name, teamType } = personOf(userId)
  return `${name}${teamType}`
}

/**
 * The condition is applied to reports and log lines alike, so it may rest only on the three ids
 * that both carry.
 */
const historyOf = (concerns: (line: Pick<LogLine, 'startId' | 'turnOutId' | 'pointId'>) => boolean) => ({
  details: reports.value.filter(concerns),
  msgInfos: dutyLog.value.filter(concerns).map(({ time, msg }) => `${time} ${msg}`),
})

export const historyServices: Handlers = {
  '/emg/waterpoint/getWaterPointAndProblemInfos': takes.get(({ params }): WaterPointDetailInfo => {
    const place = findPlace(params.oid)
    if (!place) throw new Refusal('风险点不存在')
    // Just the last warning in the list counts, whether or not it has ended; what happened here in
    // earlier ones is left out.
    const isHere = ({ startId, pointId }: Pick<LogLine, 'startId' | 'pointId'>) =>
      startId === warnings.value.at(-1)?.startId && pointId === place.oid
    const history = historyOf(isHere)
    const [first] = history.details
    // The latest crew sent here is the one that handles it. If none was sent, the team of the last
    // report stands in, and without reports the fields stay undefined.
    const crew = turnOuts.value.filter(isHere).at(-1) ?? history.details.at(-1)
    return {
      ...history,
      unit: place.unit,
      pointInfo: {
        taskName: place.name,
        type: place.type,
        district: place.district,
        reportTeam: first && teamNameOf(first),
        handleTeam: crew && teamNameOf(crew),
        captain: crew && personOf(crew.userId).name,
      },
    }
  }),

  '/emg/turnOutInfo/clickToGetTurnOutInfos': takes.get(({ params }): TeamDetailInfo => {
    // The parameter is converted first, as the comparison is strict and the recorded id is a
    // number.
    const crew = turnOuts.value.find(({ turnOutId }) => turnOutId === Number(params.turnOutId))
    if (!crew) throw new Refusal('出勤记录不存在')
    const { name, unit } = personOf(crew.userId)
    return {
      ...historyOf(({ turnOutId }) => turnOutId === crew.turnOutId),
      pointInfo: {
        teamName: teamNameOf(crew),
        captain: name,
        carName: platesOf(crew).join('、'),
        nowPosition: findPlace(crew.pointId)?.name,
        company: unit,
      },
    }
  }),

  '/emg/reserveStart/getReserveStartList': takes.get((): WarningEvent[] =>
    warnings.value.toReversed().map((warning) => {
      const { startId, startTime, endTime } = warning
      return { startId, startTime, endTime, info: infoOf(warning) }
    }),
  ),

  '/emg/changeGradeRecords/thatTimeReserveList': takes.get((): PlanRecord[] =>
    (runningWarning()?.steps ?? []).toReversed().map(({ time, changeType, msg, operator }) => ({
      msg,
      changeType,
      issueDate: time,
      operater: operator,
      details: `根据市气象台发布的信息，指挥中心决定${msg}，请各单位按预案落实。`,
    })),
  ),
}
