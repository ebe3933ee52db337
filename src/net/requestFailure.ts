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
  reply?: ServiceReply
  expired?: boolean
  unanswered?: boolean
  outdated?: boolean
}

/**
 * The one thing a request rejects with. It never holds the request, its address or its headers:
 * they carry the session token, and failures end up on screens and in logs.
 */
export class RequestFailure extends Error {
  override name = 'RequestFailure'
  /** HTTP status, where a server answered. */
  readonly status?: number
  readonly reply?: ServiceReply
  /** The session has ended. The app says so by itself, so that screens show nothing. */
  readonly expired: boolean
  /** The request went out and its answer was lost: the server may have done what it was asked. */
  readonly unanswered: boolean
  /** Nothing was sent: the record is another by now than the user has seen. */
  readonly outdated: boolean
  /** The user has been told already. */
  shown = false

  constructor(
    readonly msg: string,
    details: FailureDetails = {},
  ) {
    super(msg)
    this.status = details.status
    this.unanswered = details.unanswered ?? false
    this.outdated = details.outdated ?? false
    this.reply = details.reply
    this.expired = details.expired ?? false
  }
}

/** Whether a request failed for the session's end, of which the user hears by other means. */
export const isSessionEnd = (error: unknown) => error instanceof RequestFailure && error.expired

export const isUnanswered = (error: unknown): error is RequestFailure & { unanswered: true } =>
  error instanceof RequestFailure && error.unanswered

/** The server itself said no. From 502 on a gateway speaks for it, and a mere page under 200 is not its answer. */
export function isRefusal(error: unknown) {
  if (!(error instanceof RequestFailure)) return false
  const { status = 0, reply } = error
  return status === 200 ? Boolean(reply) : status >= 400 && status <= 500
}

export const isOutdated = (error: unknown) => error instanceof RequestFailure && error.outdated

/** The data of a whole reply, as `getResult` hands it over. Throws when the reply is a refusal. */
export function dataOrRefusal<T>(reply: ServiceReply<T>): T {
  if (!reply.success) throw new RequestFailure(reply.msg ?? '', { reply })
  return reply.data as T
}

/** What the engine throws speaks to the programmer. */
const isProgrammingError = (error: unknown) =>
  [TypeError, RangeError, ReferenceError, SyntaxError, URIError, DOMException].some((kind) => error instanceof kind)

/** Not a page, a record or a stack trace. */
const isReadable = (text: unknown): text is string =>
  typeof text === 'string' && text !== '' && !/<[a-z!/][^>]*>|^\s*(\{|\[\{)|\wException\b/i.test(text)

const unknownFailure = '系统错误，请稍后再试。'

/**
 * The text of any failure, fit to be shown: the words of whoever failed, or the fallback, with the status
 * of a server that had no words.
 */
export function failureText(error: unknown, fallback = unknownFailure): string {
  if (isProgrammingError(error)) return fallback
  if (error instanceof RequestFailure && error.status && error.status !== 200 && !isReadable(error.reply?.msg)) {
    return fallback ? `${fallback}（状态码：${error.status}）` : `状态码：${error.status}`
  }
  const { msg, message } = (error ?? {}) as { msg?: string; message?: string }
  return [error, msg, message].find(isReadable) ?? fallback
}

/** For `failed`: says what failed, and after it the reason, where there is one. */
export const withReason =
  (failed: string, joint = '：') =>
  (error: unknown) => {
    const reason = failureText(error, '')
    if (!isSessionEnd(error)) void toast(reason ? failed + joint + reason : failed, { icon: 'error' })
  }

/**
 * Rejects with what failed and the reason. For what only reads, or can be sent again without harm, in front of a step
 * that can't: here a lost answer leaves nothing in doubt.
 */
export const rejectWithReason =
  (failed: string) =>
  (error: unknown): never => {
    if (isSessionEnd(error) || isOutdated(error)) throw error
    const reason = failureText(error, '')
    const failure = new RequestFailure(reason ? `${failed}：${reason}` : failed)
    failure.shown = error instanceof RequestFailure && error.shown
    throw failure
  }

/** Says these words for any failure, whatever the server said. The session's end speaks for itself. */
export const inOwnWords = (failed: string) => (error: unknown) => {
  if (!isSessionEnd(error)) void toast(failed, { icon: 'error' })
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
