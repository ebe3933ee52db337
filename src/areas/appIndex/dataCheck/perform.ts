import { isSessionEnd, type RequestFailure } from '@/net/requestLayer'
import { toast } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'

/**
 * Does behind the loading mask what the user asked for. A failure is told with the server's reason. Fulfilled with
 * what came of the work, or with nothing when it failed.
 */
export async function perform<T>(work: () => Promise<T>, failed: string): Promise<{ result: T } | undefined> {
  try {
    return { result: await behindMask(work) }
  } catch (error) {
    const reason = (error as RequestFailure).msg
    if (!isSessionEnd(error)) void toast([failed, reason].filter(Boolean).join('：'), { icon: 'error' })
    return undefined
  }
}

/** As `perform`, for what changes something: it also says that it went well. Answers whether it did. */
export async function submit(work: () => Promise<unknown>, done: string, failed: string): Promise<boolean> {
  const performed = await perform(work, failed)
  if (performed) void toast(done, { icon: 'success' })
  return Boolean(performed)
}
