import { isSessionEnd } from '@/net/requestLayer'
import { safeProdService } from '@/net/safeProdService'
import { toast } from '@/shell/dialogs'
import { openTarget } from '@/shell/navigation'
import { screenOf, type PushMessage } from './pushTypes'

/** Steps of a hazard that several people are told of, and one of them settles. */
const sharedSteps = [3, 5, 7]

/**
 * Answers whether the server has marked the message read; if not, the user has been told. `withReport` marks
 * all messages about the same report, when it waits for this user no more.
 */
export async function markRead({ id, pushType }: PushMessage, withReport = false): Promise<boolean> {
  try {
    const asks = withReport && sharedSteps.includes(pushType)
    const settled = asks && (await safeProdService.getOneReportByPush({ id })).isNeedDuke === '0'
    await safeProdService.updateHasRead({ id, ...(settled && { sameMessgeReadType: 1 }) })
    return true
  } catch (error) {
    console.error('[失败]将消息标记为已读', error)
    if (!isSessionEnd(error)) void toast('网络故障，请稍后重试', { icon: 'error', duration: 1000 })
    return false
  }
}

/** Opens the screen that handles the message. Answers whether the user got there. */
export async function openMessage(message: PushMessage, opener: string): Promise<boolean> {
  const target = screenOf(message, opener)
  return target !== undefined && openTarget(target.screen, { query: target.query, isAside: true })
}
