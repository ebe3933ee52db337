/*
 * Refuses a hand-over or a dispatch and then marks its notice as refused. The two exported
 * functions build the request and the texts, and `refuse` runs the steps: first the refusal, then
 * the notice. A refusal that fails for another reason than a vanished request stops the work, so
 * the notice stays open for another try.
 */
import { accepted, emergencyService, type DispatchType, type EcMessage } from '@/net/emergencyService'
import { showFailure, type ServiceReply } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { takeStep } from '@/net/steps'
import { useSend, type SendOptions } from '@/net/useSend'
import { isRequestGone, noticeSave } from '../dutyRequests'
import { $ecDialog } from '../ecDialog'
import { say } from '../feedback'

/** Answers whether the notice now stands as refused. */
async function refuse(
  refusal: () => Promise<ServiceReply>,
  failed: SendOptions['failed'],
  noticeId?: Id,
  done?: () => void,
) {
  const give = () => accepted(refusal()).then(() => true)
  /** A refusal that was taken is gone, and giving it twice does no harm. */
  const find = () => give().catch((error) => isRequestGone(error) || Promise.reject(error))

  async function work() {
    const isTaken = await takeStep({ run: give, find }).catch((error) => {
      if (!isRequestGone(error)) throw error
      // Nobody waits for it. The notice would stand open for ever.
      showFailure(error)
      // Not thrown on, so the notice is still saved as refused, but `done` is skipped and no
      // success is told.
      return false
    })
    // Without a notice there is nothing to mark: the answer is false even when the refusal was
    // taken, and `done` is not called.
    if (noticeId === undefined || !(await noticeSave(noticeId, 2))) return false
    if (isTaken) done?.()
    return true
  }
  return (await useSend()(work, { failed }))?.result ?? false
}

export function refuseHandOver({ toMeetId, positionId }: EcMessage, noticeId?: Id) {
  const nobody = { persons: null, equidCount: null, carCount: null, mainCars: null, otherCars: null }
  const refusal = { toMeetId, result: '拒绝', pointId: positionId, ...nobody } as const
  return refuse(() => emergencyService.toHandleMeet(refusal), say('拒绝交接班失败'), noticeId)
}

/**
 * Unlike a refused hand-over, this one confirms its success in a dialog, once the notice is saved
 * too.
 */
export function refuseDispatch({ pointId, type }: EcMessage, noticeId?: Id) {
  const refusal = { result: '拒绝', pointId, type: type as DispatchType }
  const done = () => $ecDialog.success({ message: '拒绝成功', showCancelBtn: false })
  return refuse(() => emergencyService.toHandleDispatch(refusal), '拒绝任务调度失败', noticeId, done)
}
