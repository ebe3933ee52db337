import {
  get,
  getJson,
  getPath,
  getResult,
  postJson,
  sendGet,
  sendPost,
  sendPostJSON,
  type Query,
  type RequestOptions,
  type ServiceKey,
  type ServiceReply,
} from './requestLayer'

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

/** A kind of member. Without a key it takes the name under which it stands in the table. */
interface Kind {
  <P = void, R = unknown>(): Row<Member<P, R>>
  <P = void, R = unknown>(key: ServiceKey): KeyedRow<Member<P, R>>
}
/** As `Kind`, for members that hand over the whole reply. */
interface ReplyKind {
  <P = void, R = unknown>(): Row<Member<P, ServiceReply<R>>>
  <P = void, R = unknown>(key: ServiceKey): KeyedRow<Member<P, ServiceReply<R>>>
}

const kind = (send: (key: ServiceKey, parameter: Query, options?: RequestOptions) => Promise<unknown>) =>
  ((key?: ServiceKey) => ({
    key,
    bind: (own: ServiceKey) => (parameter?: Query, options?: RequestOptions) => send(own, parameter ?? {}, options),
  })) as unknown

/** The kinds of member, each called like the function of the request layer that carries it. */
export const by = {
  sendGet: kind(sendGet) as Kind,
  sendPost: kind(sendPost) as Kind,
  sendPostJSON: kind(sendPostJSON) as Kind,
  getJson: kind((key, parameter, options) => getJson(getPath(key), parameter, options)) as Kind,
  postJson: kind((key, parameter, options) => postJson(getPath(key), parameter, options)) as Kind,
  getResult: kind((id, parameter, options) => getResult({ id, parameter }, options)) as ReplyKind,
  get: kind((id, parameter, options) => get(getPath({ id, parameter }), options)) as ReplyKind,
}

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
