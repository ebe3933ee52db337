import type { DutyRoleInfo, ReportState, SiteReport, TeamType, TurnOutInfo } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'
import { isOut, pointlessTask } from '../home/dutyState'
import { findPoint, locateDutyPoints, pointWkt, type LocatedPoint } from '../map/dutyPoints'

export const emptyReport = () => ({
  state: '' as ReportState | '',
  /** A number from the buttons, a text when it was typed. */
  waterHeight: '' as number | string,
  waterLength: '',
  waterWidth: '',
  reason: [] as string[],
  handle: [] as string[],
  otherReason: '',
  otherHandle: '',
  traff: '',
  remark: '',
  /** Where a patrol on its roads has found the standing water. */
  addedPoint: undefined as ReportPlace | undefined,
})
export type ReportForm = ReturnType<typeof emptyReport>

/** What the report is about. */
export interface ReportPlace {
  /** False for a patrol that has to name the road. */
  hasTask: boolean
  taskName: string
  district: string
  unit: string
  locationWkt: string
  /** The user has named the road himself. */
  isNewRoad?: boolean
}
export const noPlace = (hasTask = true): ReportPlace => ({
  hasTask,
  taskName: '',
  district: '',
  unit: '',
  locationWkt: '',
})

export const usualStates: ReportState[] = ['有积水', '无积水', '已处理', '在路上']

/** What a report is begun for. */
export interface Task {
  /** Of the warning. */
  startId?: Id
  /** 0 without a point. By its name or its place a point is not known again: either may be corrected. */
  pointId?: Id
  name?: string
}

/** Nothing for who is not on duty. */
export function taskOf(startId: Id | undefined, info: TurnOutInfo, points: LocatedPoint[]): Task | undefined {
  if (!isOut(info)) return undefined
  const isPointless = info.type === '布防道路' || info.taskName === pointlessTask
  return { startId, pointId: isPointless ? 0 : findPoint(points, info.taskName, info)?.oid, name: info.taskName }
}

/** A leader's own points, for when the list of all cannot be read. */
export const ownPoints = ({ teamType, points = [] }: DutyRoleInfo): LocatedPoint[] =>
  locateDutyPoints(points.map((point) => ({ ...point, type: teamType === '大型组' ? '大型保障点' : '重点保障点' })))

const differ = (one?: Id, other?: Id) => one !== undefined && other !== undefined && String(one) !== String(other)

/** Whether it is another task. What is not known proves nothing. `moved` is the other point that the user has chosen. */
export const isElsewhere = (task: Task, now: Task, moved?: { from: Id; to: Id }) =>
  differ(task.startId, now.startId) ||
  (differ(task.pointId, now.pointId) && (!moved || differ(task.pointId, moved.from) || differ(moved.to, now.pointId)))

/** Where an id is missing the names may differ because one was corrected: only the user can tell. */
export const seemsElsewhere = (task: Task, now: Task) =>
  (task.pointId === undefined || now.pointId === undefined) && differ(task.name, now.name)

const isOnItsRoads = (role: TeamType, info: TurnOutInfo) =>
  role === '巡防组' && info.type === '布防道路' && info.turnOut !== '已到位'

/** A patrol on its roads tells of standing water only at a point that it has added there. */
export function statesFor(role: TeamType, info: TurnOutInfo, addedPoint?: ReportPlace): ReportState[] {
  if (isOnItsRoads(role, info)) return addedPoint ? ['有积水', '无积水', '在路上'] : ['无积水', '在路上']
  const states: ReportState[] = info.report === '有积水' ? ['有积水', '已处理'] : usualStates
  return role === '巡防组' ? [...states, '任务交办'] : states
}

export function placeFor({ teamType, points }: DutyRoleInfo, info: TurnOutInfo): ReportPlace {
  if (isOnItsRoads(teamType, info)) return noPlace(false)
  const own = teamType === '巡防组' ? undefined : points?.find(({ name }) => name === info.taskName)
  return {
    hasTask: true,
    taskName: info.taskName ?? '',
    district: own?.district ?? info.district ?? '',
    unit: own?.unit ?? info.unit ?? '',
    locationWkt: pointWkt(own ?? {}) || pointWkt(info),
  }
}

/** What the report is about in its present state: the task or the chosen road, or where a patrol has found water. */
export const placeOf = ({ state, addedPoint }: Pick<ReportForm, 'state' | 'addedPoint'>, chosen: ReportPlace) =>
  (state === '有积水' && !chosen.hasTask && addedPoint) || chosen

const joined = (chosen: string[], other: string) => [...chosen, other.trim()].filter(Boolean).join(',')

/** The first thing that is missing, in words for the user. */
export function reportFault(form: ReportForm, chosen: ReportPlace, photos: number): string | undefined {
  const place = placeOf(form, chosen)
  const isWet = form.state === '有积水'
  const checks: [boolean, string][] = [
    [!form.state, '请选择状态'],
    [!place.hasTask && !place.taskName && form.state !== '在路上', '请选择要上报的任务地点'],
    [isWet && !form.waterHeight, '请选择或输入水深'],
    [isWet && !form.waterLength, '请输入积水长度'],
    [isWet && !form.waterWidth, '请输入积水宽度'],
    [isWet && !joined(form.reason, form.otherReason), '请选择或输入积水原因'],
    [isWet && !joined(form.handle, form.otherHandle), '请选择或输入处理措施'],
    [(isWet || form.state === '在路上') && !form.traff, '请选择交通情况'],
    [photos < 1, '至少需要上传1张图片'],
  ]
  return checks.find(([fails]) => fails)?.[1]
}

/** `address` is where the user stands. */
export function siteReport(form: ReportForm, chosen: ReportPlace, address: string) {
  const { state, otherReason, otherHandle, addedPoint, ...fields } = form
  const place = placeOf({ state, addedPoint }, chosen)
  const isWet = state === '有积水'
  return {
    ...fields,
    state: state as ReportState,
    reason: joined(form.reason, isWet ? otherReason : ''),
    handle: joined(form.handle, isWet ? otherHandle : ''),
    ...(!place.hasTask && { roadName: place.taskName }),
    ...(state === '在路上' && { roadName: address }),
    ...(state === '无积水' &&
      place.isNewRoad &&
      ({ type: 'new', district: place.district, unit: place.unit } as const)),
    locationWkt: place.locationWkt,
  } satisfies Partial<SiteReport>
}
