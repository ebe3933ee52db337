import { spin } from '@/shell/dialogs'
import type { Exchange, ExchangeRequest } from './httpClient'
import type { ServiceReply } from './requestFailure'
import { handsOver, send, unlessEnded, type Judging, type RequestOptions } from './send'
import { serverConfig } from './serverConfig'
import type { ServiceKey } from './servicePaths'
import {
  getDefaultAjaxParam,
  getPath,
  getToken,
  getUrl,
  withQuery,
  type Query,
  type ServiceRequest,
} from './serviceUrl'

export * from './serviceUrl'
export {
  dataOrRefusal,
  failureText,
  isSessionEnd,
  isUnanswered,
  RequestFailure,
  showFailure,
  withReason,
  type ServiceReply,
} from './requestFailure'
export type { RequestOptions } from './send'
export type { ServiceKey } from './servicePaths'

const bodyOf = async <T>(answer: Promise<Exchange<T>>): Promise<T> => (await answer).data
const dataOf = async <T>(answer: Promise<Exchange<ServiceReply<T>>>): Promise<T> => (await answer).data.data as T

const seconds = (count: number) => count * 1000

/** A form; a list travels as repeated names. */
function form(url: string, fields: object): ExchangeRequest {
  const data = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    for (const item of [value].flat()) if (item !== undefined) data.append(name, String(item ?? ''))
  }
  return { url, method: 'POST', data }
}

/** A record as JSON; a text as it stands. */
function json(url: string, body: unknown, type: string): ExchangeRequest {
  const data = typeof body === 'string' ? body : JSON.stringify(body)
  return { url, method: 'POST', data, headers: { 'Content-Type': type } }
}

/* ---- Requests that may show the spinner ---- */

/** Servers whose requests do. */
const spinning = {
  getResult: [serverConfig.safeProdUrl, serverConfig.iotUrl, serverConfig.emerCommandUrl],
  getJson: [serverConfig.safeProdUrl, serverConfig.iotUrl],
}

/** Asked again and again by the emergency pages, behind the user's back. */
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

async function spinWhile<T>(servers: string[], url: string, answer: Promise<T>): Promise<T> {
  const stop = servers.some((server) => url.startsWith(server)) ? spin() : undefined
  try {
    return await answer
  } finally {
    stop?.()
  }
}

/** Posts a form; hands over every reply whole, refusals too, for the caller to judge. */
export function getResult<T = unknown>(request: ServiceRequest, options?: RequestOptions): Promise<ServiceReply<T>> {
  const { id, parameter } = request
  const url = getUrl(id)
  const quiet = options?.quiet || polled.includes(id)
  const answer = send<ServiceReply<T>>(
    form(url, { ...getDefaultAjaxParam(), ...parameter }),
    { timeout: seconds(30), ...options, quiet },
    { succeeds: unlessEnded, expiry: 'message' },
  )
  return spinWhile(quiet ? [] : spinning.getResult, url, bodyOf(answer))
}

/** GET of an address from `getPath` with more parameters; the reply's data. */
export function getJson<T = unknown>(url: string, query: Query = {}, options?: RequestOptions): Promise<T> {
  const answer = send<ServiceReply<T>>(
    { url: withQuery(url, query) },
    { timeout: seconds(120), ...options },
    { expiry: 'message' },
  )
  return spinWhile(options?.quiet ? [] : spinning.getJson, url, dataOf(answer))
}

/* ---- Requests to an address from `getPath` ---- */

/** The whole reply. */
export const get = <T = unknown>(url: string, options?: RequestOptions): Promise<ServiceReply<T>> =>
  bodyOf(send({ url }, { timeout: seconds(30), ...options }))

/** Posts a form; the reply's data. */
export const postJson = <T = unknown>(url: string, fields: object = {}, options?: RequestOptions): Promise<T> =>
  dataOf(send(form(url, { ...fields, ...getDefaultAjaxParam() }), options))

/** As `postJson`, for services whose answer without data is a failure. */
export const postJsonForData = <T = unknown>(url: string, fields: object = {}, options?: RequestOptions): Promise<T> =>
  dataOf(send(form(url, { ...fields, ...getDefaultAjaxParam() }), options, { succeeds: handsOver }))

/** As `postJson`, for services whose `success` says nothing. */
export const postJsonCode200 = <T = unknown>(url: string, fields: object = {}, options?: RequestOptions): Promise<T> =>
  dataOf(
    send(form(url, { ...fields, ...getDefaultAjaxParam() }), options, {
      succeeds: ({ code }) => Number(code) === 200,
      expiry: 'nothing',
    }),
  )

/** Posts a record as JSON, with more parameters in the address; the reply's data. */
export const postJsonStringifyData = <T = unknown>(
  url: string,
  query: Query,
  body: unknown,
  options?: RequestOptions,
): Promise<T> =>
  dataOf(
    send(
      json(withQuery(url, { ...query, r: Math.random() }), body, 'application/json'),
      { timeout: seconds(120), ...options },
      { succeeds: ({ success }) => success === true, expiry: 'nothing' },
    ),
  )

