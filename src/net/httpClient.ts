import { RequestFailure, type ServiceReply } from './requestFailure'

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
    wire.ontimeout = () => failed(new RequestFailure('请求超时，请稍后再试'))
    wire.onerror = wire.onabort = () => failed(new RequestFailure('网络连接失败，请检查网络后重试'))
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

function refusal(status: number, body: string): RequestFailure {
  const parsed = parse(body)
  const reply = parsed && typeof parsed === 'object' ? (parsed as ServiceReply) : undefined
  const said = body && `；错误内容：${body}`
  return new RequestFailure(reply?.msg || `状态码：${status}${said}`, { status, body, reply })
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
      return { ...answer, data: (isText ? parse(data) : data) as T }
    }
    const body = isText ? data : await data.text()
    const token = tokenOf(request)
    // Some servers repeat the address that they were asked for.
    throw refusal(answer.status, token ? body.replaceAll(token, '…') : body)
  } catch (error) {
    // What a browser says of a request that it cannot even send may quote it.
    const failure = error instanceof RequestFailure ? error : new RequestFailure('')
    const kind = request.data instanceof FormData ? 'Upload' : request.method === 'POST' ? 'Post' : 'Get'
    console.error(`[${kind}请求出错]`, failure.msg)
    throw failure
  }
}
