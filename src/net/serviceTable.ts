import {
  change,
  get,
  getCode200,
  getJson,
  getPath,
  getResult,
  getSuccess,
  postJson,
  postJsonForData,
  postJsonStringifyData,
  sendGet,
  sendPost,
  sendPostJSON,
  type Query,
  type RequestOptions,
  type ServiceKey,
  type ServiceReply,
} from './requestLayer'
import { withoutNulls } from './withoutNulls'

/** The back end gives some ids as numbers, others as texts; the app only hands them back. */
export type Id = number | string

/** Which page of a list, counted from 1. */
export type Page = { pageNumber: number; pageSize: number }
export interface Paged<T> {
  records: T[]
  totalPage: number
  totalRecord: number
}

/** What an operation takes that no screen calls. */
export type Unsettled = Query | void

/** A member of a service object: what it sends, and what it is fulfilled with. `void` sends nothing. */
export type Member<P, R> = [P] extends [void]
  ? (parameter?: undefined, options?: RequestOptions) => Promise<R>
  : (parameter: P, options?: RequestOptions) => Promise<R>

interface Row<M> {
  bind: (key: ServiceKey) => M
}
interface KeyedRow<M> extends Row<M> {
  key: ServiceKey
}

/**
 * A kind of member. Without a key it takes the name under which it stands in the table. What is `fixed`
 * goes along with every request.
 */
interface Kind {
  <P = void, R = unknown>(): Row<Member<P, R>>
  <P = void, R = unknown>(key: ServiceKey, fixed?: Query): KeyedRow<Member<P, R>>
}
/** As `Kind`, for members that hand over the whole reply. */
interface ReplyKind {
  <P = void, R = unknown>(): Row<Member<P, ServiceReply<R>>>
  <P = void, R = unknown>(key: ServiceKey, fixed?: Query): KeyedRow<Member<P, ServiceReply<R>>>
}
/** As `Kind`, for members that send a query and a body. */
interface BodyKind {
  <Q, B, R = unknown>(): Row<(query: Q, body: B, options?: RequestOptions) => Promise<R>>
  <Q, B, R = unknown>(key: ServiceKey): KeyedRow<(query: Q, body: B, options?: RequestOptions) => Promise<R>>
}

const kind = (send: (key: ServiceKey, parameter: Query, options?: RequestOptions) => Promise<unknown>) =>
  ((key?: ServiceKey, fixed?: Query) => ({
    key,
    bind:
      (own: ServiceKey) =>
      (parameter: Query = {}, options?: RequestOptions) =>
        send(own, fixed ? { ...fixed, ...parameter } : parameter, options),
  })) as unknown

/** The kinds of member, each called like the function of the request layer that carries it. */
export const by = {
  sendGet: kind(sendGet) as Kind,
  sendPost: kind(sendPost) as Kind,
  sendPostJSON: kind(sendPostJSON) as Kind,
  getJson: kind((key, parameter, options) => getJson(getPath(key), parameter, options)) as Kind,
  postJson: kind((key, parameter, options) => postJson(getPath(key), parameter, options)) as Kind,
  /** The same, where a reply without data is a failure. */
  postJsonForData: kind((key, parameter, options) => postJsonForData(getPath(key), parameter, options)) as Kind,
  /** Posts nothing: all stands in the address. */
  postQuery: kind((id, parameter, options) => sendPost({ id, parameter }, {}, options)) as Kind,
  getResult: kind((id, parameter, options) => getResult({ id, parameter }, options)) as ReplyKind,
  /** Here the data alone, as everywhere but in `getResult`. */
  get: kind(async (id, parameter, options) => (await get(getPath({ id, parameter }), options)).data) as Kind,
  getSuccess: kind(async (id, parameter, options) => (await getSuccess({ id, parameter }, options)).data) as Kind,
  getCode200: kind(async (id, parameter, options) => (await getCode200({ id, parameter }, options)).data) as Kind,
  change: kind(async (id, parameter, options) => (await change({ id, parameter }, options)).data) as Kind,
  postJsonStringifyData: ((key?: ServiceKey) => ({
    key,
    bind: (own: ServiceKey) => (query: Query, body: unknown, options?: RequestOptions) =>
      postJsonStringifyData(getPath(own), query, body, options),
  })) as BodyKind,
  /** The same without a query: only the record, as JSON. */
  postJsonBody: kind((key, body, options) => postJsonStringifyData(getPath(key), {}, body, options)) as Kind,
}

/** A row whose answer is read through `withoutNulls`. */
export const nullsOmitted = <R extends Row<(...given: never[]) => Promise<unknown>>>(
  row: R,
  ...required: string[]
): R => ({
  ...row,
  bind: (key: ServiceKey) => withoutNulls(row.bind(key), ...required),
})

type Named<T> = { [K in keyof T]: K extends ServiceKey ? unknown : T[K] extends KeyedRow<unknown> ? unknown : never }

/**
 * A service object from its table, a row per member:
 *
 *     export const wellService = service({
 *       getWellInfoByXY: by.sendGet<{ x: number; y: number }, Well[]>(),
 *       getOrderList: by.sendGet<Page, Orders>('getCoverRepairList'),
 *     })
 */
export function service<T extends Record<string, Row<unknown>>>(
  rows: T & Named<T>,
): { [K in keyof T]: T[K] extends Row<infer M> ? M : never } {
  const members = Object.entries<Row<unknown>>(rows).map(([name, row]) => [
    name,
    row.bind((row as Partial<KeyedRow<unknown>>).key ?? (name as ServiceKey)),
  ])
  return Object.fromEntries(members)
}
