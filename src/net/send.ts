import { eventBus } from '@/shell/eventBus'
import { isBackKeyHeld } from '@/shell/back'
import { exchange, tokenOf, type Exchange, type ExchangeOptions, type ExchangeRequest } from './httpClient'
import { RequestFailure, showFailure, type ServiceReply } from './requestFailure'
import { getToken, setToken } from './serviceUrl'

export interface RequestOptions extends ExchangeOptions {
  /** Who tells the user about a failure: the caller (default), or the layer by toast or alert. */
  failure?: 'silent' | 'toast' | 'alert'
  /** For a poll: `getResult` and `getJson` show no spinner, and a success writes no console line. */
  quiet?: boolean
}

export interface Judging {
  succeeds?: (reply: ServiceReply) => boolean
  /** The answer may be anything, also nothing at all. */
  bare?: boolean
  /** What tells that the session has ended. To some services the words for it are a refusal like any other. */
  expiry?: 'message or 401' | 'message' | 'nothing'
}

const sessionEnded = '权限验证失败'

const accepted = ({ success, code }: ServiceReply) => success === true || Number(code) === 200

/** For services that have to hand something over. */
export function handsOver(reply: ServiceReply): boolean {
  // It calls itself a success, so its own words would mislead.
  if (accepted(reply) && !reply.data) throw new RequestFailure('', { reply: { ...reply, msg: '' } })
  return accepted(reply)
}

/** For callers that judge by themselves. */
export const unlessEnded = ({ msg }: ServiceReply) => msg !== sessionEnded

/** Query and body stay out of the console: they hold the token and what the user entered. */
const operationOf = ({ url }: ExchangeRequest) => url.split('?')[0]

const logFailure = (request: ExchangeRequest, reason = '') => console.error(`[失败]${operationOf(request)}`, reason)

/** Sends one request and judges the answer. Every function of the layer is this with other settings. */
export async function send<T>(
  request: ExchangeRequest,
  { failure: tell = 'silent', ...options }: RequestOptions = {},
  { succeeds = accepted, bare = false, expiry = 'message or 401' }: Judging = {},
): Promise<Exchange<T>> {
  try {
    // Whoever cannot step back must not wait for ever.
    const timeout = options.timeout ?? (isBackKeyHeld() ? 120_000 : undefined)
    const headers = { ...request.headers, ...options.headers }
    const answer = await exchange<T>({ ...request, ...options, timeout, headers })
    const { status, data } = answer
    const reply = data && typeof data === 'object' ? (data as ServiceReply) : undefined
    if (!(reply ? succeeds(reply) : bare)) throw new RequestFailure(reply?.msg ?? '', { status, reply })
    // Some callers take a refusal as their answer.
    if (reply?.success === false) logFailure(request, reply.msg)
    else if (!options.quiet) console.log(`[成功]${operationOf(request)}`)
    return answer
  } catch (error) {
    const failure = error as RequestFailure
    logFailure(request, failure.msg)
    const token = tokenOf(request)
    // Where nobody is signed in, no session can end.
    if (token && tellsEnd(failure, expiry)) throw endSession(token)
    if (tell !== 'silent') {
      eventBus.emit('loading-end')
      showFailure(failure, undefined, tell)
    }
    throw failure
  }
}

function tellsEnd({ status, reply }: RequestFailure, expiry: Judging['expiry']): boolean {
  if (expiry === 'nothing') return false
  if (reply?.msg === sessionEnded) return true
  return expiry !== 'message' && (status === 401 || (status !== 200 && Number(reply?.code) === 401))
}

function endSession(token: string): RequestFailure {
  // Of several requests the first to hear of it tells the app; those of an earlier session tell nothing new.
  if (token === getToken()) {
    setToken('')
    eventBus.emit('loading-end')
    eventBus.emit('loginTimeout')
  }
  return new RequestFailure(sessionEnded, { expired: true })
}
