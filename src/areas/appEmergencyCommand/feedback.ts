import { isSessionEnd, showFailure } from '@/net/requestLayer'
import { toast } from '@/shell/dialogs'

export const complain = (text: string, duration = 2000) => void toast(text, { icon: 'error', duration })

/** For `catch`: says the server's reason, or else the words. */
export const orSay = (failed: string) => (error: unknown) => void showFailure(error, failed)

/** For `catch`: says the words, whatever the reason was. */
export const say = (failed: string, duration?: number) => (error: unknown) => {
  if (!isSessionEnd(error)) complain(failed, duration)
  return undefined
}
