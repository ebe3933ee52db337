import { failureText, isSessionEnd } from '@/net/requestFailure'
import { useSend } from '@/net/useSend'
import { toast } from '@/shell/dialogs'

export const showToast = (text: string) => void toast(text, { duration: 3000 })
export const showErrorToast = (text: string) => void toast(text, { icon: 'error', duration: 5000 })

/** Says what failed, and after it the server's reason, where it gave one. */
export const failedWith = (text: string) => (error: unknown) => {
  const reason = failureText(error, '')
  if (!isSessionEnd(error)) showErrorToast(reason ? `${text}（${reason}）` : text)
}

/** Sends a change of a filing, tells how it ended, and answers whether it is stored. */
export function useSave() {
  const send = useSend()
  return async (work: () => Promise<unknown>, done: string, failed: string) => {
    const sent = await send(work, { failed: failedWith(failed) })
    if (sent && done) showToast(done)
    return Boolean(sent)
  }
}
