/*
 * Takes a crew through its turn-out, from the choice of a point to standing down. A request
 * becomes a checked record in `recordOf`, which `turnOut` then stores, closing the turn-out that
 * the leader is still on. The state lives in the shared turn-outs and is changed in place;
 * `infoOf` and `teamOf` read it back for one person and for the team lists. People come from the
 * roster, so an account that is not on it has no team and no duty.
 */
import type {
  DutyRoleInfo,
  ReserveStartInfo,
  TeamMemberEntry,
  TeamType,
  TurnOutInfo,
  TurnOutTeam,
} from '../../../src/net/emergencyService'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { storedFiles } from '../common/files'
import { addTurnOut } from './crews'
import { equipmentOf } from './fleet'
import { findPlace, placesOf } from './places'
import {
  crewLedBy,
  crewWithMember,
  lastTurnOut,
  log,
  needCrew,
  needWarning,
  platesOf,
  runningWarning,
  type TurnOut,
} from './records'
import { asPerson, leaders, roster, type Person } from './roster'

/**
 * Takes anything, so a crew that may be undefined can be passed as it is.
 */
const yesOrNo = (holds: unknown) => (holds ? 'yes' : 'no')

/**
 * The entry for the empty team is needed: people without a duty ask for their role as well.
 */
const minimums: Record<TeamType, Pick<Required<DutyRoleInfo>, 'personnelCount' | 'carCount' | 'equipCount'>> = {
  标准组: { personnelCount: 4, carCount: 1, equipCount: 1 },
  大型组: { personnelCount: 8, carCount: 2, equipCount: 2 },
  巡防组: { personnelCount: 2, carCount: 1, equipCount: 0 },
  '': { personnelCount: 0, carCount: 0, equipCount: 0 },
}

/**
 * Large teams may choose among all points of their type, standard teams only among those of their
 * own branch. Patrols and the office get none.
 */
function pointsFor({ teamType, unit }: Person) {
  if (teamType === '大型组') return placesOf('大型保障点')
  return teamType === '标准组' ? placesOf('重点保障点').filter((place) => place.unit === unit) : []
}

/**
 * A `pointId` of 0 matches no place, and so falls through to the general names.
 */
const taskNameOf = (crew: TurnOut) =>
  findPlace(crew.pointId)?.name ?? (crew.teamType === '巡防组' ? '道路巡防' : '默认点')

function infoOf({ userId, teamType }: Person): TurnOutInfo {
  const name = runningWarning()?.name
  // The crew that somebody rides with comes before one that he leads. `lastTurnOut` also finds a
  // turn-out that is over, so a leader who has stood down still sees that state.
  const crew = crewWithMember(userId) ?? lastTurnOut(userId)
  // Only a team leader in a running warning still has to turn out; for all others there is nothing
  // to do.
  if (!crew) return { turnOut: name && teamType ? '未出勤' : '无需出勤', name }
  const { state, report, videoNo, mainCars, otherCars } = crew
  const place = findPlace(crew.pointId)
  // `toReportArrival` is 1 only while the car is near the point and the crew's state does not yet
  // say that it has arrived.
  return {
    ...{ turnOut: state, name, report, videoNo, mainCars, otherCars, taskName: taskNameOf(crew) },
    ...{ x: place?.x, y: place?.y, district: place?.district, unit: place?.unit },
    type: place?.type ?? (crew.teamType === '巡防组' ? '布防道路' : ''),
    toReportArrival: Number(crew.isNear && state === '已出勤未到位'),
    isNewWaterPoint: yesOrNo(place?.type === '新增风险点'),
  }
}

/**
 * Reads a JSON list of ids; a missing or empty text gives an empty list. A member who is out
 * already passes only if his leader is among `leaderIds`. When 2102 takes over from 2101, both ids
 * are given, so a member riding with 2101 is accepted, but one riding with 2107 is refused.
 */
