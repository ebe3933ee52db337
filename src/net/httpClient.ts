import { RequestFailure, type ServiceReply } from './requestFailure'
import { secretsRemover } from './secrets'

export interface ExchangeOptions {
  /** Milliseconds; without it the request waits for as long as the phone does. */
  timeout?: number
  headers?: Record<string, string>
  responseType?: 'json' | 'blob'
  /** Both are told the share from 0 to 1, as long as the phone knows the total. */
  onUploadProgress?: (share: number) => void
  onDownloadProgress?: (share: number) => void
}

export interface ExchangeRequest extends ExchangeOptions {
  url: string
  method?: 'GET' | 'POST'
  data?: URLSearchParams | FormData | string
}

export interface Exchange<T> {
  status: number
  header: (name: string) => string | null
  data: T
}

/** The token that a request carries, and with it the session that its answer speaks of. */
export function tokenOf({ url, data }: ExchangeRequest): string {
  const inUrl = new URLSearchParams(url.split('?')[1]).get('token')
  return inUrl ?? (data instanceof URLSearchParams ? data.get('token') : '') ?? ''
}

const shareTo = (tell: (share: number) => void) => (event: ProgressEvent) => {
  if (event.lengthComputable) tell(event.loaded / event.total)
}

function transfer(request: ExchangeRequest): Promise<Exchange<string | Blob>> {
  return new Promise((done, failed) => {
    const wire = new XMLHttpRequest()
    wire.open(request.method ?? 'GET', request.url)
    wire.timeout = request.timeout ?? 0
    wire.responseType = request.responseType === 'blob' ? 'blob' : 'text'
    for (const [name, value] of Object.entries({ Accept: 'application/json', ...request.headers })) {
      wire.setRequestHeader(name, value)
    }
    const header = (name: string) => wire.getResponseHeader(name)
    wire.onload = () => done({ status: wire.status, header, data: wire.response })
    // A phone without any network has sent nothing. Otherwise nobody knows how far the request got.
    const unanswered = globalThis.navigator?.onLine !== false
    wire.ontimeout = () => failed(new RequestFailure('请求超时，请稍后再试', { unanswered }))
    wire.onerror = wire.onabort = () => failed(new RequestFailure('网络连接失败，请检查网络后重试', { unanswered }))
    if (request.onDownloadProgress) wire.onprogress = shareTo(request.onDownloadProgress)
    // Only when asked: to be listened to, an upload to another host needs that host's consent first.
    if (request.onUploadProgress) wire.upload.onprogress = shareTo(request.onUploadProgress)
    wire.send(request.data)
  })
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

const isReply = (parsed: unknown): parsed is ServiceReply => typeof parsed === 'object' && parsed !== null

/** The same reply without the token and the passwords of its request. */
function withoutSecrets(reply: ServiceReply, request: ExchangeRequest): ServiceReply {
  const clean = secretsRemover(request)
  return JSON.parse(JSON.stringify(reply), (_, value: unknown) => (typeof value === 'string' ? clean(value) : value))
}

const gatewayTimeout = 504

/** A body that is no reply, such as a gateway's page, is dropped here: it is neither shown nor logged. */
function refusal(status: number, body: string, request: ExchangeRequest): RequestFailure {
  const parsed = parse(body)
  const reply = isReply(parsed) ? withoutSecrets(parsed, request) : undefined
  return new RequestFailure(reply?.msg || `状态码：${status}`, { status, reply, unanswered: status === gatewayTimeout })
}

/**
 * One request over the wire, with all that came back: the data is what the JSON says, the text when it is
 * none, or the file that was asked for. Rejects with a `RequestFailure` and nothing else.
 */
export async function exchange<T>(request: ExchangeRequest): Promise<Exchange<T>> {
  try {
    const { data, ...answer } = await transfer(request)
    const isText = typeof data === 'string'
    // A service that refuses to give a file says why in JSON.
    if (answer.status === 200 && (isText || !data.type.includes('json'))) {
      const parsed = isText ? parse(data) : data
      const mayRefuse = isReply(parsed) && parsed.msg && parsed.success !== true && Number(parsed.code) !== 200
      if (mayRefuse) return { ...answer, data: withoutSecrets(parsed, request) as T }
      // Some services refuse under code 200. What they hand over may rightly hold the token; their words may not.
      if (isReply(parsed) && typeof parsed.msg === 'string') parsed.msg = secretsRemover(request)(parsed.msg)
      return { ...answer, data: parsed as T }
    }
    throw refusal(answer.status, isText ? data : await data.text(), request)
  } catch (error) {
    // What a browser says of a request that it cannot even send may quote it.
    const failure = error instanceof RequestFailure ? error : new RequestFailure('')
    const kind = request.data instanceof FormData ? 'Upload' : request.method === 'POST' ? 'Post' : 'Get'
    console.error(`[${kind}请求出错]`, failure.msg)
    throw failure
  }
}
