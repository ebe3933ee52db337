import { eventBus } from '@/shell/eventBus'
import { spin } from '@/shell/dialogs'
import { exchange, type ExchangeOptions } from './httpClient'
import { RequestFailure, showFailure, unknownFailure, type ServiceReply } from './requestFailure'
import { serverConfig } from './serverConfig'
import type { ServiceKey } from './servicePaths'
import {
  getDefaultAjaxParam,
  getPath,
  getToken,
  getUrl,
  setToken,
  withQuery,
  type Query,
  type ServiceRequest,
} from './serviceUrl'

export * from './serviceUrl'
export { failureText, isSessionEnd, RequestFailure, showFailure, type ServiceReply } from './requestFailure'
export type { ServiceKey } from './servicePaths'

export interface RequestOptions extends ExchangeOptions {
  /** Who tells the user about a failure: the caller (default), or the layer by toast or alert. */
  failure?: 'silent' | 'toast' | 'alert'
}

const sessionEnded = '权限验证失败'

const accepted = (reply: ServiceReply) => reply.success === true || Number(reply.code) === 200

interface Judging {
  /** Some services use the words of an ended session for a plain refusal. */
  endsSession?: boolean
  succeeds?: (reply: ServiceReply) => boolean
}

/** Sends one request and judges its reply; every function below is this with other settings. */
async function send<T>(
  request: Parameters<typeof exchange>[0],
  { failure = 'silent', ...options }: RequestOptions = {},
  { endsSession = true, succeeds = accepted }: Judging = {},
): Promise<ServiceReply<T>> {
  const sentWith = getToken()
  try {
    const { data: reply } = await exchange<ServiceReply<T>>({ ...request, ...options })
    if (!reply || typeof reply !== 'object') throw new RequestFailure(unknownFailure, { status: 200, body: String(reply ?? '') })
    if (!succeeds(reply)) throw new RequestFailure(reply.msg ?? '', { reply })
    return reply
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    const { status, reply } = error
    if (endsSession && (status === 401 || Number(reply?.code) === 401 || reply?.msg === sessionEnded)) {
      throw endSession(sentWith)
    }
    if (failure !== 'silent') showFailure(error, unknownFailure, failure)
    throw error
  }
}

function endSession(sentWith: string): RequestFailure {
  // An answer to a request of an earlier session says nothing about the present one.
  if (sentWith === getToken()) {
    setToken('')
    eventBus.emit('loading-end')
    eventBus.emit('loginTimeout')
  }
  return new RequestFailure(sessionEnded, { expired: true })
}

const form = (fields: object) => ({
  method: 'POST',
  data: fields,
  headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
})

const seconds = (count: number) => count * 1000

/** Servers whose requests show the spinner, and which of them do so for `getJson` too. */
const spinning = {
  getResult: [serverConfig.safeProdUrl, serverConfig.iotUrl, serverConfig.emerCommandUrl],
  getJson: [serverConfig.safeProdUrl, serverConfig.iotUrl],
}

/** Asked again and again by the emergency pages. */
const polled: ServiceKey[] = [
  'queryReserveStart',
  'getAllDefenceAndWaterPoint',
  'getCarOrgInfos',
  'getCarInfosByNums',
  'updateDistanceState',
  'getUserExcept',
  'toGetTurnOutInfo',
  'loginGetByPush',
]

async function spinningFor<T>(servers: string[], url: string, work: () => Promise<T>): Promise<T> {
  const stop = servers.some((server) => url.startsWith(server)) ? spin() : undefined
  try {
    return await work()
  } finally {
    stop?.()
  }
}

/** Hands over every reply whole, refusals too; the caller judges. */
export function getResult<T = unknown>(request: ServiceRequest, options?: RequestOptions): Promise<ServiceReply<T>> {
  const url = getUrl(request.id)
  const fields = { ...getDefaultAjaxParam(), ...request.parameter }
  return spinningFor(polled.includes(request.id) ? [] : spinning.getResult, url, () =>
    send<T>({ url, ...form(fields) }, { timeout: seconds(30), ...options }, {
      succeeds: (reply) => reply.msg !== sessionEnded,
    }),
  )
}

/** GET of an address from `getPath`; the whole reply. */
export const get = <T = unknown>(url: string, options?: RequestOptions): Promise<ServiceReply<T>> =>
  send<T>({ url }, { timeout: seconds(30), ...options })

/** GET of an address from `getPath` with more parameters; the reply's data. */
export function getJson<T = unknown>(url: string, query: Query = {}, options?: RequestOptions): Promise<T> {
  return spinningFor(spinning.getJson, url, async () => {
    const reply = await send<T>({ url: withQuery(url, query) }, { timeout: seconds(120), ...options })
    return reply.data as T
  })
}

