import axios, { AxiosError, type AxiosProgressEvent, type AxiosRequestConfig, type AxiosResponse } from 'axios'
import { RequestFailure, type ServiceReply } from './requestFailure'

export interface ExchangeOptions {
  /** Milliseconds; without it the request waits for as long as the phone does. */
  timeout?: number
  headers?: Record<string, string>
  responseType?: 'json' | 'blob' | 'arraybuffer' | 'text'
  signal?: AbortSignal
  onUploadProgress?: (event: AxiosProgressEvent) => void
  onDownloadProgress?: (event: AxiosProgressEvent) => void
}

const client = axios.create({
  responseType: 'json',
  headers: { Accept: 'application/json', 'X-Requested-With': 'XMLHttpRequest' },
  // Servers want lists as repeated names.
  formSerializer: { indexes: null },
  validateStatus: (status) => status === 200,
})

const statusText = (status: number, body: string) =>
  // A server's own error page helps nobody on the street.
  `状态码：${status}` + (body && !/^\s*</.test(body) ? `；错误内容：${body}` : '')

function asFailure(error: unknown): RequestFailure {
  if (!(error instanceof AxiosError)) return new RequestFailure(error instanceof Error ? error.message : '')
  const { response, code } = error
  if (response) {
    const { status, data } = response
    const reply = data && typeof data === 'object' && !(data instanceof Blob) ? (data as ServiceReply) : undefined
    const body = typeof data === 'string' ? data : reply ? JSON.stringify(reply) : ''
    return new RequestFailure(reply?.msg || statusText(status, body), { status, body, reply })
  }
  if (code === 'ECONNABORTED' || code === 'ETIMEDOUT') return new RequestFailure('请求超时，请稍后再试')
  return new RequestFailure('网络连接失败，请检查网络后重试')
}

/** One request over the wire. Rejects with a `RequestFailure` and nothing else. */
export async function exchange<T>(config: AxiosRequestConfig & ExchangeOptions): Promise<AxiosResponse<T>> {
  try {
    return await client.request<T>(config)
  } catch (error) {
    throw asFailure(error)
  }
}
