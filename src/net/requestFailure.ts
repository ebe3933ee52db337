import { alert, toast } from '@/shell/dialogs'

/** What every back-end service answers with. */
export interface ServiceReply<T = unknown> {
  success?: boolean
  /** 200 on success; some services send it as text. */
  code?: number | string
  msg?: string
  data?: T
}

interface FailureDetails {
  status?: number
  body?: string
  reply?: ServiceReply
  expired?: boolean
}

/**
 * The one thing a request rejects with. It never holds the request, its address or its headers:
 * they carry the session token, and failures end up on screens and in logs.
 */
export class RequestFailure extends Error {
  override name = 'RequestFailure'
  /** HTTP status, where a server answered. */
  readonly status?: number
  /** What it said, where that was no `reply` or came with a bad status. */
  readonly body?: string
  readonly reply?: ServiceReply
  /** The session has ended. The app says so by itself, so that screens show nothing. */
  readonly expired: boolean
  /** The user has been told already. */
  shown = false

  constructor(
    readonly msg: string,
    details: FailureDetails = {},
  ) {
    super(msg)
    this.status = details.status
    this.body = details.body
    this.reply = details.reply
    this.expired = details.expired ?? false
  }
}

/** Whether a request failed for the session's end, of which the user hears by other means. */
export const isSessionEnd = (error: unknown) => error instanceof RequestFailure && error.expired

const unknownFailure = '系统错误，请稍后再试。'

/**
 * The text of any failure, fit to be shown: the words of whoever failed, or the fallback, with the status
 * of a server that had no words.
 */
export function failureText(error: unknown, fallback = unknownFailure): string {
  if (typeof error === 'string') return error || fallback
  if (error instanceof RequestFailure && error.status && error.status !== 200 && !error.reply?.msg) {
    return `${fallback}（状态码：${error.status}）`
  }
  const { msg, message } = (error ?? {}) as { msg?: string; message?: string }
  return msg || message || fallback
}

/** Tells the user about a failure, unless somebody has done so or the session's end speaks for it. */
export function showFailure(error: unknown, fallback?: string, how: 'toast' | 'alert' = 'toast') {
  if (error instanceof RequestFailure) {
    if (error.expired || error.shown) return
    error.shown = true
  }
  const text = failureText(error, fallback)
  if (how === 'alert') void alert({ message: text })
  else void toast(text, { icon: 'error' })
}
