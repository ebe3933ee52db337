import { accepted, emergencyService, acceptedData, type Tactics, type TurnOutInfo } from '@/net/emergencyService'
import { RequestFailure, type RequestOptions } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { changed, takeStep } from '@/net/steps'
import { userStore } from '@/session/userStore'
import { orSay, say } from './feedback'
import { locateDutyPoints, type LocatedPoint } from './map/dutyPoints'
import type { NoticeQuery } from './turnOut/turnOutQuery'

/* What several screens ask. Unless it says otherwise, each tells the user of a failure and then answers nothing. */

export const queryReserveStart = () =>
  acceptedData(emergencyService.queryReserveStart()).catch(orSay('获取预警启动信息失败'))

export const toGetTurnOutInfo = () =>
  acceptedData(emergencyService.toGetTurnOutInfo()).catch(orSay('获取用户当前信息失败'))

/**
 * `find` for a step that changes the crew's duty, to be asked for ahead of the step unless it is known how that was
 * before. Nothing where there can be no proof: then nobody has to wait for one.
 */
export async function dutyChange(isSo: (info: TurnOutInfo) => boolean, known?: TurnOutInfo) {
  const read = () => accepted(emergencyService.toGetTurnOutInfo())
  const before = known ?? (await read().catch(() => undefined))
  return before && !isSo(before) ? changed(before, read, isSo) : undefined
}

export const getBeforeTurnOut = (options?: RequestOptions) =>
  acceptedData(emergencyService.getBeforeTurnOut(undefined, options)).then(
    (info) => ({ ...info, teamType: info.teamType ?? '' }),
    say('获取出勤角色信息失败'),
  )

export const getDutyPoints = () =>
  accepted(emergencyService.getAllDefenceAndWaterPoint()).then(
    (points) => locateDutyPoints(points ?? []),
    say('获取所有布防点与历史风险点失败'),
  )

/** The id of a risk point that somebody has added. Nobody picks the same place twice. */
export async function findAddedPoint({ name, x, y }: { name: string; x: number; y: number }) {
  const points = locateDutyPoints((await accepted(emergencyService.getAllDefenceAndWaterPoint())) ?? [])
  const isIt = (point: LocatedPoint) => point.name === name.trim() && point.x === x && point.y === y
  return points.find(isIt)?.oid
}

/**
 * The report on a point that bears one of these photos. Nothing else tells it from a colleague's, or from one of the
 * same words an hour ago.
 */
export async function findReport(point: { oid: Id; layerName: string }, photoIds: string[], since: string) {
  const { details } = (await emergencyService.getWaterPointAndProblemInfos(point)) ?? {}
  for (const report of details?.filter(({ reportTime }) => reportTime >= since) ?? []) {
    const owner = { bizId: report.id, bizType: 'problemreport' }
    const photos = await emergencyService.getEmerUploadFilesByBizId(owner)
    if (photos?.some(({ id }) => photoIds.includes(String(id)))) return report
  }
  return undefined
}

export const getAllBelongCar = (options?: RequestOptions) =>
  accepted(emergencyService.getAllBelongCar(undefined, options)).then((cars) => cars ?? [], say('获取车辆列表失败'))

const noticeFailed = orSay('修改通知消息状态失败')

/** Marks a notice as accepted (1) or refused (2). Answers whether it was. */
export const noticeSave = (id: Id, infoState: 1 | 2 = 1) =>
  emergencyService.noticeSave({ id, state: 1, infoState }).then(() => true, noticeFailed)

/**
 * Marks the notice that a screen was opened for, if there is one. Answers whether the screen may go on, which waits for
 * this: without an answer it is done again.
 */
export async function closeNotice({ isNeedToSaveNotice, noticeId: id, infoState = 1 }: NoticeQuery) {
  if (!isNeedToSaveNotice || id === undefined) return true
  const mark = () => emergencyService.noticeSave({ id, state: 1, infoState }).then(() => true)
  return Boolean(await takeStep({ run: mark, find: mark }).catch(noticeFailed))
}

/**
 * Whether a hand-over or a dispatch was refused an answer because nobody waits for it: it was withdrawn, or answered
 * already. Only the server's words tell.
 */
export const isRequestGone = (error: unknown) =>
  error instanceof RequestFailure &&
  /(申请|请求|调度)(记录|信息)?(不存在|已(取消|撤回|撤销|处理|失效|过期))/.test(error.reply?.msg ?? '')

/** The first route between two position texts, if there is one. Rejects when the service fails. */
export async function getDrivingRoute(startPoint: string, endPoint: string, tactics: Tactics) {
  const answer = await emergencyService.getBaiduDrivingInfo({ startPoint, endPoint, tactics })
  if (answer?.status !== 0) throw new RequestFailure('')
  return answer.result?.routes?.[0]
}

/** The rights below 应急调度 in the user's menu. */
export const hasEmergencyRight = (right: 'ecAddWaterPoint' | 'ecSelectMember' | 'ecIsCaptain') =>
  userStore
    .getUserMenus()
    .some(({ text, childMenus }) => text === '应急调度' && childMenus?.some(({ funUrl }) => funUrl === right))