export async function postJson<T = unknown>(url: string, fields: object = {}, options?: RequestOptions): Promise<T> {
  const reply = await send<T>({ url, ...form({ ...fields, ...getDefaultAjaxParam() }) }, options)
  return reply.data as T
}

/** As `postJson`, for services whose `success` says nothing. */
export async function postJsonCode200<T = unknown>(
  url: string,
  fields: object = {},
  options?: RequestOptions,
): Promise<T> {
  const reply = await send<T>({ url, ...form({ ...fields, ...getDefaultAjaxParam() }) }, options, {
    endsSession: false,
    succeeds: ({ code }) => Number(code) === 200,
  })
  return reply.data as T
}

/** Posts a record as JSON, with further parameters in the address. */
export async function postJsonStringifyData<T = unknown>(
  url: string,
  query: Query,
  body: unknown,
  options?: RequestOptions,
): Promise<T> {
  const reply = await send<T>(
    {
      url: withQuery(url, { ...query, r: Math.random() }),
      method: 'POST',
      data: JSON.stringify(body),
      headers: { 'Content-Type': 'application/json' },
    },
    options,
    { endsSession: false, succeeds: ({ success }) => success === true },
  )
  return reply.data as T
}

interface StoredPicture {
  bizId: string
  bizType: string
  fileExt: string
  filename?: string
}

async function uploadPicture(url: string, dataUrl: string, picture: StoredPicture): Promise<ServiceReply> {
  const bytes = Uint8Array.from(atob(dataUrl.slice(dataUrl.indexOf(',') + 1)), (char) => char.charCodeAt(0))
  const fields = new FormData()
  // The servers expect this type whatever the picture's real format.
  fields.append('file_data', new Blob([bytes], { type: 'image/png' }))
  fields.append('token', getToken())
  for (const [name, value] of Object.entries(picture)) if (value !== undefined) fields.append(name, value)
  return send({ url, method: 'POST', data: fields }, {}, { endsSession: false, succeeds: () => true })
}

/** Stores a picture given as data URL; the whole reply, which may be a refusal. */
export const uploadImg = (url: string, bizId: string, bizType: string, dataUrl: string, filename: string) =>
  uploadPicture(url, dataUrl, { bizId, bizType, fileExt: 'jpg', filename })

export const uploadFile = (request: { id: ServiceKey; parameter: { bizId: string; bizType: string; dataurl: string } }) => {
  const { bizId, bizType, dataurl } = request.parameter
  return uploadPicture(getUrl(request.id), dataurl, { bizId, bizType, fileExt: 'png' })
}

export const deleteIOTFileById = (id: string) => get(getPath({ id: 'deleteFile_iot', parameter: { id } }))
export const deleteFileById = (id: string) => get(getPath({ id: 'deleteFile_vrek', parameter: { id } }))

export async function sendGet<T = unknown>(id: ServiceKey, parameter?: Query, options?: RequestOptions): Promise<T> {
  return (await send<T>({ url: getPath({ id, parameter }) }, options)).data as T
}

/** Posts a form; records and lists among its values travel as JSON text. */
export async function sendPost<T = unknown>(
  request: ServiceRequest | ServiceKey,
  fields: Record<string, unknown> = {},
  options?: RequestOptions,
): Promise<T> {
  const plain = Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : value]),
  )
  return (await send<T>({ url: getPath(request), ...form(plain) }, options)).data as T
}

export async function sendPostJSON<T = unknown>(
  request: ServiceRequest | ServiceKey,
  body: unknown,
  options?: RequestOptions,
): Promise<T> {
  const reply = await send<T>(
    {
      url: getPath(request),
      method: 'POST',
      data: typeof body === 'string' ? body : JSON.stringify(body),
      headers: { 'Content-Type': 'application/json;charset=UTF-8' },
    },
    options,
  )
  return reply.data as T
}

/** Posts a ready multipart form. Progress is told from 0 to 1, where the phone knows the total. */
export async function upload<T = unknown>(
  request: ServiceRequest | ServiceKey,
  fields: FormData,
  progress?: (share: number) => void,
  options?: RequestOptions,
): Promise<T> {
  const reply = await send<T>(
    {
      url: getPath(request),
      method: 'POST',
      data: fields,
      onUploadProgress: ({ loaded, total }) => {
        if (total) progress?.(loaded / total)
      },
    },
    options,
  )
  return reply.data as T
}

/** The reply's body as it came, for services with an envelope of their own. */
export async function clientGet<T = unknown>(request: ServiceRequest | ServiceKey, options?: RequestOptions): Promise<T> {
  return (await send({ url: getPath(request) }, options, { succeeds: () => true })) as T
}

export async function clientPost<T = unknown>(
  request: ServiceRequest | ServiceKey,
  fields: object,
  options?: RequestOptions,
): Promise<T> {
  return (await send({ url: getPath(request), ...form(fields) }, options, { succeeds: () => true })) as T
}
