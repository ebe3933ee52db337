import type { DrivingRoute, DutyRoleInfo, Tactics, TeamType, TurnOutRecord } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'
import type { NavigationRoute } from '../map/drawRoutes'
import type { StampedPhoto } from '../photos/photoSet'
import { platesOf, type TurnOutQuery } from './turnOutQuery'

export const emptyForm = () => ({
  pointId: '' as Id,
  peopleNum: 0 as number | '',
  carNum: 0 as number | '',
  deviceNum: 0 as number | '',
  mainCar: '',
  secondaryCar: [] as string[],
  deviceCode: '',
  videoNo: '',
  imgList: [] as StampedPhoto[],
})
export type TurnOutForm = ReturnType<typeof emptyForm>

/** The least that the role allows, or what the crew of a hand-over, dispatch or return has with it. */
export const startingForm = (role: DutyRoleInfo, query: TurnOutQuery): TurnOutForm => ({
  ...emptyForm(),
  pointId: query.origin === 'extraTurnout' ? 0 : (query.pointId ?? ''),
  peopleNum: query.persons ?? role.personnelCount ?? 0,
  carNum: query.carCount ?? role.carCount ?? 0,
  deviceNum: query.equidCount ?? role.equipCount ?? 0,
  mainCar: query.mainCars ?? '',
  secondaryCar: platesOf(query.otherCars),
  videoNo: query.videoNo ?? '',
})

/** A patrol has no place to choose, unless it takes over another kind of crew. */
export const isInline = (role: TeamType, { origin, teamType }: TurnOutQuery) =>
  role === '巡防组' && (origin !== 'dutyHandover' || teamType === '巡防组')

/** Whether the form opens by itself; `forced` where the request has fixed the place, so that no other can be chosen. */
export function firstDrawer(role: TeamType, query: TurnOutQuery): 'forced' | 'open' | undefined {
  if (!query.origin || isInline(role, query)) return undefined
  if (query.origin === 'extraTurnout') return 'open'
  if (query.origin !== 'dutyHandover') return 'forced'
  return Number(query.pointId) && query.teamType !== '巡防组' ? 'forced' : undefined
}

export const mayNeedPhoto = (role: TeamType, { origin }: TurnOutQuery) =>
  role === '大型组' && (!origin || origin === 'dutyHandover')

/** Who takes over a crew takes over its kind. */
export const teamTypeOf = (role: TeamType, query: TurnOutQuery) =>
  (query.origin === 'dutyHandover' && query.teamType) || role

export const turnOutRecord = (
  form: TurnOutForm,
  role: TeamType,
  query: TurnOutQuery,
  chosen: { videoNo: string; members?: Id[] },
): TurnOutRecord => ({
  teamType: teamTypeOf(role, query),
  pointId: form.pointId,
  persons: Number(form.peopleNum),
  equidCount: Number(form.deviceNum),
  carCount: Number(form.carNum),
  videoNo: chosen.videoNo,
  mainCars: form.mainCar,
  otherCars: form.secondaryCar.join(','),
  turnOutType: query.type ?? 'normal',
  freeTeamUserIds: JSON.stringify(chosen.members ?? []),
  ...(query.origin === 'dutyHandover' && { toMeetId: query.toMeetId, result: query.result }),
})

export const durationText = (seconds: number) => `${Math.floor(seconds / 60)}m${Math.floor(seconds % 60)}s`

export const planNames: [Tactics, string][] = [
  [0, '常规路线'],
  [2, '躲避拥堵'],
  [3, '距离较短'],
]

export const routePlan = (tactics: Tactics, name: string, route: DrivingRoute): NavigationRoute => ({
  name,
  tactics,
  distance: String(Math.trunc(route.distance / 1000)),
  duration: durationText(route.duration),
  durationSeconds: route.duration,
  steps: route.steps ?? [],
  selected: tactics === 0,
})
