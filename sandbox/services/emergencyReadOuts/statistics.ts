/*
 * Works out the figures of the emergency command: crews and equipment sent out, points under
 * water, and the alarms of each point. A request first chooses warnings by id and days; crews and
 * floods are then derived from those. A flood is all the standing water at one point in one
 * warning, so a point that was wet in two warnings counts twice. Nothing is cached or changed, and
 * whatever has no end yet is measured up to the present.
 */
import dayjs from 'dayjs'
import { sumOf } from '../../../src/components/figures'
import type { PowerStatistics, ReservePush, WaterlogRecord, WaterOutInfo } from '../../../src/net/emergencyService'
import { timeText } from '../../clock'
import { takes, type Call, type Handlers } from '../../handler'
import { places, type DutyPlace } from '../appEmergencyCommand/places'
import { turnOuts, warnings, waterReports, type TurnOut, type Warning } from '../appEmergencyCommand/records'
import { leaders } from '../appEmergencyCommand/roster'
import { teamNameOf } from './histories'

/** What a filter leaves open lets all through. */
const warningsIn = ({ startId, startDate, endDate }: Call['params']) =>
  warnings.value.filter((warning) => {
    // Days are compared as texts, both limits included. An empty limit is replaced by the
    // warning's own day, which always passes.
    const day = warning.startTime.slice(0, 10)
    return (!startId || warning.startId === Number(startId)) && day >= (startDate || day) && day <= (endDate || day)
  })

/** A crew that was handed over counts once, under its new leader. */
const crewsIn = (chosen: Warning[]) =>
  turnOuts.value.filter(({ startId, state }) => state !== '无需出勤' && chosen.some((one) => one.startId === startId))

/**
 * The three counts cover just the named team types, while the sums run over all the crews given.
 */
function strengthOf(crews: TurnOut[]): Required<PowerStatistics> {
  const count = (type: string) => crews.filter(({ teamType }) => teamType === type).length
  const sum = (figure: 'persons' | 'carCount' | 'equidCount') => sumOf(crews.map((crew) => crew[figure]))
  return {
    ...{ biaozhun: count('标准组'), xunfang: count('巡防组'), daxing: count('大型组') },
    ...{ persons: sum('persons'), carCount: sum('carCount'), equidCount: sum('equidCount') },
  }
}

/** The standing water at a point in one warning, if there was any. */
function floodAt(place: DutyPlace, warning: Warning) {
  // Reported wet at 08:00 and 08:30 and dry at 09:10, the flood starts at 08:00 and ends at 09:10.
  // If the last report is wet there is no end, even when a dry one lies between.
  const told = waterReports(place.oid, warning.startId)
  const wet = told.filter(({ state }) => state === '有积水')
  // Undefined where nothing was reported, but then wet[0] is undefined as well and the expression
  // stops before last.state is read.
  const last = told.at(-1)!
  return (
    wet[0] && { place, warning, first: wet[0], wet, endTime: last.state === '有积水' ? undefined : last.reportTime }
  )
}
type Flood = NonNullable<ReturnType<typeof floodAt>>

/**
 * Warnings without water here give an empty list, which flatMap drops.
 */
const floodsAt = (place: DutyPlace, chosen: Warning[]) => chosen.flatMap((warning) => floodAt(place, warning) ?? [])
const floodsIn = (chosen: Warning[]) => places.value.flatMap((place) => floodsAt(place, chosen))

function alarmOf({ place, warning, first, wet, endTime }: Flood): WaterlogRecord {
  // The first two crews at the point in this warning; one that did not need to turn out has been
  // left out by crewsIn.
  const [crew, support] = crewsIn([warning]).filter(({ pointId }) => pointId === place.oid)
  // Without an end the water lasts until the warning ended, or until now if that still runs. The
  // difference is cut to whole minutes.
  const minutes = dayjs(endTime ?? warning.endTime ?? timeText()).diff(first.reportTime, 'minute')
  return {
    ...{ name: place.name, unit: place.unit, district: place.district },
    ...{ reserveTime: warning.startTime, reserveLevel: warning.level, waterStartTime: first.reportTime },
    ...{ reason: first.reason, handle: first.handle, reportId: first.id },
    waterHeight: `${Math.max(...wet.map(({ waterHeight }) => Number(waterHeight)))}cm`,
    waterTime: `${minutes}分钟`,
    team1: crew && teamNameOf(crew),
    team2: support && teamNameOf(support),
    requestTime: (support ?? crew)?.startTime,
  }
}

/**
 * The prefixes of the reply's fields: bz gives bzTotal, bzInPlace and bzDispose.
 */
const groups = { bz: '标准组', dx: '大型组', xf: '巡防组' }

export const statisticsServices: Handlers = {
  '/emg/submittedInfo/getPowerStatistics': takes.get(({ params }) => strengthOf(crewsIn(warningsIn(params)))),

  '/emg/submittedInfo/queryWaterOutInfo': takes.get(({ params }): WaterOutInfo => {
    const points = (isOver: boolean) =>
      floodsIn(warningsIn(params))
        .filter(({ endTime }) => Boolean(endTime) === isOver)
        .map(({ place }) => ({ name: place.name, pointId: place.oid }))
    return { isHandle: points(true), notHandle: points(false) }
  }),

  // `times` is the least number of alarms.
  '/emg/waterPointStatic2/getWaterpointsList': takes.get(({ params }) => {
    // The districts arrive as a JSON list in one text; a missing or empty one means all districts.
    const districts: string[] = JSON.parse(params.districts || '[]')
    // One list of alarms per point, the last warning first. The minimum is at least 1, so points
    // without any alarm are left out.
    return places.value
      .filter(({ district }) => !districts.length || districts.includes(district))
      .map((place) => floodsAt(place, warningsIn(params)).reverse().map(alarmOf))
      .filter(({ length }) => length >= (Number(params.times) || 1))
  }),

  '/emg/reservePush/searchReservePush': takes.get(({ params }): ReservePush => {
    // Without an id warningsIn would let every warning through, so no id gives an empty answer
    // instead.
    const chosen = params.startId ? warningsIn(params) : []
    if (!chosen.length) return {}
    const [crews, floods] = [crewsIn(chosen), floodsIn(chosen)]
    // Total counts the leaders on the roster, whether they went out or not; the other two count
    // just the crews of the chosen warning.
    const counts = Object.entries(groups).flatMap(([prefix, type]) => {
      const own = crews.filter(({ teamType }) => teamType === type)
      return [
        [`${prefix}Total`, leaders.filter(({ teamType }) => teamType === type).length],
        [`${prefix}InPlace`, own.filter(({ isNear }) => isNear).length],
        [`${prefix}Dispose`, own.filter(({ report }) => report === '有积水').length],
      ]
    })
    const { persons, carCount, equidCount } = strengthOf(crews)
    const told = floods.map(({ place, endTime }) => `${place.name}（${endTime ? '已处理' : '正在处理'}）`)
    return {
      ...Object.fromEntries(counts),
      id: Number(params.startId),
      powerInfo: `共出动应急队伍${crews.length}支、抢险人员${persons}人、抢险车辆${carCount}台、抽水设备${equidCount}台。`,
      waterInfo: told.length ? `共发现积水${told.length}处：${told.join('、')}。` : '',
    }
  }),
}
