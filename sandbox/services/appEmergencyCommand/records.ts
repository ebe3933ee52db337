import type { CrewFigures, ReportState, TeamType, TurnOutType } from '../../../src/net/emergencyService'
import { timeText } from '../../clock'
import { Refusal } from '../../handler'
import { remember } from '../../state'

/* What the emergency server keeps of warnings, past and present. All lists begin with the oldest. */

export const warningLevels = ['黄色', '橙色', '红色'] as const
export type WarningLevel = (typeof warningLevels)[number]

export interface Warning {
  startId: number
  level: WarningLevel
  /** "启动暴雨黄色预警" */
  name: string
  startTime: string
  /** The crews may stand down, but it still runs. */
  lifted: boolean
  endTime?: string
  /** What the command centre decided, step by step. */
  steps: { time: string; changeType: '启动' | '升级' | '降级' | '撤防' | '解除'; msg: string; operator: string }[]
}

export interface TurnOut extends Required<CrewFigures> {
  turnOutId: number
  startId: number
  userId: number
  teamType: TeamType
  turnOutType: TurnOutType
  /** 0: a patrol on its roads, or an extra turn-out that has no point yet. */
  pointId: number
  /** "无需出勤" once it has been handed over. */
  state: '已出勤未到位' | '已到位' | '已结束出勤' | '无需出勤'
  /** The main car has reached the point. */
  isNear: boolean
  /** What it reported last of the water there. */
  report: ReportState | ''
  /** The point that it left for a dispatch. */
  leftPointId?: number
  /** It was told to go back there, with a new turn-out. */
  mayReturn?: boolean
  members: number[]
  photoId?: string
  startTime: string
}

/** Its photos stand under its `id`, as "problemreport". */
export interface Report {
  id: string
  startId: number
  turnOutId: number
  userId: number
  pointId: number
  reportTime: string
  state: ReportState
  waterHeight: number | ''
  waterLength: number | ''
  waterWidth: number | ''
  reason: string
  handle: string
  traff: string
  roadName: string
  remark: string
}

/** What happened to a crew or at a point. `msg` holds no blanks: the app splits at them. */
export interface LogLine {
  startId: number
  turnOutId: number
  pointId: number
  time: string
  msg: string
}

export const warnings = remember<Warning[]>(() => [])
export const turnOuts = remember<TurnOut[]>(() => [])
export const reports = remember<Report[]>(() => [])
export const dutyLog = remember<LogLine[]>(() => [])

export const runningWarning = () => warnings.value.find(({ endTime }) => !endTime)

export function needWarning(): Warning {
  const warning = runningWarning()
  if (!warning) throw new Refusal('当前没有启动的预警')
  return warning
}

const isOut = ({ state }: TurnOut) => state === '已出勤未到位' || state === '已到位'

/** Those that are out in the running warning. */
export function crewsOut(): TurnOut[] {
  const startId = runningWarning()?.startId
  return turnOuts.value.filter((turnOut) => turnOut.startId === startId && isOut(turnOut))
}

/** A leader's last turn-out in the running warning, also one that is over. */
export function lastTurnOut(userId: number) {
  const startId = runningWarning()?.startId
  return turnOuts.value.filter((turnOut) => turnOut.startId === startId && turnOut.userId === userId).at(-1)
}

export const crewLedBy = (userId: number) => crewsOut().find((turnOut) => turnOut.userId === userId)
export const crewWithMember = (userId: number) => crewsOut().find(({ members }) => members.includes(userId))

export function needCrew(userId: number): TurnOut {
  needWarning()
  const crew = crewLedBy(userId)
  if (!crew) throw new Refusal('当前不在出勤状态')
  return crew
}

export const platesOf = ({ mainCars, otherCars }: CrewFigures) =>
  [mainCars, ...(otherCars ?? '').split(',')].filter((plate): plate is string => Boolean(plate))

export const figuresOf = ({ persons, equidCount, carCount, mainCars, otherCars, videoNo }: TurnOut) => ({
  persons,
  equidCount,
  carCount,
  mainCars,
  otherCars,
  videoNo,
})

const waterStates: string[] = ['有积水', '无积水', '已处理']

/** The reports of a warning that tell of the water at a point. */
export const waterReports = (pointId: number, startId = runningWarning()?.startId) =>
  reports.value.filter(
    (report) => report.startId === startId && report.pointId === pointId && waterStates.includes(report.state),
  )

/** As the map colours it: by the last word on the water there, or else by the crew that goes there. */
export function pointState(pointId: number): string {
  const crew = crewsOut().find((turnOut) => turnOut.pointId === pointId)
  return waterReports(pointId).at(-1)?.state ?? (crew ? (crew.state === '已到位' ? '已到位' : '在路上') : '未出勤')
}

export function log({ startId, turnOutId, pointId }: TurnOut, msg: string, time = timeText()) {
  dutyLog.value.push({ startId, turnOutId, pointId, time, msg: msg.replace(/\s+/g, '') })
}
