import type { DutyRoleInfo, ReportState, SiteReport, TeamType, TurnOutInfo } from '@/net/emergencyService'
import { isOut } from '../home/dutyState'
import { pointWkt, positionText } from '../map/dutyPoints'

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

/** Tells a crew's task from the next: by its point, which may be renamed, or by its name where there is none. */
export const taskOf = (info: TurnOutInfo) =>
  (info.type === '布防道路' ? undefined : positionText(info)) ?? info.taskName ?? ''

/** Whether the crew was sent elsewhere since it had that task. `moved` is what it did to the task's point itself. */
export function isElsewhere(task: string | undefined, info: TurnOutInfo, moved?: { from?: string; to?: string }) {
  const now = taskOf(info)
  return isOut(info) && task !== undefined && task !== now && !(task === moved?.from && now === moved.to)
}

const isOnItsRoads = (role: TeamType, info: TurnOutInfo) =>
  role === '巡防组' && info.type === '布防道路' && info.turnOut !== '已到位'

/** A patrol that has just added a risk point reports the water there, also where the server left it on its roads. */
export function statesFor(role: TeamType, info: TurnOutInfo, chosen: ReportForm['state'] = ''): ReportState[] {
  if (isOnItsRoads(role, info)) return chosen === '有积水' ? ['有积水', '无积水', '在路上'] : ['无积水', '在路上']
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

const joined = (chosen: string[], other: string) => [...chosen, other.trim()].filter(Boolean).join(',')

/** The first thing that is missing, in words for the user. */
export function reportFault(form: ReportForm, place: ReportPlace, photos: number): string | undefined {
  const isWet = form.state === '有积水'
  const checks: [boolean, string][] = [
    [!form.state, '请选择状态'],
    [!place.hasTask && !place.taskName && form.state === '无积水', '请选择要上报的任务地点'],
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
export function siteReport(form: ReportForm, place: ReportPlace, address: string) {
  const { state, otherReason, otherHandle, ...fields } = form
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
