import { cleanTaskStore } from './cleanTaskStore'
import { patrolTaskStore } from './patrolTaskStore'
import { cleanTaskService } from '@/net/cleanTaskService'
import { patrolService } from '@/net/patrolService'
import { isSessionEnd, RequestFailure, showFailure } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { takeStep } from '@/net/steps'

/** A record that was submitted: its kind, such as "井盖维修", and its id. */
interface SubmittedRecord {
  bizType: string
  bizId: Id
}

interface UplinePipe {
  cuuid: string
  usid: string
  d_s: string
  length: number | string
  wkt: string
  sort: string
}

/** Tells the user when a link fails. The promise still rejects, but raises no error when it is left alone. */
function orTell<T>(linking: Promise<T>, message: string): Promise<T> {
  linking.catch((error: unknown) => {
    if (isSessionEnd(error)) return
    showFailure(message)
    if (error instanceof RequestFailure) error.shown = true
  })
  return linking
}

async function countsTowards(patrolId: Id, { bizType, bizId }: SubmittedRecord) {
  const groups = (await patrolService.getOwnRun(patrolId))?.inspectionPerformance?.lstInspectionPerformance
  const records = groups?.find(({ key }) => key === bizType)?.value
  return records?.some((one) => String(one.bizId) === String(bizId)) || undefined
}

/**
 * Counts what a user submits towards the patrol or the cleaning task that runs; without one, nothing happens.
 * Call it behind the step that stores the record, in the same work, so that a lost answer does not keep the record from
 * counting. Go on without waiting: the record stays stored even if the link fails.
 */
export const taskLink = {
  connectPatrolTask({ bizType, bizId }: SubmittedRecord): Promise<unknown> {
    const patrol = patrolTaskStore.getStartPatrolTaskDetail()
    if (!patrol) return Promise.resolve()
    return orTell(
      takeStep<unknown>({
        run: () => patrolService.patrolConnectOtherModule({ bizType, bizId, patrolAreaTaskDetailId: patrol.id }),
        find: () => countsTowards(patrol.id, { bizType, bizId }),
      }),
      `${bizType}关联巡查任务失败，请稍后再试`,
    )
  },

  connectCleanTask({ bizType, bizId }: SubmittedRecord): Promise<unknown> {
    const task = cleanTaskStore.getStartCleanTaskDetail()
    if (!task) return Promise.resolve()
    return orTell(
      cleanTaskService.cleanTaskRelaSave({ bizType, bizId, id: task.id }),
      `${bizType}关联清疏任务失败，请稍后再试`,
    )
  },

  /** Counts the pipes upstream of a reported well as inspected. */
  reportCountUpLine(id: Id, pipes: UplinePipe[], reportType: string): Promise<unknown> {
    const uplineList = pipes.map(({ cuuid, usid, d_s, length, wkt, sort }) => ({
      cuuid,
      usid,
      type: '管道类型' as const,
      pipeSize: d_s,
      length,
      lineWkt: wkt,
      reportType,
      sort,
    }))
    return orTell(patrolService.reportCountUpLine({ id, reportType, uplineList }), '上游管线计入巡检设施量失败')
  },
}
