import { cleanTaskService } from '@/net/cleanTaskService'
import { outdated, readNow } from '@/net/presentRecord'
import { isRefusal } from '@/net/requestFailure'
import { cleanTaskStore, type CleanTaskDetail } from '@/session/cleanTaskStore'
import { hasEnded } from './cleanSubjectDict'

/**
 * A whole team works on a task, and any of them may have ended it. An answer that says nothing ends none, nor does a
 * server that won't tell: it still judges what is sent next. Where it won't, this answers nothing.
 */
export async function isOver({ id }: CleanTaskDetail) {
  try {
    const { status } = await readNow(async () => (await cleanTaskService.getCleanTaskDetail({ id })) ?? {})
    return hasEnded(status)
  } catch (error) {
    if (isRefusal(error)) return undefined
    throw error
  }
}

/**
 * Before something is reported of the running task. One that is over no longer runs here either. Answers whether the
 * server tells of it.
 */
export async function mustBeRunning(task: CleanTaskDetail) {
  const over = await isOver(task)
  if (!over) return over !== undefined
  cleanTaskStore.setStartCleanTaskDetail(null)
  throw outdated('清疏任务')
}
