import { failureText, isOutdated, isSessionEnd } from '@/net/requestFailure'
import { useSend, type SendOptions } from '@/net/useSend'
import { toast } from '@/shell/dialogs'

export const showToast = (text: string) => void toast(text, { duration: 3000 })
export const showErrorToast = (text: string) => void toast(text, { icon: 'error', duration: 5000 })

/** Says what failed, and after it the server's reason, where it gave one. */
export const failedWith = (text: string) => (error: unknown) => {
  const reason = failureText(error, '')
  if (!isSessionEnd(error)) showErrorToast(reason ? `${text}（${reason}）` : text)
}

export type Outcome = 'stored' | 'overtaken' | undefined

/**
 * Sends a change of a filing, tells how it ended, and answers so. Nothing came of it when it failed; it was overtaken
 * when a colleague has changed the filing, which the user then has to look at again.
 */
export function useSave() {
  const send = useSend()
  return async (
    work: () => Promise<unknown>,
    done: string,
    failed: string,
    options: Pick<SendOptions, 'failed' | 'unsure'> = {},
  ): Promise<Outcome> => {
    let isOvertaken = false
    const readAnew = (error: unknown) => (isOvertaken = isOutdated(error))
    const sent = await send(work, { failed: failedWith(failed), ...options, readAnew })
    if (sent && done) showToast(done)
    return sent ? 'stored' : isOvertaken ? 'overtaken' : undefined
  }
}