function membersOf(text: string | undefined, ...leaderIds: (number | undefined)[]): number[] {
  const ids = (JSON.parse(text || '[]') as unknown[]).map(Number)
  for (const id of ids) {
    const member = roster.find(({ userId, isMember }) => isMember && userId === id)
    if (!member) throw new Refusal('组员不存在')
    const crew = crewWithMember(id)
    if (crew && !leaderIds.includes(crew.userId)) throw new Refusal(`${member.name}已随其他队伍出勤`)
  }
  return ids
}

/** What a turn-out's record says, checked. `before` is the leader whose cars, camera and members may be taken over. */
export function recordOf({ user, params }: Call, before?: number) {
  const { userId, teamType } = asPerson(user)
  if (!teamType) throw new Refusal('您没有出勤任务')
  const pointId = Number(params.pointId || 0)
  // 0 stands for no point and is let through; whether one is required is for the caller to decide.
  if (pointId && !findPlace(pointId)) throw new Refusal('布防点不存在')
  const photoId = params.uploadFileId as string | undefined
  if (photoId && !storedFiles.value.some(({ id }) => id === photoId)) throw new Refusal('出勤照片不存在')
  // `needWarning` throws when no warning runs, so a record belongs to the running one. The team
  // named in the request goes before that of the roster.
  return {
    ...{ startId: needWarning().startId, userId, pointId, photoId },
    ...equipmentOf(params, userId, before),
    teamType: (params.teamType || teamType) as TeamType,
    turnOutType: params.turnOutType as TurnOut['turnOutType'],
    persons: Number(params.persons),
    carCount: Number(params.carCount),
    equidCount: Number(params.equidCount),
    members: membersOf(params.freeTeamUserIds, userId, before),
  }
}

/** Begins a turn-out, and ends the one that its leader is on. */
export function turnOut(record: ReturnType<typeof recordOf> & Partial<TurnOut>) {
  // The earlier turn-out must be closed before the new one is added: `crewLedBy` returns the first
  // match, so an open older one would hide the new.
  const earlier = crewLedBy(record.userId)
  if (earlier) earlier.state = '已结束出勤'
  const photo = storedFiles.value.find(({ id }) => id === record.photoId)
  // Members stay with their leader unless he names others.
  const crew = addTurnOut({ ...record, members: record.members.length ? record.members : (earlier?.members ?? []) })
  // The photo is tied by the turn-out's id, which exists only after `addTurnOut`.
  if (photo) photo.bizId = String(crew.turnOutId)
}

function teamOf({ userId, name }: Person): TurnOutTeam {
  // Only a crew that is out counts, so a leader who has stood down is listed like one who never
  // went.
  const crew = crewLedBy(userId)
  if (!crew) return { teamName: name, state: '未出勤' }
  const turnOutInfo = platesOf(crew).map((car) => ({ car }))
  return { teamName: name, state: crew.state, pointName: taskNameOf(crew), turnOutInfo, turnOutId: crew.turnOutId }
}

/** Another leader has put him on a list that is not sent yet. */
const promised = 2165