/** Stores a picture that is given as data URL. The whole reply, which may be a refusal. */
async function storePicture(url: string, dataUrl: string, about: Record<string, string>, options?: RequestOptions) {
  const bytes = Uint8Array.from(atob(dataUrl.slice(dataUrl.indexOf(',') + 1)), (char) => char.charCodeAt(0))
  const data = new FormData()
  // The servers expect this type whatever the picture's real format.
  data.append('file_data', new Blob([bytes], { type: 'image/png' }))
  data.append('token', getToken())
  for (const [name, value] of Object.entries(about)) data.append(name, value)
  const whole: Judging = { succeeds: () => true, expiry: 'nothing' }
  return bodyOf(send<ServiceReply>({ url, method: 'POST', data }, options, whole))
}

export const uploadImg = (
  url: string,
  bizId: string,
  bizType: string,
  dataUrl: string,
  filename: string,
  options?: RequestOptions,
) => storePicture(url, dataUrl, { bizId, bizType, fileExt: 'jpg', filename }, options)

export const uploadFile = (
  { id, parameter }: { id: ServiceKey; parameter: { bizId: string; bizType: string; dataurl: string } },
  options?: RequestOptions,
) => {
  const { bizId, bizType, dataurl } = parameter
  return storePicture(getUrl(id), dataurl, { bizId, bizType, fileExt: 'png' }, options)
}

const getJudged =
  (succeeds: Judging['succeeds']) =>
  <T = unknown>(request: ServiceRequest, options?: RequestOptions): Promise<ServiceReply<T>> =>
    bodyOf(send({ url: getPath(request) }, { timeout: seconds(30), ...options }, { succeeds }))

/** As `get`, for services that answer a refusal with code 200. The whole reply. */
export const getSuccess = getJudged(({ success }) => success === true)

/** As `get`, for services whose `success` says nothing. The whole reply. */
export const getCode200 = getJudged(({ code }) => Number(code) === 200)

/** A GET that changes something. Here a mere code 200 does not mean that it has. The whole reply. */
export const change = getSuccess

const deleteFile = (key: ServiceKey) => (id: string, options?: RequestOptions) =>
  change({ id: key, parameter: { id } }, options)

export const deleteIOTFileById = deleteFile('deleteFile_iot')
export const deleteFileById = deleteFile('deleteFile_vrek')

/* ---- Requests by key ---- */

/** Their servers want to be told that a script asks. Others, some outside the company, would not let it in. */
const ask = <T>(request: ExchangeRequest, options?: RequestOptions, judging?: Judging) =>
  send<T>({ ...request, headers: { 'X-Requested-With': 'XMLHttpRequest', ...request.headers } }, options, judging)

export const sendGet = <T = unknown>(id: ServiceKey, parameter?: Query, options?: RequestOptions): Promise<T> =>
  dataOf(ask({ url: getPath({ id, parameter }) }, options))

/** Posts a form; records and lists among its values travel as JSON text. */
export function sendPost<T = unknown>(
  request: ServiceRequest | ServiceKey,
  fields: object = {},
  options?: RequestOptions,
): Promise<T> {
  const plain = Object.entries(fields).map(([name, value]) => [
    name,
    typeof value === 'object' ? JSON.stringify(value) : value,
  ])
  return dataOf(ask(form(getPath(request), Object.fromEntries(plain)), options))
}

/** Posts a record as JSON, or a text as it stands. */
export const sendPostJSON = <T = unknown>(
  request: ServiceRequest | ServiceKey,
  body: unknown,
  options?: RequestOptions,
): Promise<T> => dataOf(ask(json(getPath(request), body, 'application/json;charset=UTF-8'), options))

/** Posts a ready multipart form. Progress is told from 0 to 1. */
export const upload = <T = unknown>(
  request: ServiceRequest | ServiceKey,
  data: FormData,
  onUploadProgress?: (share: number) => void,
  options?: RequestOptions,
): Promise<T> => dataOf(ask({ url: getPath(request), method: 'POST', data, onUploadProgress }, options))

const bare: Judging = { succeeds: unlessEnded, bare: true }

/** What the service answers, as it came: for those without the common envelope, and for files. */
export const clientGet = <T = unknown>(request: ServiceRequest | ServiceKey, options?: RequestOptions): Promise<T> =>
  bodyOf(ask({ url: getPath(request) }, options, bare))

export const clientPost = <T = unknown>(
  request: ServiceRequest | ServiceKey,
  fields: object,
  options?: RequestOptions,
): Promise<T> => bodyOf(ask(form(getPath(request), fields), options, bare))

/** A file with the headers that name it. */
export const getFile = (url: string, options?: RequestOptions): Promise<Exchange<Blob>> =>
  ask({ url, responseType: 'blob' }, options, bare)
