import { accepted, emergencyService, type DispatchType, type EcMessage } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'
import { useSend } from '@/net/useSend'
import { noticeSave } from '../dutyRequests'
import { $ecDialog } from '../ecDialog'
import { say } from '../feedback'

/* Both answer whether the notice now stands as refused. */

export async function refuseHandOver({ toMeetId, positionId }: EcMessage, noticeId?: Id) {
  const nobody = { persons: null, equidCount: null, carCount: null, mainCars: null, otherCars: null }
  const refusal = { toMeetId, result: '拒绝', pointId: positionId, ...nobody } as const
  const sent = await useSend()(() => accepted(emergencyService.toHandleMeet(refusal)), {
    failed: say('拒绝交接班失败'),
  })
  return Boolean(sent && noticeId !== undefined && (await noticeSave(noticeId, 2)))
}

export async function refuseDispatch({ pointId, type }: EcMessage, noticeId?: Id) {
  const refusal = { result: '拒绝', pointId, type: type as DispatchType }
  const sent = await useSend()(() => accepted(emergencyService.toHandleDispatch(refusal)), '拒绝任务调度失败')
  if (!sent || noticeId === undefined || !(await noticeSave(noticeId, 2))) return false
  $ecDialog.success({ message: '拒绝成功', showCancelBtn: false })
  return true
}