export const turnOutServices: Handlers = {
  '/emg/reserveStart/queryReserveStart': takes.form(({ user }): ReserveStartInfo => {
    const warning = runningWarning()
    if (!warning) return { reserve: 'no' }
    const { name, startId, startTime, lifted } = warning
    const isAffiliate = yesOrNo(crewWithMember(Number(user.id)))
    return { reserve: 'yes', name, startId, startTime, isRevocation: yesOrNo(lifted), isAffiliate }
  }),

  '/emg/turnOutInfo/getBeforeTurnOut': takes.form(({ user }): DutyRoleInfo => {
    const person = asPerson(user)
    return { teamType: person.teamType, points: pointsFor(person), ...minimums[person.teamType] }
  }),
  '/emg/turnOutInfo/toGetTurnOutInfo': takes.form(({ user }) => infoOf(asPerson(user))),
  '/emg/toMeet/toSureUploadPicture': takes.form(({ user }) => ({
    upload: yesOrNo(asPerson(user).teamType === '大型组'),
  })),

  '/emg/turnOutInfo/toTurnOut': takes.form((call) => {
    const record = recordOf(call)
    const earlier = crewLedBy(record.userId)
    const isExtra = record.turnOutType === 'extra'
    // A second turn-out needs leave to return or must be an extra one; `turnOut` then closes the
    // first.
    if (earlier && !earlier.mayReturn && !isExtra) throw new Refusal('您已出勤，请勿重复出勤')
    // Patrols have roads in place of a point, and an extra turn-out may get its point later.
    if (!record.pointId && !isExtra && record.teamType !== '巡防组') throw new Refusal('请选择布防点')
    // A large team owes the photo only when it first goes out, not when it changes over from a
    // turn-out that is still open.
    if (record.teamType === '大型组' && !record.photoId && !earlier && !isExtra) throw new Refusal('请上传出勤照片')
    turnOut(record)
  }),

  '/emg/turnOutInfo/updateDistanceState': takes.form(({ user, params }) => {
    // Only the form is checked, fourteen digits; the time itself is not kept.
    if (!/^\d{14}$/.test(params.predictTime)) throw new Refusal('预计到达时间格式不正确')
    return crewLedBy(Number(user.id))?.isNear ?? false
  }),

  '/emg/turnOutInfo/endTurnOut': takes.form(({ user }) => {
    const { userId, name, teamType } = asPerson(user)
    const bound = crewWithMember(userId)
    // Leaving another's crew comes first, because a plain member has no team and is done at the
    // return below.
    if (bound) bound.members = bound.members.filter((id) => id !== userId)
    const startId = runningWarning()?.startId
    if (!startId || !teamType) return
    // Who never turned out is done as well.
    const crew = lastTurnOut(userId) ?? addTurnOut({ startId, userId, persons: 0, equidCount: 0, carCount: 0 })
    // `lastTurnOut` also returns closed turn-outs, so a second request ends here and does not add
    // another.
    if (crew.state === '已结束出勤') throw new Refusal('您已撤防，无需重复操作')
    // Only a crew that stands at its point is held back by the water it last reported.
    if (crew.report === '有积水' && crew.state === '已到位') throw new Refusal('任务点仍有积水，不能撤防')
    crew.state = '已结束出勤'
    log(crew, `${name}已撤防`)
  }),

  '/emg/turnOutAffiliate/getFreeTeam': takes.form(({ user }): TeamMemberEntry[] =>
    roster
      .filter(({ isMember, unit }) => isMember && unit === asPerson(user).unit)
      .map(({ userId, name }) => {
        const crew = crewWithMember(userId)
        const state = crew ? '出勤中' : userId === promised ? '待出勤' : '空闲中'
        // `beChosen` is 1 only for members of the crew that the asking user leads, not for those
        // out with others.
        return { userId, name, state, beChosen: Number(crew?.userId === Number(user.id)) }
      }),
  ),
  '/emg/turnOutAffiliate/turnOutBindingFreeTeam': takes.form(({ user, params }) => {
    const crew = needCrew(Number(user.id))
    const released = membersOf(params.relieveUserId, crew.userId)
    // The set keeps a member who is named twice from being listed twice. Both lists are checked
    // before the crew changes, and an id in both is released.
    const members = new Set([...crew.members, ...membersOf(params.userIds, crew.userId)])
    crew.members = [...members].filter((id) => !released.includes(id))
  }),

  '/emg/turnOutInfo/getTurnOutTeams': takes.get(({ params }) => {
    const listed = leaders.filter(({ teamType }) => teamType === params.teamType)
    // Large teams come as one flat list. The others are grouped by branch, in the order in which
    // the branches first appear on the roster.
    if (params.teamType === '大型组') return { details: listed.map(teamOf) }
    const companies = [...new Set(listed.map(({ unit }) => unit))]
    const capInfos = (company: string) => listed.filter(({ unit }) => unit === company).map(teamOf)
    return { details: companies.map((company) => ({ company, capInfos: capInfos(company) })) }
  }),
}
